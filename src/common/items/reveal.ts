/*
 * Shows won items on a festive screen, either one after another out of a chest or a single one at
 * once. In the chest panel `open` stores the items and the atlas, loads the files and then lets
 * `begin` build the nodes. From there `openItem`, `land` and `next` form a loop driven by `index`,
 * which ends in `showResult` when the items run out; `confirm` closes the panel. A tap and a timer
 * compete to move the loop on, so `stopWaiting` has to clear both whenever one of them wins or the
 * player skips.
 */
import {
  type Asset,
  assets,
  type Button,
  button,
  ease,
  type Movie,
  movie,
  Node,
  type Scroll,
  type Skeleton,
  scroll,
  skeleton,
  stage,
  timers,
  tween,
  when,
} from '../../engine';
import { app, factories } from '../../framework';
import type { DiceChestOpen, DiceChestVo } from '../../model';
import { Quality } from '../../protocol';
import { AppConfig, isInTutorial, t } from '../../tables';
import { MusicPlayer } from '../platform/musicPlayer';
import { EffectRotate } from '../widgets/effects';
import { FestiveScreen } from '../windows/festiveScreen';
import type { Item } from './itemCells';
import { chestItemOf, LotteryElement, qualityOf } from './lotteryElement';

const cardPlace = { x: 360, y: 410 };
const chestPlace = { x: 360, y: 940 };
const glowSize = 900;
/** The scale of a card that is shown alone. */
const zoom = 1.45;
const flightTime = 200;
const pause = 1500;
/**
 * Must equal the default size of `LotteryElement`, since the result grid creates its cards without
 * a size and spaces them by these numbers.
 */
const [cardWidth, cardHeight] = [205, 266];
const [gapX, gapY] = [24, 25];
const perRow = 3;
const usualChest = 'box/bx_wangzhebaoxiang.atlas';

function playRevealSound(item: DiceChestVo): void {
  // Items that are not dice count as quality 0 here, so they get the plain sound however good they
  // are.
  const quality = item.article?.isdice ? qualityOf(item) : 0;
  MusicPlayer.playSound(`dicechestreward${quality >= Quality.legendary ? 1 : quality === Quality.epic ? 2 : ''}`);
}

/** The stage of every reveal, with slow rays behind the card. */
class RevealScreen extends FestiveScreen {
  protected readonly glow = new EffectRotate(this.content, `${AppConfig.BG_URL}reveal_light.png`);

  constructor() {
    super();
    // The corner lies at (360 - 450, 410 - 450) = (-90, -40), which puts the middle on the card's
    // place. With the origin at that middle the rays turn around the card.
    this.glow.set({ width: glowSize, height: glowSize, x: cardPlace.x - glowSize / 2, y: cardPlace.y - glowSize / 2, alpha: 0 });
    this.glow.origin.set(glowSize / 2, glowSize / 2);
    this.glow.playEffect(14_000);
  }

  /** Light breaks out behind what was won. */
  protected shine(): void {
    tween(this.glow).to({ alpha: 0.9 }, 250, ease.quadOut);
  }
}

/** Won items come out of their chest one by one, legendary dice with a summoning; at the end all are shown together. */
export class LotteryPanel extends RevealScreen {
  private items: DiceChestVo[] = [];
  private index = 0;
  private chestAtlas = '';
  /**
   * `begin` creates the nodes below after loading, so they are undefined until then.
   */
  private chest!: Movie;
  private summoning: Skeleton | undefined;
  private card!: LotteryElement;
  private result!: Node;
  private list!: Scroll;
  private btnJump!: Button;

  constructor(private readonly callback?: () => void) {
    super();
  }

  setInfo(opened: DiceChestOpen): void {
    const { treasure } = opened;
    this.open(opened.articleList, treasure ? `box/${treasure.effect}.atlas` : usualChest);
  }

