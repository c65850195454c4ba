import { ChestState, type Reply } from '../protocol';
import { ArticleEntity, DataBase } from '../tables';
import { diceList } from './diceList';
import { ClientObject, copyFields, messageModel, type Timed } from './store';
import { userInfo } from './userInfo';

/** One of the player's chest slots. */
export class ChestInfo {
  id = 0;
  /** 0 for an empty slot. */
  articleid = 0;
  articlenum = 0;
  /** Seconds, unlike most remaining times. */
  time = 0;
  state: number = ChestState.locked;
  /** What opening it at once costs. */
  diamond = 0;
  /** 0 while an advert can still shorten the wait. */
  advertising = 0;

  get article() {
    return DataBase.getElementById('article', this.articleid);
  }
  get treasure() {
    return this.article?.isdicechest ? DataBase.getTreasureByArticleId(this.article.secondid, userInfo.level) : undefined;
  }
}

export class ChestList extends ClientObject implements Timed {
  list: ChestInfo[] = [];

  init({ articlelist }: Reply<'USER_CHEST_LIST'>): void {
    // A slot stays the same object, so that a window that shows it goes on counting.
    this.list = articlelist.map((slot, i) => {
      const known = this.list[i]?.id === slot.id ? this.list[i] : new ChestInfo();
      return copyFields(known, slot, true);
    });
  }

  /** Whether some chest is unlocking. */
  get isopen(): boolean {
    return this.list.some((chest) => chest.state === ChestState.unlocking);
  }
  /** Whether some chest waits its turn. */
  get isqueue(): boolean {
    return this.list.some((chest) => chest.state === ChestState.queued);
  }

  refreshTime(seconds: number): boolean {
    const running = this.list.filter((chest) => chest.articleid && chest.state === ChestState.unlocking && chest.time > 0);
    for (const chest of running) chest.time -= seconds;
    return running.length > 0;
  }
}

export const chestList = new ChestList();

/** The pass that crowns fill, with its vault. */
export class CrownBoxList extends messageModel('CrownMain') {}

export const crownBoxList = new CrownBoxList();

/** The crown chest of the fight page. */
export class CrownState extends messageModel('CrownStatusInfo') {}

export const crownState = new CrownState();

/** The chest that adverts fill. */
export class AdvertisingBoxVo extends messageModel('AdvertisingBoxIssue') implements Timed {
  init(reply: Reply<'ADVERTISE_CHEST_LIST'>): void {
    // These read 0 when a reply leaves them out; the rest stays as it was.
    Object.assign(this, { num: 0, endstatus: 0, cannum: 0, cdtime: 0, cdstatus: 0, crit: 0, hasnum: 0 });
    copyFields(this, reply);
  }

  /** A time of exactly 0 is counted once more, so that a reply with 0 still brings a tick in which screens ask again. */
  refreshTime(seconds: number): boolean {
    const cooling = this.cdstatus === 1 && this.cdtime >= 0;
    const issued = this.issueendtime >= 0;
    if (cooling) this.cdtime -= seconds * 1000;
    if (issued) this.issueendtime -= seconds * 1000;
    return cooling || issued;
  }
}

export const advertisingBox = new AdvertisingBoxVo();

/** Something that came out of a chest. */
export class DiceChestVo extends ArticleEntity {
  get dice() {
    return diceList.getDiceAlways(this.article?.secondid ?? 0);
  }
}

/** The chest opened last. */
export class DiceChestOpen extends ClientObject {
  treasureid = 0;
  articleList: DiceChestVo[] = [];

  setList({ treasureid, articlelist }: Reply<'DICE_CHEST_OPEN_INFO'>): void {
    this.treasureid = treasureid;
    this.articleList = articlelist.map((item) => new DiceChestVo().setArticleInfo(item));
  }

  get chest() {
    return DataBase.getElementById('article', this.treasureid);
  }
  get treasure() {
    return this.chest && DataBase.getTreasureByArticleId(this.chest.secondid, userInfo.level);
  }
}

export const diceChestOpen = new DiceChestOpen();
