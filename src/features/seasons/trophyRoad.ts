/*
 * Shows the trophy season as a road of steps, each with a free reward and the leading ones with a
 * paid reward too. The panel turns the sorted trophy table and the user's reward states into
 * steps, prizes and a countdown. The worker feeds it on opening and on login and user-info
 * replies, and refreshes the countdown once a second. Taps come back as a track and an index,
 * which the worker turns into a claim, a tip or an offer of the privilege. The road has to be
 * filled before it can be scrolled to a place, and startup keeps that order.
 */
import {
  addMsg,
  CloseType,
  EffectDirectMove,
  getHelpContent,
  InfoMode,
  MusicPlayer,
  openRecharge,
  showAlert,
  showArticleTip,
  showDiceChest,
  showDiceInfo,
  showGiftChest,
  showHelpAlert,
  timeLeft,
} from '../../common';
import { paragraphs } from '../../common/eventWindow';
import { button, label, mask, Node, picture, row, type Touch, timers } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { diceList, onReply, send, type UserInfo, userInfo } from '../../model';
import { RewardState, RewardTrack } from '../../protocol';
import { AppConfig, DataBase, type TrophyVo, t } from '../../tables';
import { headingHeight, type Prize, prizeText, RoadModule, RoadPage, type Step } from './road';

/**
 * Shared by the gap that setRoad leaves in the road and by the position of the season banner
 * inside it, so the two move together.
 */
const seasonHeight = 110;
const rules = [
  '1.赛季结束时，所有玩家都会收到赛季奖励邮件，段位越高奖励越丰厚',
  '2.奖杯数为3500杯以上的玩家，在赛季结束后，奖杯数会重置至3500杯',
  '3.联赛重置后，3500杯以后的奖励可以再次领取',
  '4.联赛重置的同时，奖杯排行榜、协同排行榜也会重置。',
];

/**
 * A trophy whose rank has an entry in the rank table gets that league's icon with its name as a
 * hint. For the others the lookup finds nothing, and a cup with the required number of trophies is
 * shown.
 */
const badgeOf = ({ rank, consume }: TrophyVo): Step['badge'] => {
  const league = DataBase.getElementById('rank', rank);
  if (league) return { src: league.iconUrl, size: 116, text: '', isBelow: true, hint: league.name };
  return { src: 'library/icon_cup.png', size: 88, text: consume, isBelow: true };
};

class FormatPanel extends RoadPage {
  /**
   * Copied before sorting, because sort works in place and would reorder the shared table. The
   * order matters beyond display: setInfo reads reward states by position here, while a claim
   * reads them at id - 1, so ids have to count up from 1 in the order of consume.
   */
  readonly numArr = [...DataBase.getTableByName('trophy')].sort((a, b) => a.consume - b.consume);
  /** How many steps, from the first on, also have a reward for players with the privilege. */
  private readonly paidSteps = [...this.numArr, undefined].findIndex((trophy) => !trophy?.vipRewardVo.id);
  readonly btnHelp = button(this, { skin: 'library/btn_help.png', right: 10, y: this.banner.y + 6, scale: 0.8 });
  private readonly time;
  readonly tiaozhan = button(this.strip, { skin: 'format/challenge.png', x: 24, y: 10 });
  readonly tokenimg = picture(this.strip, { right: 12, y: 22, width: 196, height: 55 });
  private readonly clipArea = new Node(this.tokenimg, { width: 196, height: 55, touchable: false });
  private readonly shine = new EffectDirectMove(this.clipArea, 'format/small_animation.png', 196);
  private readonly competition = picture(this.area.content, {
    src: 'format/season.png',
    slice: '16,16,16,16',
    centerX: 0,
    width: 660,
    height: 72,
  });
  private readonly seasonTxt;

