/*
 * Celebrates a change of league, up or down, and shows how the battle rewards differ between the
 * two ranks. setInfo looks up the new rank and the one left behind, then opens the panel; show
 * builds its content from both and runs a chain of steps. The ring fills or empties, the badge
 * movie plays, and then the new badge springs in with the rewards. Each step starts in the
 * callback of the one before. The two exported panels supply the texts, the files, the shine and
 * the direction.
 */
import { circleCoolDown, PackageGrid } from '../../common';
import { type Asset, column, ease, label, type Movie, movie, Node, type Picture, picture, tween } from '../../engine';
import { Currency } from '../../protocol';
import { AppConfig, type ArticleEntity, ColorEnum, DataBase, type RankVo, t } from '../../tables';
import { badgeCenter, CelebrationPanel, lightAtlas } from './celebration';

/** What a ranked battle paid before, and how much more or less it pays now. */
export class RankAwardElement extends Node {
  constructor(parent: Node, before: ArticleEntity, now: ArticleEntity) {
    super(parent, { width: 300, height: 65 });
    // From 100 to 120 gives a green +20, from 100 to 80 a red -20. A negative number brings its
    // own minus, so only the plus is added by hand. No change counts as a gain and shows +0.
    const change = now.num - before.num;
    if (before.article) new PackageGrid(this, { width: 65, height: 65 }).setArticle(before.article);
    const line = { size: 40, strokeWidth: 5, centerY: 0 };
    label(this, { ...line, text: before.num, x: 75 });
    const color = change < 0 ? ColorEnum.COLOR_RED_TEXT : ColorEnum.COLOR_GREEN_TEXT;
    label(this, { ...line, text: change < 0 ? change : `+${change}`, x: 180, color });
    const arrow = change < 0 ? 'diceres/down_arraw.png' : 'diceres/dicenum_full_arrow.png';
    picture(this, { src: arrow, x: 260, centerY: 0 });
  }
}

/** The player has moved up or down a league: a ring fills or empties, the badge changes, and the new rewards appear. */
abstract class RankPanel extends CelebrationPanel {
  /**
   * `from` leads from the new rank's id back to the old one. After a promotion it is -1, so rank 7
   * takes its former data from rank 6; after a demotion it is 1, so rank 7 takes it from rank 8.
   * The sign also decides which way the ring runs. Subclasses set `kind` as a field, after this
   * class's constructor has run, so it cannot be read in there.
   */
  protected abstract readonly kind: { sound: string; title: string; rewards: string; atlas: string; from: number };
  private now: RankVo | undefined;
  private before: RankVo | undefined;
  private ringBar: Picture | undefined;
  private hiddenPart = 0;
  /**
   * A point without size at the centre of the badge. The icon of 260 by 260 hangs at -130, -130
   * around it, so scaling this node makes the icon grow from its middle.
   */
  private readonly badge = new Node(null, { ...badgeCenter, width: 0, height: 0 });

  /**
   * Both ranks must be in place before the panel opens, because show reads them. If either has no
   * row in the table, addRewards adds no reward lines.
   */
  setInfo(rank: number): void {
    this.now = DataBase.getElementById('rank', rank);
    this.before = DataBase.getElementById('rank', rank + this.kind.from);
    this.open(this.kind.sound);
  }

  protected get files(): Asset[] {
    const { BG_URL, RES_URL } = AppConfig;
    return [
      { url: `${RES_URL}effect/${this.kind.atlas}.atlas`, kind: 'atlas' },
      { url: `${BG_URL}rank_round_bg.png`, kind: 'picture' },
      { url: `${BG_URL}rank_round_bar.png`, kind: 'picture' },
      ...this.lightFiles,
    ];
  }

  protected abstract readonly lightFiles: Asset[];
  protected abstract addShine(): Node;

