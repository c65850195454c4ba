/*
 * Ranks players by critical damage and shows how many dice of each quality they own. A reply goes
 * through the worker to `setInfo`, which hands the players to a list, and each row passes the dice
 * counts on to a smaller list inside it. The player's own place and damage are written below the
 * list from the same reply. The help button does not open a text at once: it requests the rewards,
 * and a window opens when they arrive.
 */
import {
  CloseType,
  getHelpContent,
  gotoRecharge,
  onAccepted,
  RankRow,
  rankRowWidth,
  richText,
  ShopEnum,
  StageClosePanel,
  timeLeft,
} from '../../common';
import { ActivityGraphWorker, activityModule, openPrizes } from '../../common/eventWindow';
import { button, label, list, markup, Node, picture, type Row } from '../../engine';
import { send } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';

type RankedPlayer = Message<'CriticalstrikeRank'>;

/** Counts beyond these repeat the last picture. */
const dicePictures = 4;
/**
 * Values arrive in tenths of a percent and are cut, not rounded: 3459 gives 345%.
 */
const percent = (tenths: number) => `${Math.floor(tenths / 10)}%`;
const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** How many dice of one quality a player has. */
class IconNumElement extends Node implements Row<number> {
  private readonly icon = picture(this, { y: 2, width: 50, height: 50 });
  private readonly count = label(this, { look: 'amount', x: 53, width: 50, height: 54, valign: 'middle', overflow: 'shrink' });

  constructor(parent: Node) {
    super(parent, { width: 104, height: 54 });
  }

  show(count: number, index: number): void {
    // Pictures are numbered from 1. With six counts, indexes 0 to 2 get pictures 1 to 3, and
    // indexes 3 to 5 share picture 4.
    this.icon.src = `criticalstrikerank/baoshang_touzi_${Math.min(index + 1, dicePictures)}.png`;
    this.count.text = count;
  }
}

/** A player, with their dice and critical damage below. */
class CriticalstrikeRankElement extends Node implements Row<RankedPlayer> {
  private readonly shelf = picture(this, {
    src: 'library/task_quiet.png',
    slice: '24,24,24,24',
    x: 6,
    y: 70,
    width: rankRowWidth - 12,
    height: 140,
  });
  /**
   * The width of 416 equals four elements of 104.
   */
  private readonly dice = list<number>(this.shelf, {
    horizontal: true,
    x: 16,
    y: 68,
    width: 416,
    height: 54,
    row: (parent) => new IconNumElement(parent),
  });
  private readonly plate = picture(this.shelf, { src: 'criticalstrikerank/baoshang_wzd.png', right: 16, y: 68 });
  private readonly value = label(this.plate, { ...centred, look: 'good', size: 28, x: 6, width: 128, height: 50 });
  private readonly head = new RankRow(this, { badges: ['level'] });

  constructor(parent: Node) {
    // The height covers the shelf, which starts at 70 and is 140 high, so a change to either has
    // to be repeated here.
    super(parent, { width: rankRowWidth, height: 210 });
    const caption = { ...centred, look: 'caption', y: 37, height: 30 } as const;
    label(this.shelf, { ...caption, text: t('收集zur数量'), x: 18, width: 300, align: 'left' });
    label(this.shelf, { ...caption, text: t('暴击伤害'), right: 10, width: 152 });
  }

  /**
   * Sets all that depends on the player, so an element can be shown again for another one with
   * nothing left over. The rank goes on as `place`, the name `RankRow` uses. The position of a
   * count in `dicenum` selects its picture.
   */
  show({ ranking: place, photo, playername, serveruid, level, score, dicenum }: RankedPlayer): void {
    this.head.show({ place, photo, playername, serveruid, level });
    this.dice.items = dicenum;
    this.value.text = percent(score);
  }
}

class CriticalstrikeRankPanel extends StageClosePanel {
  private readonly timeTxt = markup(this.body, { look: 'amount', x: 0, y: 254, width: 656, height: 32, align: 'center' });
  private readonly rows = list<RankedPlayer>(this.body, {
    x: 24,
    y: 294,
    width: rankRowWidth,
    height: 704,
    space: 8,
    row: (parent) => new CriticalstrikeRankElement(parent),
  });
  private readonly nothing = label(this.body, { look: 'heading', text: t('暂无记录'), centerX: 0, y: 600, visible: false });
  private readonly placeTxt = markup(this.body, { look: 'value', x: 30, bottom: 72, height: 34 });
  private readonly ownTxt = markup(this.body, { look: 'value', x: 30, bottom: 34, height: 34 });
  readonly levelUpBtn = button(this.body, { look: 'yellow', width: 230, text: t('前往提升'), right: 28, bottom: 34 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}baoshang_bg.png`, closeType: CloseType.both });
    // Shown by hand, as no help text is set on this panel; the worker attaches what the button
    // does.
    this.btnHelp.visible = true;
  }

  setInfo({ ranklist, ranking, criticalstrike, endtime }: Reply<'CRITICAL_STRIKE_RANK_INFO'>): void {
    this.rows.items = ranklist;
    // The notice takes the place of the rows when the list is empty.
    this.nothing.visible = !ranklist.length;
    this.timeTxt.text = richText('活动结束倒计时', timeLeft(endtime));
    // A rank of 0, or none in the reply, fails the comparison and reads as unranked.
    this.placeTxt.text = richText('我的排名', ranking > 0 ? ranking : t('未上榜'));
    this.ownTxt.text = richText('暴击伤害X', percent(criticalstrike));
  }
}

class CriticalstrikeRankGraphWorker extends ActivityGraphWorker<CriticalstrikeRankPanel, 'CRITICAL_STRIKE_RANK_INFO'> {
  constructor(panel: CriticalstrikeRankPanel) {
    super('CriticalstrikeRankGraphWorker', panel, 'CRITICAL_STRIKE_RANK_INFO', { refusal: 'told' });
    this.onInfo((reply) => panel.setInfo(reply));
    // Handles the answer to the help button: the rewards open together with a note taken from the
    // help texts.
    onAccepted(this, 'CRITICAL_STRIKE_RANK_REWARDSLIST', ({ rewardlist }) =>
      openPrizes(rewardlist, { note: getHelpContent(t('爆伤排行榜提示')) }),
    );
    panel.btnHelp.on('tap', () => send('CRITICAL_STRIKE_RANK_REWARDSLIST'));
    // Leads to the shop page for chests and then closes the ranking.
    panel.levelUpBtn.on('tap', () => {
      gotoRecharge(ShopEnum.ROYAL_CHEST);
      panel.closePanel();
    });
  }
}

/** Ranks the players by the critical damage of their dice. */
export default activityModule({
  pictures: ['baoshang_bg.png'],
  panel: () => new CriticalstrikeRankPanel(),
  worker: (panel) => new CriticalstrikeRankGraphWorker(panel),
  releasesOnClose: true,
});