  constructor() {
    super('format', { about: 'format/bubble.png', icon: 'library/icon_cup.png' });
    this.banner.src = `${AppConfig.BG_URL}format_banner01.jpg`;
    this.addHeading('free_admission.png', 'free');
    this.addHeading('crown_token.png', 'paid');
    const clock = picture(this.banner, {
      src: 'scene/cup_count_bg.png',
      slice: '12,12,12,12',
      x: 404,
      y: 124,
      width: 240,
      height: 62,
    });
    const line = { width: 240, align: 'center', overflow: 'shrink' } as const;
    label(clock, { ...line, look: 'small', text: t('离赛季结束还有'), y: 3, height: 26 });
    this.time = label(clock, { ...line, look: 'good', y: 28, height: 30 });
    mask(this.clipArea, { rect: { x: 4, y: 4, width: 188, height: 44, radius: 14 } });
    const season = row(this.competition, { centerX: 0, centerY: -3, space: 10, align: 'middle' });
    picture(season, { src: 'library/icon_cup.png', width: 52, height: 52, fit: 'grow' });
    this.seasonTxt = label(season, { look: 'heading' });
  }

  setInfo(account: UserInfo): void {
    const { score, rewards, rankvipreward, rankvip, rankcycle } = account;
    this.tokenimg.touchable = openRecharge();
    this.tokenimg.src = rankvip ? 'library/privilege.png' : 'library/open_privilege.png';
    if (rankvip) this.shine.stopEffect();
    else this.shine.playEffect();
    // The share of the last step's trophies, so 3000 of 6000 gives 0.5, and a score beyond the
    // last step gives more than 1. The fallback of 1 keeps the division defined when the table is
    // empty.
    this.pro.value = score / (this.numArr.at(-1)?.consume ?? 1);
    this.pro.text = score;
    this.seasonTxt.text = t('Sx赛季奖励', [rankcycle]);
    // The two tracks treat a missing state differently: a free reward without one counts as
    // claimed, a paid one as waiting. Steps from paidSteps on get no paid reward at all. Whether a
    // step is reached follows from the free state alone, not from the score.
    const steps = this.numArr.map((trophy, i): Step => {
      const state = rewards[i] ?? RewardState.claimed;
      const paid = i < this.paidSteps ? { item: trophy.vipRewardVo, state: rankvipreward[i] ?? RewardState.waiting } : undefined;
      return { badge: badgeOf(trophy), free: { item: trophy.rewardVo, state }, paid, isReached: state > 0 };
    });
    // Steps without a league drop out here, but index still counts in the full list, since topOf
    // and the scrolling work with positions on the road.
    const prizes = this.numArr.flatMap(({ rank, rewardVo: item }, index): Prize[] => {
      const league = DataBase.getElementById('rank', rank);
      return league ? [{ index, item, text: prizeText('x奖励x', league.name, item) }] : [];
    });
    this.setRoad(steps, prizes, { gap: { index: this.paidSteps, height: seasonHeight } });
    // Placed after setRoad, which lays out the gap. The banner is 72 high and starts 18 below the
    // top of the 110 high gap, which leaves 20 beneath it.
    this.competition.y = this.topOf(this.paidSteps) - seasonHeight + 18;
  }

  /** Once a reward has been claimed, scrolls to the next one that can be, or else to the last one claimed. */
  showPlace({ rewards }: UserInfo): void {
    // Both searches give -1 when nothing matches. With the states claimed, claimed, ready, waiting
    // the view goes to step 2; without any claimed reward it stays where it is, even if one is
    // ready.
    const next = rewards.indexOf(RewardState.ready);
    const last = rewards.lastIndexOf(RewardState.claimed);
    if (last >= 0) this.showStep(next >= 0 ? next : last);
  }

  setTime({ seasonTimeLeft }: UserInfo): void {
    this.time.text = timeLeft(seasonTimeLeft);
  }

  /** The first league below the middle of the view, or else the last of all. */
  protected prizeAhead(prizes: readonly Prize[]): Prize | undefined {
    // In the coordinates of the scrolled content: an offset of 400 in a view 800 high gives 800. A
    // prize stops being the one ahead as soon as the heading's height above its step reaches this
    // line.
    const middle = this.area.offset + this.area.height / 2;
    return prizes.find(({ index }) => this.topOf(index) - headingHeight > middle) ?? prizes.at(-1);
  }
}

/**
 * Serves as the confirm action of the previews below, so ownership and the availability of
 * recharging are tested when the player confirms, not when the preview opens.
 */
const buyPrivilege = () => {
  if (userInfo.rankvip === 0 && openRecharge()) factories.get('LeagueBuyFactory').startFactory();
};

