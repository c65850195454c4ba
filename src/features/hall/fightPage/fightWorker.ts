/*
 * Connects the fight page to the account data, the server's replies and the player's taps. Replies
 * and ticks flow from the shared model into the panel's setters, while taps flow outwards as
 * commands, opened modules or alerts. The model objects are the shared state: handlers read them
 * when they run, and a few change them locally before the server confirms. Menu entries and side
 * buttons meet in one opening routine, which checks the level first. Listeners are attached once,
 * in the constructor, and selecting the page redraws everything from the model.
 */
import {
  AdvertisementManager,
  Alert,
  addMsg,
  BaseSceneGraphWorker,
  currencyEnough,
  DotEnum,
  getArticle,
  HotEnum,
  MusicPlayer,
  onAccepted,
  showAlert,
  showArticleTip,
} from '../../../common';
import type { Node, Touch } from '../../../engine';
import { factories, type ModuleName } from '../../../framework';
import {
  AdvertisementCollection,
  activityPushes,
  chestList,
  crownState,
  MenuFunction,
  onReply,
  onTick,
  redDots,
  refresh,
  send,
  userInfo,
} from '../../../model';
import { ChestState, type CommandName, FightTypeEnum, RewardState } from '../../../protocol';
import { isInTutorial, type TrophyVo, t } from '../../../tables';
import { FCollection } from '../functions';
import { openChestSlot } from './chestSlots';
import { hasFreeAdvert } from './entries';
import type { FightPanel } from './fightPanel';
import { NewMenuFun, OpenCoordinationPanel } from './menuWindow';
import { openFunction, surveys } from './openFunction';

const start = (name: ModuleName, ...args: unknown[]) => factories.get(name).startFactory(...args);

export class FightGraphWorker extends BaseSceneGraphWorker<FightPanel> {
  /**
   * One menu window serves the worker's whole life, so entries can be removed or get new red dots
   * while it is closed.
   */
  private readonly menu = new NewMenuFun();

  constructor(page: FightPanel) {
    super('FightGraphWorker', page);
    this.listen();
    this.bind();
    this.menu.on('.select.menu.funciton', (id: number) => this.openFun(id));
  }

  private listen(): void {
    onReply(this, 'USER_LOGIN', () => {
      this.showInfo();
      send('USER_CHEST_LIST');
    });
    onReply(this, 'USER_INFO_SYN', () => this.showInfo());
    onAccepted(this, 'CUP_CHEST_GET', ({ index, articlelist }) => {
      // The claim is marked locally, so the redraw on the next line already shows it without
      // waiting for an account update.
      userInfo.rewards[index] = RewardState.claimed;
      this.showInfo();
      getArticle(articlelist);
    });
    onAccepted(this, 'TROPHY_VIP_REWARD', ({ articlelist }) => getArticle(articlelist));
    onReply(this, 'OPEN_COOP_CHEST', ({ status, info }) => status !== 0 && addMsg(info));
    onReply(this, 'NEW_TIP', () => this.showTips());
    onReply(this, 'CROWN_STATE_INFO', () => this.base.crownBg.setInfo(crownState));
    this.on('.tutor.new.end', () => this.base.crownBg.setInfo(crownState));
    // The reply hands over the full state, while the tick only renews the displayed time.
    onTick(this, 'CROWN_STATE_INFO', () => this.base.crownBg.showTime(crownState));
    onReply(this, 'USER_CHEST_LIST', () => this.base.setChest(chestList));
    onTick(this, 'USER_CHEST_LIST', () => this.chestTick());
    // None of these replies is used to patch the chest list; each accepted command fetches the
    // whole list again, and its reply redraws the slots.
    for (const command of ['USER_CHEST_START', 'USER_CHEST_OPEN', 'USER_CHEST_QUEUE'] satisfies CommandName[])
      onAccepted(this, command, () => send('USER_CHEST_LIST'));
    onReply(this, 'ACTIVITY_MAIN', () => this.dispatchAction('.hall.activity.change'));
    onReply(this, 'ACTIVITY_PUSH', () => this.base.pvpGrid.setActivity(activityPushes));
    onTick(this, 'ACTIVITY_PUSH', () => this.activityTick());
    this.on('.auth.verify.success', () => this.menu.removeFun(MenuFunction.realName));
    this.on('.show.menu', () => this.menu.open());
    // The callback takes out the menu entry, and only the survey listed in the menu calls it.
    for (const survey of surveys) survey.listen(this, () => this.menu.removeFun(MenuFunction.questionnaire));
  }

  private bind(): void {
    const { pvpGrid, pveGrid, btnAd, coopChestBg, coopChest, crownBg, leagueBg, rewardIcon, hallM } = this.base;
    this.onTap(pvpGrid, () => {
      MusicPlayer.playSound('openpvp');
      start('MatchFactory', FightTypeEnum.PVP_FIGHT);
    });
    this.onTap(pveGrid, () => this.startCoop());
    this.onTap(btnAd, () => this.watchAdvert());
    for (const target of [coopChest, coopChestBg]) this.onTap(target, () => this.showCoopChest());
    this.onTap(crownBg, () => {
      // The crown box can be opened only while the open field is 0; with another value the tap
      // does nothing and sets no dot.
      if (crownState.open !== 0) return;
      start('CrownBoxFactory');
      DotEnum.addDot(DotEnum.OPEN_CROWN);
    });
    this.onTap(leagueBg, () => this.showLeague());
    // Stops the tap here so that it does not travel on to a parent with its own tap handler; the
    // reward is handled through '.select'.
    rewardIcon.on('tap', (touch: Touch) => touch.stop());
    rewardIcon.on('.select', (row: TrophyVo) => this.tapReward(row));
    this.base.on('.select.user.chest', openChestSlot);
    hallM.on('.click', (id: number) => this.openFun(id));
  }