  /**
   * Both fields must be set before loading starts, because `files` reads them. `chestAtlas` is a
   * path relative to `RES_URL`.
   */
  protected open(items: DiceChestVo[], chestAtlas: string): void {
    this.items = items;
    this.chestAtlas = AppConfig.RES_URL + chestAtlas;
    const load = () => assets.load(this.files);
    factories.get('FacLoadingFactory').startFactory(load, () => this.begin());
  }

  /**
   * Worked out anew at each read: once to load and once in `confirm` to release. The lists match
   * only while `items` and `chestAtlas` stay unchanged in between.
   */
  private get files(): Asset[] {
    return [
      { url: `${AppConfig.DICE_URL}zhaohuandh.sk`, kind: 'skeleton' },
      { url: this.chestAtlas, kind: 'atlas' },
      ...this.items.flatMap(({ article }): Asset[] => (article ? [{ url: article.iconUrl, kind: 'picture' }] : [])),
    ];
  }

  private begin(): void {
    this.chest = movie(this.content, {
      ...chestPlace,
      scale: 1.25,
      atlas: this.chestAtlas,
      interval: 100,
      playing: false,
      anchorX: 0.5,
      anchorY: 0.5,
    });
    this.summoning = skeleton(this.content, { ...cardPlace, file: `${AppConfig.DICE_URL}zhaohuandh.sk`, visible: false });
    this.card = new LotteryElement(this.content);
    // Scaling then happens around the card's middle, so `put` can work with the unscaled size.
    this.card.origin.set(this.card.width / 2, this.card.height / 2);
    this.result = new Node(this.content, { width: this.width, height: this.content.height, visible: false });
    this.addTitle(t('恭喜获得'), this.result);
    this.list = scroll(this.result, { y: 170, width: this.width, height: this.result.height - 320 });
    const confirm = () => this.confirm();
    button(this.result, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 50, onTap: confirm });
    const jump = () => this.jump();
    this.btnJump = button(this.content, { look: 'yellow', text: t('跳过'), centerX: 0, bottom: 100, onTap: jump });
    // A single item leaves nothing to skip.
    this.btnJump.visible = this.items.length > 1;
    app.topEffectLayer.add(this);
    // The stage's tap listener and the timer are not part of this screen, so they must be dropped
    // when it leaves.
    this.on('leave', this.stopWaiting);
    this.openItem();
    if (isInTutorial()) factories.get('SceneFactory').dispatchAction('.tutor.next');
  }

  private openItem(): void {
    // Running past the end gives undefined and leads to the result; an empty list goes there at
    // once.
    const item = this.items[this.index++];
    if (!item) {
      this.showResult();
      return;
    }
    const { card, chest, summoning } = this;
    const isLegend = item.article?.isdice && qualityOf(item) >= Quality.legendary;
    card.setInfo(item);
    this.glow.alpha = 0;
    chest.play(false);
    playRevealSound(item);
    // If the skeleton is not ready, a legendary die flies out of the chest like other items.
    if (isLegend && summoning?.ready) {
      card.visible = false;
      summoning.visible = true;
      // `once`, because the same skeleton serves later legendary dice and must not call `land`
      // twice.
      summoning.once('end', () => {
        summoning.visible = false;
        card.visible = true;
        card.scale.set(zoom);
        this.land();
      });
      summoning.play(0, false);
      return;
    }
    // `card.setInfo` has just shown the bar for dice; it stays hidden until the card has landed.
    card.showProgress(false);
    this.put(card, chestPlace.y);
    card.scale.set(0.5);
    tween(card)
      .to({ y: cardPlace.y - card.height / 2, scale: zoom }, flightTime)
      .call(() => this.land());
  }

  /** Centres the card over the chest, at that height. */
  private put(card: LotteryElement, y: number): void {
    // `y` is the height of the card's middle. For 940 and a card 266 high the node goes to 940 -
    // 133 = 807.
    card.position.set(cardPlace.x - card.width / 2, y - card.height / 2);
  }

  /** The card has arrived: it settles, and waits for a tap. */
  private land(): void {
    const { card } = this;
    // After a summoning the card has not been placed for this item yet; after a flight this
    // repeats the end position.
    this.put(card, cardPlace.y);
    card.showProgress(true);
    this.shine();
    tween(card)
      .to({ scale: zoom * 1.08 }, 70, ease.quadOut)
      .to({ scale: zoom }, 180, ease.backOut);
    stage.once('tap', this.next, this);
    timers.once(pause, this, this.next);
  }

  private next(): void {
    // Comes first, so that the loser of tap and timer cannot skip an item.
    this.stopWaiting();
    // While a battle covers this screen, the next item would be heard but not seen.
    when(() => this.visible, this, this.openItem);
  }

  private stopWaiting(): void {
    stage.off('tap', this.next, this);
    timers.clear(this);
  }

  private jump(): void {
    this.stopWaiting();
    // The flight would otherwise still end in `land` and start a new wait behind the result.
    tween.cancel(this.card);
    this.summoning?.destroy();
    this.summoning = undefined;
    // Makes `openItem` find no item and show the result.
    this.index = this.items.length;
    this.openItem();
  }

  private showResult(): void {
    this.chest.visible = this.card.visible = this.btnJump.visible = this.glow.visible = false;
    this.result.visible = true;
    const { items, list } = this;
    const [stepX, stepY] = [cardWidth + gapX, cardHeight + gapY];
    // Seven items make 3 rows of 291, so 873, including one gap below the last row.
    const height = Math.ceil(items.length / perRow) * stepY;
    // `gapX` is added back because the last column needs no gap. On a width of 720, three columns
    // give (720 - 687 + 24) / 2 = 28.5.
    const left = (this.width - Math.min(perRow, items.length) * stepX + gapX) / 2;
    // Centres a short list, but keeps 20 above a long one, which then scrolls.
    const top = Math.max(20, (list.height - height) / 2);
    list.content.height = top + height;
    items.forEach((item, i) => {
      const card = new LotteryElement(list.content, { x: left + (i % perRow) * stepX, y: top + Math.floor(i / perRow) * stepY });
      card.setInfo(item);
      card.showProgress(false);
      card.origin.set(cardWidth / 2, cardHeight / 2);
      card.scale.set(0);
      tween(card)
        .wait(i * 50)
        .to({ scale: 1 }, 260, ease.backOut);
    });
  }

  private confirm(): void {
    // The nodes go before the files they draw from are released, and the callback runs last, when
    // the panel is gone.
    this.destroy();
    assets.release(this.files);
    MusicPlayer.playSound('btnclick');
    this.callback?.();
  }
}

