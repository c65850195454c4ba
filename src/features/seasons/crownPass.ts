/*
 * Runs the season's road of crown rewards, with a free and a paid side and a vault of gold at its
 * end. The shared `crownBoxList` holds the state: the worker requests `CROWN_INFO`, and on a good
 * reply it draws the page from that list instead of from the message. A tick updates the clocks,
 * or asks for new data once a wait is over. Claims, skips, purchases and reconnections all lead to
 * the same request, so the page is redrawn along one path. Level numbers double as indexes into
 * the list, which therefore has to start with level 0.
 */
import {
  addMsg,
  CloseType,
  currencyButton,
  durationInWords,
  durationToTheMinute,
  EffectDirectMove,
  entityOf,
  getArticle,
  onAccepted,
  openRecharge,
  paper,
  StageClosePanel,
  secondsLeft,
  showAlert,
  showArticleTip,
} from '../../common';
import { button, label, mask, Node, picture, type Touch } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { type CrownBoxList, crownBoxList, onReconnection, onReply, onTick, refresh, send } from '../../model';
import type { Message } from '../../protocol';
import { RewardState, RewardTrack } from '../../protocol';
import { AppConfig, ColorEnum, t } from '../../tables';
import { type Prize, prizeText, RoadModule, RoadPage, rowHeight, type Step } from './road';

type Level = Message<'CrownMainInfo'>;

const levelsPerBadge = 10;
const vaultFull = 1;

/**
 * Translates a level into what a road row draws. Missing rewards become empty objects before
 * `entityOf` sees them, and level 0 gets a badge without a number.
 */
const stepOf = (level: Level): Step => {
  // One badge for ten levels, up to the fourth: level 10 gives 1, level 11 gives 2, and both 35
  // and 60 give 4.
  const badge = Math.min(4, Math.ceil(level.level / levelsPerBadge));
  return {
    badge: { src: `crownbox/level_0${badge}.png`, size: 104, text: level.level || '' },
    free: { item: entityOf(level.crownrewardlist ?? {}), state: level.crownrewardstatus },
    paid: { item: entityOf(level.crownviprewardlist ?? {}), state: level.crownviprewardstatus },
    isReached: level.crownrewardstatus > 0 || level.crownviprewardstatus > 0,
  };
};
/**
 * One claimable side is enough.
 */
const isReady = ({ crownrewardstatus, crownviprewardstatus }: Level) =>
  crownrewardstatus === RewardState.ready || crownviprewardstatus === RewardState.ready;

/** The gold that the pass gathers at the end of the road. */
class VaultPanel extends Node {
  private readonly vault = picture(this, { centerX: 0, y: 84, width: 640, height: 300 });
  /**
   * Lies over the same part of the picture as the text below. `setInfo` uses one of the two at a
   * time: this touch area without the privilege, the amount of gold with it.
   */
  readonly stabtn = new Node(this.vault, { x: 210, y: 183, width: 220, height: 66, visible: false });
  private readonly upper = label(this.vault, {
    look: 'value',
    x: 150,
    y: 200,
    width: 340,
    height: 48,
    align: 'center',
    valign: 'middle',
  });

  constructor(parent: Node) {
    super(parent, { width: parent.width, height: 430 });
    const title = picture(this, { src: 'shop/gold_title.png', centerX: 0, y: 6 });
    label(title, { look: 'heading', text: t('金库'), stroke: ColorEnum.COLOR_YELLOW_STROKE, centerX: 0, y: 12 });
  }

  setInfo({ crownisvip, crowngoldmax }: CrownBoxList): void {
    this.vault.src = `crownbox/vault_bg${crownisvip ? 1 : 0}.png`;
    this.stabtn.visible = !crownisvip;
    this.upper.text = crownisvip ? t('金库金币X', [crowngoldmax]) : '';
  }
}