  /** Taps are ignored while the page slides. */
  private onTap(target: Node, run: () => void): void {
    // The touch is stopped before the sliding check, so a tap during a slide is swallowed and not
    // passed on to a parent.
    target.on('tap', (touch: Touch) => {
      touch.stop();
      if (!this.scenemove) run();
    });
  }

  /**
   * Redraws from the model at once, then asks for the chest list, whose reply updates the slots
   * later.
   */
  protected override onSelectPage(): void {
    super.onSelectPage();
    this.showInfo();
    this.base.crownBg.setInfo(crownState);
    this.showTips();
    this.base.pvpGrid.setActivity(activityPushes);
    send('USER_CHEST_LIST');
    this.dispatchAction('.hall.activity.change');
  }

  private showInfo(): void {
    this.base.setInfo(userInfo);
  }

  private showTips(): void {
    this.menu.showTips();
    this.base.leagueTip = redDots.has('League_Tip');
  }

  private chestTick(): void {
    // An unlocking chest whose time has run out needs a new state from the server, so the list is
    // requested again. Otherwise only the displayed times change.
    if (chestList.list.some(({ state, time }) => state === ChestState.unlocking && time <= 0)) refresh('USER_CHEST_LIST');
    else this.base.showChestTime();
  }

  private activityTick(): void {
    const { showActivity } = activityPushes;
    // An expired activity is requested again, yet the current data is still drawn below until the
    // reply replaces it.
    if (showActivity && showActivity.time <= 0) refresh('ACTIVITY_PUSH');
    this.base.pvpGrid.setActivity(activityPushes);
  }

  /**
   * Three cases in order: level too low gives a message, remaining runs start a match, and no runs
   * left offers a purchase. With coordinationlv 5, a level 4 player gets the message even if runs
   * remain.
   */
  private startCoop(): void {
    MusicPlayer.playSound('openpve');
    const { level, coordinationlv, coordinationtime, coordinationdiamond } = userInfo;
    if (level < coordinationlv) addMsg(t('等级达到x级开启', [coordinationlv]));
    else if (coordinationtime > 0) start('MatchFactory', FightTypeEnum.PVE_FIGHT);
    else {
      // Runs only on confirmation and reads the price again, so the balance check uses the
      // account's value at that moment. Nothing is sent when the diamonds are not enough.
      const confirm = () => currencyEnough('diamond', userInfo.coordinationdiamond) && send('BUY_COOP_TIMES');
      showAlert(t('花费钻石购买次数', [coordinationdiamond]), { flag: Alert.CONFIRM_CANCEL, confirm });
    }
  }

  private watchAdvert(): void {
    // Shared by both branches: called directly when the player is exempt from the advert,
    // otherwise handed to the advertisement manager.
    const reward = () => {
      send('WATCH_COOPTIMES_AD');
      userInfo.lookadvmax--;
    };
    if (hasFreeAdvert(userInfo)) {
      reward();
      addMsg(t('月卡免除本次观看广告'));
    } else {
      AdvertisementManager.confirmAd(AdvertisementCollection.COOPERATION_TIMES_ADD, reward);
    }
  }

  private showCoopChest(): void {
    MusicPlayer.playSound('click');
    const open = () => {
      // With 10 keys needed and 7 held, 3 are missing and only the message appears. At 0 or below
      // the chest is requested.
      const missing = userInfo.keyneednum - userInfo.keynum;
      if (missing > 0) addMsg(t('合作宝箱还差钥匙', [missing]));
      else send('OPEN_COOP_CHEST', { id: 1 });
    };
    // During the tutorial the contents panel is skipped, so one tap leads straight to the key
    // check.
    if (isInTutorial()) open();
    else {
      new OpenCoordinationPanel(open).openAlert();
      DotEnum.addDot(DotEnum.COOP_CHEST);
    }
  }

  private showLeague(): void {
    start('FormatFactory');
    DotEnum.addDot(DotEnum.LEAGUE_REWARD);
  }

  /**
   * Outside the tutorial a tap leads to the league page. Within it, a ready reward is claimed
   * directly, and row ids start at 1 while the rewards array starts at 0, so id 3 reads
   * rewards[2].
   */
  private tapReward(row: TrophyVo): void {
    MusicPlayer.playSound('click');
    if (!isInTutorial()) this.showLeague();
    else if (userInfo.rewards[row.id - 1] === RewardState.ready) send('CUP_CHEST_GET', { id: row.id });
    else if (row.rewardVo.article?.isdicechest || row.rewardVo.article?.ischangecoin) showArticleTip(row.rewardVo);
  }

  /** Opens a menu entry or a side button. The menu stays open when the player's level is too low. */
  private openFun(id: number): void {
    HotEnum.HOT_EVENTS = true;
    if (!FCollection.isFunOpen(id)) {
      addMsg(t('等级到达x级开启', [FCollection.getOpenlv(id)]));
      return;
    }
    openFunction(id);
    // Reached only after the level check, and also for side buttons, where the menu may not be
    // open at all.
    this.menu.removeForParent();
    DotEnum.clickMenu(id);
  }
}