/** The same for any list of items and any chest picture. */
export class LimitLotteryPanel extends LotteryPanel {
  setData(items: Item[], chestAtlas = usualChest): void {
    this.open(items.map(chestItemOf), chestAtlas);
  }
}

/** One won item, shown at once. */
export class DiceGetPanel extends RevealScreen {
  setInfo(item: Item): void {
    const vo = chestItemOf(item);
    // The card stands lower here, because there is no chest below it.
    const lower = 130;
    this.addTitle(t('恭喜获得'));
    const card = new LotteryElement(this.content);
    card.setInfo(vo);
    card.origin.set(card.width / 2, card.height / 2);
    card.set({ x: cardPlace.x - card.width / 2, y: cardPlace.y - card.height / 2 + lower, scale: zoom });
    // Moves the rays along with the card. The shift adds up with each call, as do the title, card
    // and button, so a panel is meant for one item.
    this.glow.y += lower;
    // Grows from 0.4 to the scale set above, so that has to be set first.
    tween(card).from({ scale: 0.4 }, 320, ease.backOut);
    button(this.content, { look: 'yellow', text: t('确定'), centerX: 0, top: 960, onTap: () => this.destroy() });
    playRevealSound(vo);
    this.shine();
    app.topEffectLayer.add(this);
  }
}
