import {
  type CurrencyKind,
  chestReveals,
  getArticle,
  hostPage,
  MusicPlayer,
  offersRecording,
  openRecharge,
  RechargeManager,
  StatisManager,
  showAlert,
  showCurrencyEffect,
  whenQuiet,
} from '../../common';
import { Button, clock, stage, type Touch } from '../../engine';
import { app, factories, GraphWorker } from '../../framework';
import { sdk } from '../../framework/data';
import { latest, onReply, replyType, runState, send, sock, userInfo, type WatchedField } from '../../model';
import { Currency, FightTypeEnum, noBattle, type Reply, RoomType, startingLives } from '../../protocol';
import { AppConfig, isInTutorial } from '../../tables';
import { fightEnds } from './fightEnds';
import { UserLevelUpPanel } from './levelUpPanel';
import { UserRankDownPanel, UserRankUpPanel } from './rankPanels';

const firstLevelWithNotices = 2;

interface RechargeReply {
  status: number;
  message: string;
  data: Record<string, string | number>;
}

/** Leads the player into the hall, and back after battles: first the rewards fly in, then rank and level changes are shown. */
export class HallGraphWorker extends GraphWorker {
  private getgift = false;
  /**
   * Reward flights or a rank or level pop-up are running, or the log-in leads into a battle; a level rise that arrives meanwhile
   * waits its turn.
   */
  private isBusy = false;
  /** The log-in has led into a battle, so its notices are shown after the battle. */
  private owesNotices = false;
  /** The battle whose result has been celebrated. */
  private celebrated: Reply<'CROSS_PVP_RESULT'> | undefined;

  constructor() {
    super('HallGraphWorker', undefined);
    stage.on('tap', ({ target }: Touch) => {
      if (target instanceof Button) MusicPlayer.playSound('btnclick');
    });
    for (const end of fightEnds) this.on(end, () => this.returnFrom(end));
    onReply(this, 'USER_INFO_SYN', () => !runState.isFighting && !this.isBusy && this.checkLevel());
    onReply(this, 'DICE_CHEST_OPEN_INFO', (opened) => opened.status === 0 && this.openDiceChest(opened));
    onReply(this, 'SHOP_PUSH_UPGRADEPACK', () => {
      this.getgift = true;
    });
    this.on(replyType('BIND_AOUNT_REWARD'), (reply: Partial<Reply<'TROPHY_VIP_REWARD'>>) => {
      if (!reply.status) getArticle(reply.articlelist);
    });
    this.on('.jsonprecharge', (reply: RechargeReply) => this.recharge(reply));
  }

  startup(): void {
    const scene = factories.get('SceneFactory');
    this.dispatchAction('.hall.start');
    scene.dispatchAction('.hall.start');
    const isRejoining = (latest('RELINK_FIGHT_GAME')?.id ?? noBattle) !== noBattle;
    if (isInTutorial() || (!isRejoining && latest('ROYALE_BATTLE_STATE'))) scene.dispatchAction('.login.notify.end');
    else if (isRejoining) this.isBusy = this.owesNotices = true;
    else this.showNotices();
    factories.get('AnnounceFactory').startFactory();
    StatisManager.reportMilestone('enterGame');
    StatisManager.reportMilestone('buryingOnline');
    runState.login_time = clock.now();
    if (offersRecording()) factories.get('RecordFactory').startFactory();
    if (runState.auth_data) factories.get('SDKFactory').dispatchAction('.sdksdkVerificationBack', runState.auth_data);
  }

  private returnFrom(end: (typeof fightEnds)[number]): void {
    if (end === '.pvp.fight.end' || end === '.pve.fight.end') this.reconnect();
    if (end === '.pvp.fight.end' || end === '.mirror.fight.end') this.showFightResult();
    else if (end === '.pve.fight.end') this.showPveFightResult();
    else this.checkRank();
  }

  /** Logging in again fetches the account as the battle has left it. */
  private reconnect(): void {
    if (isInTutorial()) return;
    sock.reconnect();
  }

  private showFightResult(): void {
    if (isInTutorial()) send('USER_CHEST_LIST');
    const result = latest('CROSS_PVP_RESULT');
    const isNew = result !== this.celebrated;
    this.celebrated = result;
    this.flyRewards(isNew && result ? wonIn(result) : []);
  }

