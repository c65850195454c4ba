import { factories } from '../framework';
import type { Reply } from '../protocol';
import { DataBase } from '../tables';
import { by } from './order';
import { ClientObject, copyFields, countDown, messageModel, type Timed } from './store';

/** Sent to the hall when one of its activity buttons appears, disappears, opens or closes; the body is the activity's id. */
export const HIDDEN_ACTIVITY_CHANGE = '.hiddenActivity.open.change';

/** A timed activity that the server runs for the player. */
export class ActivityVo {
  id = 0;
  /** The player's progress. */
  num = 0;
  /** Milliseconds until it ends. */
  time = 0;
  isopen = 0;
  /** 1 once the player has turned off its banner. */
  tip = 0;
  /** Milliseconds until it opens. */
  begintime = 0;
  timestr = '';
  /** Higher is listed first. */
  sort = 0;

  get isOpen(): boolean {
    return this.isopen === 1;
  }

  get activity() {
    return DataBase.getElementById('activity', this.id);
  }

  /** Whether the activity has ended, or its announced start has come: the list has to be asked for again. */
  get isExpired(): boolean {
    return this.isOpen ? this.time <= 0 : this.begintime <= 0 && this.activity?.display === 1;
  }
}

export class ActivityList extends ClientObject implements Timed {
  /** The activities of the hub, in the order of display. */
  huodonglist: ActivityVo[] = [];
  /** The activities that have their own button in the hall. */
  hiddenlist: ActivityVo[] = [];
  /** The open activities of the hub, in the server's order. */
  openList: ActivityVo[] = [];
  private activeDic = new Map<number, ActivityVo>();

  setInfo(reply: Reply<'ACTIVITY_MAIN'>): void {
    const before = new Map(this.hiddenlist.map(({ id, isopen }) => [id, isopen]));
    const all = reply.huodonglist.filter(({ id }) => id > 0).map((entry) => copyFields(new ActivityVo(), entry));
    this.activeDic = new Map(all.map((entry) => [entry.id, entry]));
    const shown = all.filter((entry) => entry.activity?.isShow);
    this.openList = shown.filter((entry) => entry.isOpen);
    this.huodonglist = [...shown].sort(by((entry) => -entry.sort));
    this.hiddenlist = all.filter((entry) => entry.activity && !entry.activity.isShow);
    const now = new Map(this.hiddenlist.map(({ id, isopen }) => [id, isopen]));
    for (const id of new Set([...now.keys(), ...before.keys()])) {
      if (now.get(id) !== before.get(id)) factories.find('SceneFactory')?.dispatchAction(HIDDEN_ACTIVITY_CHANGE, id);
    }
  }

  getActiveById(id: number): ActivityVo | undefined {
    return this.activeDic.get(id);
  }

  refreshTime(seconds: number): boolean {
    const counted = [...this.activeDic.values()].map((entry) => countDown(entry, ['time', 'begintime'], seconds));
    return counted.includes(true);
  }
}

export const activityList = new ActivityList();

/** Activities whose progress the server pushes; the fight page features one of them. */
export class ActivityPushList extends ClientObject implements Timed {
  private readonly huodongDic = new Map<number, ActivityVo>();

  setInfo({ huodonglist }: Reply<'ACTIVITY_PUSH'>): void {
    for (const entry of huodonglist) this.huodongDic.set(entry.id, copyFields(new ActivityVo(), entry));
  }

  private get open(): ActivityVo[] {
    return [...this.huodongDic.values()].filter((entry) => entry.isOpen);
  }

  /** The open activity whose row has the lowest priority number. */
  get showActivity(): ActivityVo | undefined {
    return this.open.sort(by((entry) => entry.activity?.priority ?? Number.MAX_SAFE_INTEGER))[0];
  }

  refreshTime(seconds: number): boolean {
    return this.open.map((entry) => countDown(entry, ['time'], seconds)).includes(true);
  }
}

export const activityPushes = new ActivityPushList();

/** What an event's points buy. No window shows it. */
export class MidScoreInfo extends messageModel('ActivityShopMain') {
  setInfo({ integral, shoplist }: Reply<'ACTIVITY_SHOP_INFO'>): void {
    this.integral = integral;
    this.shoplist = [...shoplist].sort(by(({ order }) => order));
  }
}

export const midScoreInfo = new MidScoreInfo();
