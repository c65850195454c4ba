import { bindReplies, ClientObject, type DiceEntity, diceList } from '../../../model';
import type { Reply } from '../../../protocol';
import { Quality } from '../../../protocol';

/** The most kinds of dice that one smelting takes. */
const mostKinds = 5;

/** A legendary die with spare copies, and how many of them are to be smelted. */
export class AwakeningDiceVo {
  num = 0;
  private readonly owned: number;

  /** Keeps the number chosen before, unless the player's copies have changed. */
  constructor(
    readonly diceEntity: DiceEntity,
    before?: AwakeningDiceVo,
  ) {
    this.owned = diceEntity.hasnum;
    if (before?.owned === this.owned) this.num = before.num;
  }

  get isFull(): boolean {
    return this.num >= this.diceEntity.hasnum;
  }
}

export class AwakeningBoxData extends ClientObject {
  /** Copies left over from earlier smeltings, and how many make a crystal. */
  currenum = 0;
  maxnum = 0;
  articleArr: AwakeningDiceVo[] = [];

  setInfo({ num, hasnum }: Reply<'AWAKENINGBOX_INFO'>): void {
    this.currenum = num;
    this.maxnum = hasnum;
    const before = new Map(this.articleArr.map((vo) => [vo.diceEntity.diceid, vo]));
    this.articleArr = diceList.diceList
      .filter((die) => die.dice?.quality === Quality.legendary && die.hasnum > 0)
      .map((die) => new AwakeningDiceVo(die, before.get(die.diceid)));
  }

  private get chosen(): AwakeningDiceVo[] {
    return this.articleArr.filter(({ num }) => num > 0);
  }

  /** Left-over and chosen copies together. */
  get total(): number {
    return this.chosen.reduce((sum, { num }) => sum + num, this.currenum);
  }

  get crystals(): number {
    return this.maxnum ? Math.floor(this.total / this.maxnum) : 0;
  }

  /** Nothing to smelt: no copies are chosen, and those left over do not make a crystal. */
  get isEmpty(): boolean {
    return !this.chosen.length && this.currenum < this.maxnum;
  }

  /** Adds or removes one copy; false if that is not possible. */
  change(die: AwakeningDiceVo, step: 1 | -1): boolean {
    const isRefused = step > 0 ? die.isFull || (!die.num && this.chosen.length >= mostKinds) : !die.num;
    if (isRefused) return false;
    die.num += step;
    return true;
  }

  getAwakeningDices(): { diceid: number; num: number }[] {
    return this.chosen.map(({ diceEntity: { diceid }, num }) => ({ diceid, num }));
  }
}

export const awakeningBox = bindReplies(new AwakeningBoxData(), { AWAKENINGBOX_INFO: (box, reply) => box.setInfo(reply) });