  private showPveFightResult(): void {
    const hasKeys = (this.takeChange('keynum') ?? 0) > 0;
    this.celebrated = latest('CROSS_PVP_RESULT');
    this.flyRewards(hasKeys ? ['key'] : []);
  }

  /** All rewards fly at once. When they have arrived, or if there are none, the rank check follows. */
  private flyRewards(kinds: CurrencyKind[]): void {
    this.isBusy = true;
    const middle = { x: app.StageWidth / 2, y: app.StageHeight / 2 };
    const done = () => this.checkRank();
    for (const [i, kind] of kinds.entries()) showCurrencyEffect(middle, kind, i ? {} : { done });
    if (!kinds.length) done();
  }

  /** Returns how much a field has changed since that was last shown, and marks it as shown. */
  private takeChange(field: WatchedField): number | undefined {
    const change = userInfo.upDic.get(field);
    userInfo.upDic.delete(field);
    return change;
  }

  private checkRank(): void {
    // The next battle may have begun while the rewards flew; the check is repeated when it ends.
    this.isBusy = !runState.isFighting;
    if (!this.isBusy) return;
    const change = this.takeChange('rank');
    const isNew = change && userInfo.lockranklv !== userInfo.rank;
    userInfo.lockranklv = userInfo.rank;
    const next = () => this.checkLevel();
    if (!isNew) next();
    else if (change > 0) new UserRankUpPanel(next).setInfo(userInfo.rank);
    else new UserRankDownPanel(next).setInfo(userInfo.rank);
  }

  private checkLevel(): void {
    if (!this.takeChange('level')) {
      this.checkGift();
      return;
    }
    this.isBusy = true;
    new UserLevelUpPanel(() => this.checkLogin()).setInfo(userInfo.level);
    StatisManager.reportMilestone('levelUp');
  }

  private checkLogin(): void {
    if (userInfo.level !== firstLevelWithNotices) {
      this.checkGift();
      return;
    }
    this.isBusy = false;
    this.showNotices();
  }

  private showNotices(): void {
    this.owesNotices = false;
    factories.get('LoginNotifyFactory').startFactory();
  }

  private checkGift(): void {
    this.isBusy = false;
    if (this.owesNotices) this.showNotices();
    if (this.getgift && openRecharge()) whenQuiet(this, this.offerGift);
  }

  private offerGift(): void {
    this.getgift = false;
    factories.get('GradeGrowthFactory').startFactory();
  }

  private openDiceChest(opened: Reply<'DICE_CHEST_OPEN_INFO'>): void {
    chestReveals.show(opened, () => this.dispatchAction(isInTutorial() ? '.tutor.next' : '.check.get.new.dice'));
  }

  private recharge(reply: RechargeReply): void {
    RechargeManager.pauseOrders();
    if (reply.status !== 0) showAlert(reply.message);
    else if (AppConfig.isApp) this.appPay(reply);
    else hostPage.paystart?.(AppConfig.CHANNEL, reply);
  }

  private appPay({ data }: RechargeReply): void {
    const order = {
      serverId: data.serverid,
      roleID: data.roleid,
      serverName: data.servername,
      roleName: data.rolename,
      payLevel: 0,
      roleLevel: data.rolelevel,
      cpOrder: data.cpOrder,
      price: data.price,
      goodsId: data.goodsId,
      goodsName: data.goodsName,
      qorOrderId: data.qorOrderId,
    };
    sdk.send('sdkPsy', JSON.stringify(order));
    StatisManager.reportEvent('Initiate_Checkout');
  }
}

/** What flies to the counters after a battle. */
function wonIn({ life, tolife, award, roomtype, fighttype }: Reply<'CROSS_PVP_RESULT'>): CurrencyKind[] {
  const isRanked = roomtype !== RoomType.friends && fighttype !== FightTypeEnum.PVE_FIGHT;
  if (life <= 0) return isRanked && tolife > 0 && tolife < startingLives ? ['crown'] : [];
  const won = award.flatMap(({ id }): CurrencyKind[] =>
    id === Currency.gold ? ['gold'] : id === Currency.trophy ? ['cup'] : [],
  );
  return isRanked ? [...won, 'crown'] : won;
}
