import { expect, it } from 'vitest';
import {
  type CommandName,
  Currency,
  encode,
  FightTypeEnum,
  PassLadder,
  type RequestFields,
  RewardState,
} from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { logInAs, reachLevel, testWorld } from '../../testing';
import { day, week } from '../clock';
import { deliverBirthdayPass } from '../events/birthdayPass';
import { countOf } from '../player/counters';
import { amountOf, grant } from '../player/items';
import { birthdayPassPrice, keysForChest } from '../player/prices';
import { bestOf, gainTrophies } from '../player/progress';
import { seasonEnd } from './calendar';
import { passOf } from './crowns';
import { hallOfFameDots } from './hallOfFame';

function game() {
  const { world, clock, pass } = testWorld();
  const join = async (name: string) => {
    const { socket, uid } = await logInAs(world, name);
    const ask = <C extends CommandName>(command: C, fields?: RequestFields<C>) => {
      socket.sendBytes(encode(command, fields));
      return socket.last(command)!;
    };
    return { socket, ask, self: world.game.player(uid)! };
  };
  return { world, clock, pass, join };
}

it('opens the last level of the crown pass before the season ends, and has level 0 ready at once', async () => {
  const { clock, join } = game();
  const { ask, socket, self } = await join('ann');
  expect(socket.last('CROWN_STATE_INFO')).toMatchObject({ crownlevel: 0, crownstatus: RewardState.ready });
  clock.now = seasonEnd(clock.now) + 1;
  grant(self, [{ id: Currency.crown, num: 2000 }], Math.random);
  expect(ask('CROWN_INFO').crownlevel).toBe(15);
  expect(ask('ARTICLE_LIST', { id: 40, type: 1 }).status).not.toBe(0);
  clock.now = seasonEnd(clock.now) - day;
  expect(ask('CROWN_INFO')).toMatchObject({ crownlevel: 40, unlocklevel: 40 });
  const claims = () => [1, 2].map((type) => ask('ARTICLE_LIST', { id: 40, type }).status);
  expect(claims()).toEqual([0, 1]);
  // The second track is for those who have bought the token.
  passOf(self).token = true;
  expect(claims()).toEqual([1, 0]);
});

it('turns crowns beyond the last level of the pass into gold, even those earned before buying the token', async () => {
  const { clock, join } = game();
  const { ask, self } = await join('ann');
  clock.now = seasonEnd(clock.now) - day;
  const needed = Array.from({ length: 40 }, (_, level) => 5 + 3 * Math.floor((level + 1) / 5)).reduce((a, b) => a + b);
  grant(self, [{ id: Currency.crown, num: needed + 10 }], Math.random);
  const { crownsum, needcrown, crowngoldmax } = ask('CROWN_INFO');
  expect([crownsum, crowngoldmax]).toEqual([needcrown, 0]);
  const { gold } = self.record;
  passOf(self).token = true;
  grant(self, [{ id: Currency.crown, num: 5 }], Math.random);
  expect([ask('CROWN_INFO').crowngoldmax, self.record.gold - gold]).toEqual([300, 300]);
});

it('pays and resets the boards at a season’s end, also for a player who is away', async () => {
  const { clock, pass, join } = game();
  const [ann, bob] = [await join('ann'), await join('bob')];
  gainTrophies(ann.self, 20_000);
  gainTrophies(bob.self, 19_000);
  bestOf(ann.self).coop = 900;
  ann.socket.drop();
  clock.now = seasonEnd(clock.now);
  // Correcting the clock may take it back over midnight.
  for (const correction of [0, -1000, 1000]) {
    clock.now += correction;
    pass(50);
  }
  const { trophyrankinfo } = bob.ask('TROPHY_RANK');
  expect(trophyrankinfo.find(({ playname }) => playname === ann.self.record.playername)?.score).toBe(3500);
  expect(bob.ask('COORDINATION_RANK').coordinationrankinfo[0].round).toBeLessThan(900);

  const back = await join('ann');
  const { list } = back.self.part('mails', () => ({ list: [] as { title: string; articlelist: { num: number }[] }[] }));
  const prizes = list.filter(({ title }) => title.includes('奖'));
  expect(prizes.map(({ title, articlelist }) => [title, articlelist[0].num])).toEqual([
    ['赛季奖励', 4000],
    ['奖杯排行榜', 1000],
  ]);
  const mailed = bob.ask('MAIL_HOME').maillist.filter(({ title }) => title.includes('奖'));
  expect(mailed.map(({ title, articlelist }) => [title, articlelist[0].num])).toEqual([
    ['赛季奖励', 4000],
    ['奖杯排行榜', 700],
  ]);
  const { posterstatus, score, rewards } = back.self.record;
  expect([posterstatus, score, rewards[32], rewards[33]]).toEqual([0, 3500, RewardState.ready, RewardState.waiting]);
});

