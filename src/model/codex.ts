import { type Message, type Reply, RewardState } from '../protocol';
import { DataBase, type KnowledgeVo, parseReward, type RecommenddiceVo } from '../tables';
import { diceList } from './diceList';
import { by } from './order';
import { ClientObject } from './store';

/** A line-up that the game recommends, with its likes and its reward for owning all of its dice. */
export class RecommendVo {
  ispraise = 0;
  num = 0;
  /** The `RewardState` of its reward. */
  type = 0;
  /** Whether the player liked it just now. */
  like = false;

  constructor(readonly recommenddice: RecommenddiceVo) {}

  get id(): number {
    return this.recommenddice.id;
  }
  get isHave(): boolean {
    return diceList.checkHaveAllDices(this.recommenddice.diceids);
  }
  get firstReward() {
    const [first] = this.recommenddice.reward.split(',');
    return first ? parseReward(first) : undefined;
  }
  checkCanReward(): boolean {
    return this.type === RewardState.ready;
  }
}

export class RecommendList extends ClientObject {
  /** The function type behind each tab. */
  static readonly functiontypes = [0, 2];
  private dic = new Map<number, RecommendVo>();

  setInfo({ praiselist }: Reply<'LIKE_RECOMMEND_INFO'>): void {
    if (!this.dic.size) this.dic = new Map(DataBase.getTableByName('recommenddice').map((row) => [row.id, new RecommendVo(row)]));
    for (const { id, ispraise, num, type } of praiselist) Object.assign(this.dic.get(id) ?? {}, { ispraise, num, type });
  }

  getListByType(tab: number): RecommendVo[] {
    const wanted = RecommendList.functiontypes[tab];
    return [...this.dic.values()].filter((entry) => entry.recommenddice.functiontype === wanted);
  }

  setLike({ id, num, ispraise }: Message<'PraiseInfo'>): void {
    Object.assign(this.dic.get(id) ?? {}, { num, ispraise, like: ispraise === 1 });
  }
}

export const recommendList = new RecommendList();

/** An entry of the codex. */
export class STreasureBook {
  /** The `RewardState` of its reward. */
  rewardtype = 0;

  constructor(readonly knowledgeVo: KnowledgeVo) {}

  get id(): number {
    return this.knowledgeVo.id;
  }
  get type(): number {
    return this.knowledgeVo.type;
  }
}

/** The codex: entries by type and subtype, in the order of display. */
export class TreasureBookVo extends ClientObject {
  static readonly Type_Dice = 0;
  static readonly Type_Monster = 1;
  static readonly Type_Model = 2;
  static readonly Type_Other = 3;
  private entries: STreasureBook[] = [];

  setInfo({ list }: Reply<'TREASUREBOOK_INFO'>): void {
    if (!this.entries.length) this.entries = DataBase.getTableByName('knowledge').map((row) => new STreasureBook(row));
    for (const { id, rewardtype } of list) {
      const entry = this.getEntry(id);
      if (entry) entry.rewardtype = rewardtype;
      else console.info(`knowledge cant find id=${id}`);
    }
  }

  getEntry(id: number): STreasureBook | undefined {
    return this.entries.find((entry) => entry.id === id);
  }

  /** The types in the order of the table. */
  get types(): number[] {
    return [...new Set(this.entries.map((entry) => entry.type))];
  }

  /** The subtypes of a type; those of dice in reverse order. */
  getSubTypes(type: number): number[] {
    const subtypes = [...new Set(this.ofType(type).map((entry) => entry.knowledgeVo.subtype))];
    return type === TreasureBookVo.Type_Dice ? subtypes.reverse() : subtypes;
  }

  getSubTypeList(type: number, subtype: number): STreasureBook[] {
    const list = this.ofType(type).filter((entry) => entry.knowledgeVo.subtype === subtype);
    return list.sort(by((entry) => entry.knowledgeVo.sort));
  }

  getTypeName(type: number, subtype: number): string {
    if (type === TreasureBookVo.Type_Other) return '';
    return this.getSubTypeList(type, subtype)[0]?.knowledgeVo.typename ?? '';
  }

  /** For each type, whether something can be claimed. */
  getTips(): boolean[] {
    return this.types.map((type) => this.ofType(type).some((entry) => entry.rewardtype === RewardState.ready));
  }

  private ofType(type: number): STreasureBook[] {
    return this.entries.filter((entry) => entry.type === type);
  }
}

export const treasureBook = new TreasureBookVo();