/** Explains a reward that needs the privilege, which the player can buy from there. */
function previewReward({ vipRewardVo: reward }: TrophyVo): void {
  // The first matching kind decides which preview opens, and each one leads on to buyPrivilege. A
  // reward without an article, or of another kind, has no preview and goes straight to the
  // purchase.
  const { article } = reward;
  if (article?.isdicechest) showDiceChest(article.id, { confirm: buyPrivilege, label: t('开启') });
  else if (article?.isdice) {
    // If no dice belongs to the article's secondid, the tap has no effect beyond its sound.
    const dice = diceList.getDiceAlways(article.secondid);
    if (dice) showDiceInfo(dice, InfoMode.viewOnly, { confirm: buyPrivilege });
  } else if (article?.isgift) showGiftChest(article.id, buyPrivilege);
  else if (article?.ischangecoin) {
    const options = { names: [t('领取')], closeType: CloseType.both, title: article.name };
    showAlert(article.description, { ...options, confirm: buyPrivilege });
  } else buyPrivilege();
}

class FormatGraphWorker extends GraphWorker<FormatPanel> {
  constructor(page: FormatPanel) {
    super('FormatGraphWorker', page);
    for (const command of ['USER_LOGIN', 'USER_INFO_SYN'] as const) onReply(this, command, () => this.showInfo());
    page.on('.click', (track: RewardTrack, index: number) => {
      this.claim(track, page.numArr[index]);
      MusicPlayer.playSound('click');
    });
    // A locked paid step has two possible causes. Without the privilege the message advertises it;
    // with it, or on the free track, what is lacking is trophies.
    page.on('.click.lock', (track: RewardTrack) => {
      const lacksPrivilege = track === RewardTrack.paid && userInfo.rankvip === 0;
      addMsg(t(lacksPrivilege ? '获取赛季特权，解锁超值奖励！' : '参与对战赢得奖杯，解锁更多奖励!'));
    });
    page.tokenimg.on('tap', (touch: Touch) => {
      touch.stop();
      factories.get('LeagueBuyFactory').startFactory();
    });
    page.tiaozhan.on('tap', () => factories.get('FormatChallengeFactory').startFactory());
    page.btnHelp.on('tap', () => showHelpAlert(getHelpContent(paragraphs(...rules)), t('联赛赛季说明')));
  }

  /**
   * The road is filled first, because showPlace scrolls to a step of it. The scrolling happens
   * here and not in showInfo, so later replies don't move the view under the player.
   */
  startup(): void {
    this.showInfo();
    this.base.showPlace(userInfo);
    timers.loop(1000, this, this.showTime);
  }

  /**
   * Ends the loop begun in startup, which would otherwise keep updating a removed page.
   */
  override onRemove(): void {
    timers.clear(this);
  }

  private showInfo(): void {
    this.base.setInfo(userInfo);
    this.showTime();
  }

  private showTime(): void {
    this.base.setTime(userInfo);
  }

  /** The hall handles the reply to a claim. */
  private claim(track: RewardTrack, trophy: TrophyVo): void {
    // States are read at id - 1, but the message carries the id itself. Nothing is marked as
    // claimed here: the page changes when showInfo next runs. On the paid track a ready reward is
    // claimed before the privilege is looked at, so the preview appears just for rewards that are
    // not ready.
    const { id, rewardVo, vipRewardVo } = trophy;
    if (track === RewardTrack.free) {
      if (userInfo.rewards[id - 1] === RewardState.ready) send('CUP_CHEST_GET', { id });
      else showArticleTip(rewardVo);
    } else if (userInfo.rankvipreward[id - 1] === RewardState.ready) send('TROPHY_VIP_REWARD', { id });
    else if (userInfo.rankvip === 0) previewReward(trophy);
    else showArticleTip(vipRewardVo);
  }
}

/** The season's road of rewards for trophies. */
export default class FormatModule extends RoadModule {
  /**
   * The field order counts: the worker takes the page, and the list takes the worker.
   */
  protected readonly page = new FormatPanel();
  private readonly worker = new FormatGraphWorker(this.page);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    super.start();
    this.worker.startup();
  }
}