  protected show(): void {
    const { content, before, now, kind, badge } = this;
    const shine = this.addShine();
    this.addTitle(t(kind.title));
    const ring = this.centered('rank_round_bg.png');
    const bar = this.centered('rank_round_bar.png');
    content.add(badge);
    const icon = picture(badge, { src: before?.iconUrl, width: 260, height: 260, x: -130, y: -130, fit: 'grow' });
    const name = label(content, { text: before?.name, look: 'title', size: 46, y: 600, width: 720, align: 'center' });
    const change = movie(content, {
      ...badgeCenter,
      atlas: `${AppConfig.RES_URL}effect/${kind.atlas}.atlas`,
      interval: 100,
      playing: false,
      anchorX: 0.5,
      anchorY: 0.5,
      visible: false,
    });
    const rewards = this.addRewards();
    shine.visible = rewards.visible = false;

    const isRise = kind.from < 0;
    // The setter of `covered` draws only once the bar is known, so this comes before the first
    // value. A rise starts with the bar fully hidden and uncovers it; a fall starts with it whole
    // and hides it.
    this.ringBar = bar;
    this.covered = isRise ? 1 : 0;
    tween(this)
      .to({ covered: isRise ? 0 : 1 }, 1000)
      .call(() => {
        ring.visible = bar.visible = badge.visible = name.visible = false;
        // The new icon and name go in after the movie has ended and before the badge is visible
        // again, so the old league does not reappear.
        this.changeBadge(change, () => {
          icon.src = now?.iconUrl ?? '';
          name.text = now?.name ?? '';
          badge.visible = name.visible = shine.visible = rewards.visible = true;
          badge.scale.set(0.5);
          tween(badge).to({ scale: 1 }, 300, ease.backOut);
        });
      });
  }

  /** The hidden part of the ring, from 0 to 1. It begins at twelve o'clock and grows anticlockwise. */
  protected get covered(): number {
    return this.hiddenPart;
  }
  /**
   * The tween in show drives this property, reading the start value through the getter. At 0.25
   * the quarter from twelve to nine o'clock is hidden.
   */
  protected set covered(part: number) {
    this.hiddenPart = part;
    if (this.ringBar) circleCoolDown(this.ringBar, part, true);
  }

  private changeBadge(change: Movie, done: () => void): void {
    change.visible = true;
    // The listener is attached before the movie starts, and only the first end counts, so `done`
    // runs once per change.
    change.once('end', () => {
      change.visible = false;
      done();
    });
    change.play(false);
  }

  /**
   * Centres a picture on the badge by its own size: one 400 wide starts 200 left of badgeCenter.x.
   * The size must be known by then, so any file used here belongs in `files` or `lightFiles`.
   */
  protected centered(file: string): Picture {
    const part = picture(this.content, { src: AppConfig.BG_URL + file });
    part.position.set(badgeCenter.x - part.width / 2, badgeCenter.y - part.height / 2);
    return part;
  }

  private addRewards(): Node {
    const rewards = new Node(this.content, { width: 720, height: this.content.height });
    const plate = picture(rewards, {
      src: 'scene/league_bg.png',
      slice: '20,20,20,20',
      centerX: 0,
      y: 710,
      width: 580,
      height: 270,
    });
    const line = { x: 20, y: 20, width: 540, align: 'center', overflow: 'shrink' } as const;
    label(plate, { ...line, text: t(this.kind.rewards), look: 'heading', color: ColorEnum.COLOR_YELLOW_TEXT });
    const rows = column(plate, { y: 88, space: 20, centerX: 0 });
    for (const id of [Currency.gold, Currency.exp]) {
      // Picks the same currency from the old and the new rank. A currency that only one of them
      // pays gets no row, since there is nothing to compare.
      const [before, now] = [this.before, this.now].map((rank) => rank?.rewardList.find((item) => item.id === id));
      if (before && now) new RankAwardElement(rows, before, now);
    }
    this.addConfirm(rewards);
    return rewards;
  }
}

export class UserRankUpPanel extends RankPanel {
  protected readonly kind = { sound: 'rankup', title: '段位升级', rewards: '对战模式奖励提升', atlas: 'rank_up', from: -1 };
  protected readonly lightFiles: Asset[] = [{ url: lightAtlas(), kind: 'atlas' }];

  protected addShine(): Node {
    return this.addLight();
  }
}

export class UserRankDownPanel extends RankPanel {
  protected readonly kind = { sound: 'rankdown', title: '段位降级', rewards: '对战模式奖励降低', atlas: 'rank_down', from: 1 };
  protected readonly lightFiles: Asset[] = [{ url: `${AppConfig.BG_URL}down_light.png`, kind: 'picture' }];

  protected addShine(): Node {
    return this.centered('down_light.png');
  }
}
