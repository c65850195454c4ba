import { bindReplies, ClientObject, countDown, DiceEntity } from '../../../../model';
import type { Message, Reply } from '../../../../protocol';
import { BanStage } from '../../../../protocol';
import { DataBase } from '../../../../tables';

export class BanDiceVo extends DiceEntity {
  isban = false;
}

/** What is known of one of the two players. */
export class BanSide {
  photo: string | undefined;
  rank: string | undefined;
  playername = '';
  /** The dice that this player has banned. */
  ban: BanDiceVo[] = [];
  /** Whether this player has locked their line-up. */
  isLocked = false;
}

const newDie = (diceid: number, more: Partial<BanDiceVo> = {}) => Object.assign(new BanDiceVo(), { diceid, ...more });

const byQuality = (a: BanDiceVo, b: BanDiceVo) =>
  (b.dice?.quality ?? 0) - (a.dice?.quality ?? 0) || (a.dice?.sort ?? 0) - (b.dice?.sort ?? 0);

/** Both players ban dice in turns, then each picks five of the dice that they have left. */
export class BanDiceInfo extends ClientObject {
  state = 0;
  firstcheck = 0;
  remainingtime = 0;
  readonly self = new BanSide();
  readonly oppo = new BanSide();
  /** Every kind that can be banned. */
  alldicelist: BanDiceVo[] = [];
  /** The player's own dice, and the ones locked in for the battle. */
  selfDice: BanDiceVo[] = [];
  selfcheckdices: BanDiceVo[] = [];

  get isBanning(): boolean {
    return this.state < BanStage.lock;
  }

  /** Whether it is the player's turn to ban a die. */
  get isOwnTurn(): boolean {
    return this.isBanning && (this.firstcheck === 1) === (this.state % 2 === 1);
  }

  /** Whether the player is picking dice for the battle. */
  get isPicking(): boolean {
    return this.state === BanStage.lock && !this.self.isLocked;
  }

  setInfo(reply: Reply<'CROSS_BAN_FIGHT_INFO'>): void {
    const { state, firstcheck, remainingtime, deldices, todeldices, alldices, dices, checkdices } = reply;
    Object.assign(this, { state, firstcheck, remainingtime });
    const banned = new Set([...deldices, ...todeldices]);
    const own = ({ id, level, awakennum }: Message<'UserDice'>) => newDie(id, { level, awakennum, isban: banned.has(id) });
    this.alldicelist = alldices.map((id) => newDie(id, { isban: banned.has(id) })).sort(byQuality);
    // The server only has to list these in this stage.
    if (state === BanStage.lock) {
      this.selfDice = dices.map(own).sort(byQuality);
      this.selfcheckdices = checkdices.map(own);
    }
    const side = (avatar: number, rank: number, playername: string, ids: number[], locked: number) => ({
      photo: DataBase.getElementById('photo', avatar)?.iconUrl,
      rank: DataBase.getElementById('rank', rank)?.iconUrl,
      playername,
      ban: ids.map((id) => newDie(id)),
      isLocked: state === BanStage.lock && locked === 1,
    });
    Object.assign(this.self, side(reply.avatar, reply.rank, reply.playername, deldices, reply.ischeckdice));
    Object.assign(this.oppo, side(reply.toavatar, reply.torank, reply.toplayername, todeldices, reply.toischeckdice));
  }

  refreshTime(seconds: number): boolean {
    return countDown(this, ['remainingtime'], seconds) && this.state < BanStage.battle;
  }
}

export const banDiceInfo = bindReplies(new BanDiceInfo(), { CROSS_BAN_FIGHT_INFO: (info, reply) => info.setInfo(reply) });