it('mails the steps of the trophy road that a season’s end resets, if they were not claimed', async () => {
  const { clock, join } = game();
  const { ask, socket, self } = await join('ann');
  gainTrophies(self, 4000);
  expect(ask('CUP_CHEST_GET', { id: 34 }).status).toBe(0);
  const { rewardVo } = DataBase.getElementById('trophy', 35)!;
  socket.drop();
  clock.now = seasonEnd(clock.now) + day;
  const [letter] = (await join('ann')).ask('MAIL_HOME').maillist.filter(({ title }) => title === '赛季奖励');
  expect(letter.articlelist.slice(2)).toMatchObject([{ id: rewardVo.id, num: rewardVo.num }]);
});

it('mails the rewards of the crown pass that were left behind when the season ended, once', async () => {
  const { world, clock, join } = game();
  const { ask, socket, self } = await join('ann');
  grant(self, [{ id: Currency.crown, num: 10 }], Math.random);
  expect([ask('CROWN_INFO').crownlevel, ask('ARTICLE_LIST', { id: 0, type: 1 }).status]).toEqual([2, 0]);
  socket.drop();
  clock.now = seasonEnd(clock.now) + day;
  // A battle that went on without the player.
  world.game.finish(self.uid, { fighttype: FightTypeEnum.PVP_FIGHT, won: true, crowns: 1, standings: [] } as never);
  for (const _ of [1, 2]) {
    const back = await join('ann');
    const letters = back.ask('MAIL_HOME').maillist.filter(({ title }) => title === '皇家通行证');
    expect(letters.map(({ articlelist }) => articlelist.length)).toEqual([2]);
    back.socket.drop();
  }
});

it('mails what was left in a birthday pass that the player has paid for, once', async () => {
  const { world, clock, join } = game();
  const { ask, socket, self } = await join('ann');
  grant(self, [{ id: 1000038, num: 10 }], Math.random);
  deliverBirthdayPass({ player: self, realm: world.game.realm }, birthdayPassPrice);
  expect(ask('ADMITTANCE_GET_REWARDS', { id: 0, type: PassLadder.paid }).status).toBe(0);
  socket.drop();
  clock.now += week;
  for (const _ of [1, 2]) {
    const back = await join('ann');
    const letters = back.ask('MAIL_HOME').maillist.filter(({ title }) => title === '周年通行证');
    expect(letters.map(({ articlelist }) => articlelist.map(({ num }) => num))).toEqual([[700, 1]]);
    back.socket.drop();
    clock.now += day;
  }
});

it('grants every kind of item in the reward tables with a visible effect', async () => {
  const { join } = game();
  const { ask, socket, self } = await join('ann');
  const rewards = [
    ...DataBase.getTableByName('trophy').flatMap(({ rewardVo, vipRewardVo }) => [rewardVo, vipRewardVo]),
    ...[...DataBase.getTableByName('level'), ...DataBase.getTableByName('honor')].map(({ rewardVo }) => rewardVo),
    ...DataBase.getTableByName('rank').flatMap(({ rewardList }) => rewardList),
    ...ask('CROWN_INFO').crownmaininfo.flatMap((level) => [level.crownrewardlist, level.crownviprewardlist]),
    ...ask('ADMITTANCE_INFO').psasinfo.flatMap((level) => [level.crownrewardlist, level.crownviprewardlist]),
  ];
  const mails = () => ask('MAIL_HOME').maillist.length;
  const visible = () => JSON.stringify([self.record, ask('CROWN_RANK').score, ask('CROWN_INFO').crownsum, mails()]);
  const kinds = new Set(rewards.flatMap((reward) => (reward?.id ? reward.id : [])));
  const unnoticed = [...kinds].filter((id) => {
    const before = visible();
    grant(self, [{ id, num: 1 }], () => 0.5);
    return visible() === before;
  });
  expect([kinds.has(Currency.crown), unnoticed]).toEqual([true, []]);
  expect(socket.last('CROWN_STATE_INFO')?.crownsum).toBe(1);
});

it('counts co-op chests for tasks, and puts cakes for the birthday pass into them up to a daily limit', async () => {
  const { clock, join } = game();
  const { ask, self } = await join('ann');
  self.record.keynum = 8 * keysForChest;
  ask('OPEN_COOP_CHEST', { id: 8 });
  expect(countOf(self, clock.now, 'chests')).toBe(8);
  const { unlocklevel, crownsum, crownarticleid } = ask('ADMITTANCE_INFO');
  expect([unlocklevel, crownsum, amountOf(self, crownarticleid)]).toEqual([3, 5, 5]);
});

it('marks the hall of fame until every champion is worshipped, and gives champions one further gift', async () => {
  const { world, join } = game();
  const { ask, self } = await join('ann');
  gainTrophies(self, 20_000);
  reachLevel(self, 10);
  const isLit = () => hallOfFameDots.HALLFAME_TIP_ID!({ player: self, realm: world.game.realm });
  const editions = ask('HALLFAME_INFO').halloffamelist.filter(({ num }) => num > 0);
  expect(isLit()).toBe(true);
  for (const { type, num } of editions) ask('HALLFAME_WARSHIP', { type, id: num });
  expect(isLit()).toBe(false);
  expect([1, 1, 2].map((type) => ask('HALLFAME_GETREWARD', { type, id: 1 }).status === 0)).toEqual([true, false, false]);
});