class CrownBoxPanel extends RoadPage {
  private readonly clock = new Node(this.strip, { x: 12, y: 16, width: 190, height: 68 });
  private readonly time = label(this.clock, { look: 'good', y: 34, width: 190, height: 32, align: 'center', overflow: 'shrink' });
  private readonly gradetxt;
  readonly tokenimg = picture(this.strip, { src: 'crownbox/privilege.png', right: 14, y: 10, width: 112, height: 78 });
  /**
   * Ignores touches, so a tap on the shine still reaches the token picture underneath.
   */
  private readonly clipArea = new Node(this.tokenimg, { width: 112, height: 78, touchable: false });
  private readonly shine = new EffectDirectMove(this.clipArea, 'crownbox/small_animation.png', 112);
  private readonly completed = picture(this.pro, { src: 'scene/icon_get.png', centerX: 0, centerY: 0, visible: false });
  /**
   * The vault, the skip button and the waiting plate are children of the scrolled content, so they
   * move along with the road.
   */
  readonly vault = new VaultPanel(this.area.content);
  readonly skip = button(this.area.content, { skin: 'crownbox/skip.png', x: 36, visible: false });
  private readonly waitPlate = picture(this.area.content, {
    src: 'scene/cup_count_bg.png',
    slice: '12,12,12,12',
    x: 14,
    width: 400,
    height: 50,
    visible: false,
  });
  private readonly waitTxt;

  constructor() {
    super('crownbox', { about: 'crownbox/jiemian3.png', icon: 'library/icon_crown.png' });
    this.addHeading('free_admission.png', 'free');
    this.addHeading('crown_token.png', 'paid');
    const caption = { look: 'small', width: 190, height: 30, align: 'center', overflow: 'shrink' } as const;
    label(this.clock, { ...caption, text: t('离主题季结束还有') });
    const badge = picture(this.strip, { src: 'crownbox/level_01.png', x: 494, y: 14, width: 72, height: 72 });
    this.gradetxt = label(badge, { look: 'value', width: 72, height: 66, align: 'center', valign: 'middle' });
    // Keeps the moving shine within a rounded area inside the picture's edge.
    mask(this.clipArea, { rect: { x: 4, y: 4, width: 104, height: 64, radius: 14 } });
    picture(this.waitPlate, { src: 'library/clock.png', x: 8, centerY: 0, width: 36, height: 36, fit: 'inside' });
    this.waitTxt = label(this.waitPlate, {
      look: 'caption',
      x: 52,
      width: 336,
      height: 48,
      valign: 'middle',
      overflow: 'shrink',
    });
  }

  setInfo(pass: CrownBoxList): void {
    const { crownmaininfo: levels, crownisvip, crownlevel, skiplevel, unlocklevel, crownvaultstatus } = pass;
    // The highest level, as the list begins with level 0: 31 entries give 30.
    const top = levels.length - 1;
    // A level may be reached by crowns or by paying, and the higher of the two counts.
    const reached = Math.max(crownlevel, skiplevel);
    this.banner.src = AppConfig.BG_URL + pass.banner;
    this.gradetxt.text = crownlevel;
    this.pro.value = pass.crownsum / pass.needcrown;
    this.pro.text = `${pass.crownsum}/${pass.needcrown}`;
    // Without the privilege the last level is enough. With it, the vault must be full as well.
    this.completed.visible = crownlevel >= top && (!crownisvip || crownvaultstatus === vaultFull);
    this.tokenimg.src = crownisvip ? 'crownbox/privilegeing.png' : 'crownbox/privilege.png';
    this.tokenimg.touchable = openRecharge();
    if (crownisvip) this.shine.stopEffect();
    else this.shine.playEffect();
    // Besides the steps, the road is given the vault's height plus 80, or 510, as the room that
    // follows it.
    this.setRoad(levels.map(stepOf), this.prizesOf(pass), { rest: this.vault.height + 80 });
    this.vault.y = this.end + 20;
    this.vault.setInfo(pass);
    // The player has reached the last open level and has to wait for the next. With 12 open, 12
    // reached and 30 in total, the plate appears at step 13; the privilege removes the wait.
    const isWaiting = !crownisvip && unlocklevel < top && reached >= unlocklevel;
    this.waitPlate.visible = isWaiting;
    // Half of the plate's height of 50, so it straddles the upper edge of the next step.
    this.waitPlate.y = this.topOf(unlocklevel + 1) - 25;
    // With the privilege, skipping is possible up to the end; without it, up to the last open
    // level. In the example above, 11 reached shows the button and 12 shows the plate, so the two
    // never appear together.
    this.skip.visible = crownisvip ? reached < top : reached < unlocklevel && unlocklevel < top;
    this.skip.y = this.topOf(reached + 1) - 37;
    this.setTime(pass);
  }

  /** Scrolls to the first reward that can be claimed, or else to the level reached. */
  showPlace({ crownmaininfo, crownisvip, crownlevel, skiplevel, unlocklevel }: CrownBoxList): void {
    const reward = crownmaininfo.findIndex(isReady);
    const reached = Math.max(crownlevel, skiplevel);
    // Without a reward to claim, a player who lacks the privilege is taken no further than the
    // last open level.
    this.showStep(reward >= 0 ? reward : crownisvip ? reached : Math.min(reached, unlocklevel));
  }

  /**
   * Kept apart from `setInfo` so that a tick can renew the two clocks without rebuilding the road.
   */
  setTime({ overtime, crowncd, unlocklevel }: CrownBoxList): void {
    this.time.text = durationInWords(secondsLeft(overtime));
    this.waitTxt.text = `${t('离第x级奖励开放还有', [unlocklevel + 1])} ${durationToTheMinute(secondsLeft(crowncd))}`;
  }

  /** The first prize from the last fully visible row on; none at the end of the road. */
  protected prizeAhead(prizes: readonly Prize[]): Prize | undefined {
    // The lower edge of the visible part, measured in the content. If rows were 100 high and this
    // were 1000, a prize starting at 800 would be passed over and one at 900 taken. The search
    // stops at the first match, so the prizes have to be in ascending order.
    const bottom = this.area.offset + this.area.height;
    return bottom > this.end ? undefined : prizes.find(({ index }) => this.topOf(index) + 2 * rowHeight > bottom);
  }

  private prizesOf({ prizelist, crownmaininfo }: CrownBoxList): Prize[] {
    // Drops a prize whose index is outside the list, that has no paid reward, or whose status lies
    // beyond `ready`. A missing status counts as claimed, so it is dropped as well.
    return prizelist.flatMap((index) => {
      const { crownviprewardlist: item, crownviprewardstatus = RewardState.claimed } = crownmaininfo[index] ?? {};
      if (!item || crownviprewardstatus > RewardState.ready) return [];
      return [{ index, item, text: prizeText('第x级奖励：', index, item) }];
    });
  }
}

/** Asks whether the next level is worth its diamonds. */
class LevelSkipPanel extends StageClosePanel {
  constructor(price: number, confirm: () => void) {
    super({ height: 479, closeType: CloseType.button, title: t('跳过当前等级') });
    const ground = paper(this, { y: 97, insetX: 24, insetY: 140 });
    const text = t('立即补齐下一等级所需皇冠数量，解锁下一等级奖励。');
    const room = { x: 30, y: 40, width: 572, height: 130, align: 'center', valign: 'middle' } as const;
    label(ground, { ...room, look: 'paperTitle', text, wrap: true, overflow: 'shrink' });
    // The request is passed on first, then the window closes; leaving by the close button sends
    // nothing.
    const pay = () => {
      confirm();
      this.closePanel();
    };
    currencyButton(ground, { look: 'yellow', width: 195, currency: 'diamond', price, centerX: 0, y: 210, onTap: pay });
  }
}

/**
 * Used by the token picture, by the vault and by the module's start argument, so these lead to the
 * same offer.
 */
const buyToken = () => factories.get('BoxTokenFactory').startFactory();

class CrownBoxGraphWorker extends GraphWorker<CrownBoxPanel> {
  /**
   * True until the first good reply has been shown. Later replies redraw the page but leave the
   * scroll position to the player.
   */
  private scrolls = true;

  constructor(page: CrownBoxPanel, close: () => void) {
    super('CrownBoxGraphWorker', page);
    // Listens to refusals too: a status other than 0 shows the reason, and confirming it closes
    // the page.
    onReply(this, 'CROWN_INFO', ({ status, info }) => {
      if (status) showAlert(info, { confirm: close });
      else this.showInfo();
    });
    onTick(this, 'CROWN_INFO', () => this.showTime());
    // The claimed rewards are shown, and the road is requested again because their states have
    // changed.
    onAccepted(this, 'ARTICLE_LIST', ({ articlelist }) => {
      send('CROWN_INFO');
      getArticle(articlelist);
    });
    onAccepted(this, 'CROWN_SKIP', () => send('CROWN_INFO', undefined, true));
    // A payment may have bought the privilege, which alters both the road and the vault.
    onReply(this, 'RECHARGE_PUSH', () => send('CROWN_INFO'));
    onReconnection(this, () => send('CROWN_INFO'));
    // The level is looked up at the moment of the tap, so the claim uses the current list.
    page.on('.click', (track: RewardTrack, index: number) => this.claim(track, crownBoxList.crownmaininfo[index]));
    page.on('.click.lock', (track: RewardTrack) => this.explainLock(track));
    // The price is read when the window opens and stays fixed while it is shown.
    page.skip.on('tap', () =>
      new LevelSkipPanel(crownBoxList.needdiamond, () => send('CROWN_SKIP', undefined, true)).openAlert(),
    );
    for (const target of [page.tokenimg, page.vault.stabtn]) {
      target.on('tap', (touch: Touch) => {
        touch.stop();
        buyToken();
      });
    }
  }

  private showInfo(): void {
    // The road is filled before `showPlace` scrolls along it.
    this.base.setInfo(crownBoxList);
    if (this.scrolls) this.base.showPlace(crownBoxList);
    this.scrolls = false;
    this.showTime();
  }

  private showTime(): void {
    const { crownlevel, unlocklevel, crowncd, overtime } = crownBoxList;
    // Asks for new data when the wait for the next level has run out for a player who needs it, or
    // when the season has ended. On such a tick the clocks are left as they are.
    if ((crownlevel >= unlocklevel && crowncd < 0) || overtime < 0) refresh('CROWN_INFO');
    else this.base.setTime(crownBoxList);
  }

  private claim(track: RewardTrack, level: Level): void {
    const [item, state] =
      track === RewardTrack.free
        ? [level.crownrewardlist, level.crownrewardstatus]
        : [level.crownviprewardlist, level.crownviprewardstatus];
    // The level number is sent as it is, without counting down by one. A reward that is not ready
    // shows its description, and an empty place does nothing.
    if (state === RewardState.ready) send('ARTICLE_LIST', { id: level.level, type: track });
    else if (item) showArticleTip(item);
  }

  /**
   * Picks the hint by what is really missing. On the paid side that is crowns or the privilege. On
   * the free side, a player without the privilege at level 12 of 12 open ones must wait, while one
   * at level 11 is told to win crowns.
   */
  private explainLock(track: RewardTrack): void {
    const { crownisvip, crownlevel, unlocklevel } = crownBoxList;
    if (track === RewardTrack.paid) addMsg(t(crownisvip ? '参与对战赢得皇冠，解锁更多奖励！' : '获取黄金特权，解锁超值奖励！'));
    else if (crownisvip || crownlevel < unlocklevel) addMsg(t('参与对战去赢得皇冠来解锁吧！'));
    else addMsg(t('未到开放时间，请耐心等待！'));
  }
}

/** The season's road of rewards for crowns. Started with 1, it also opens the offer of its paid part. */
export default class CrownBoxModule extends RoadModule {
  /**
   * Has to come before `graphWorkers`, which takes it while the fields are initialised. The
   * factory is looked up later, when the page is to be closed.
   */
  protected readonly page = new CrownBoxPanel();
  override readonly graphWorkers = [new CrownBoxGraphWorker(this.page, () => this.factory.disposeFactory())];

  override start(offer: unknown = 0): void {
    super.start();
    send('CROWN_INFO');
    // Accepts the number and the text '1' alike. The offer then opens without waiting for the
    // reply.
    if (Number(offer) === 1) buyToken();
  }
}
