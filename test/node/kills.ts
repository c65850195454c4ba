/*
 * Kills server processes in the middle of trades and counts the pairs whose stored possessions fit
 * no step of the trade. An undisturbed run in memory first records the state after every step.
 * Then all pairs are written to the folder, the database is closed, and one server after another
 * is started on it and killed. Both runs follow the same script, trade, whose `answered` callback
 * records a state in the first and counts steps in the second. The states are compared as strings,
 * so possessions may hold nothing that differs between pairs, such as an id.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import { openDatabase } from '../../server/database';
import { gainDice } from '../../server/game/dice/collection';
import { grant } from '../../server/game/player/items';
import { addMember, createUnion } from '../../server/game/union/registry';
import { exchangeCoin } from '../../server/game/union/swaps';
import { memoryStore, type Store } from '../../server/store';
import { fetchJson, makeVeteran, quickPlayer, testWorld } from '../../server/testing';
import type { World } from '../../server/world';
import { Quality } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { type Ask, connect, serverProcess } from './serverProcess';

// Pairs of players trade until the server is killed. An undisturbed run tells what a pair owns after each of its steps:
// afterwards every pair must own what it did after its last answered step, or after the one that was under way.

const pairsAtOnce = 4;
/**
 * Also the number of exchange coins each player gets. A trade has 3 steps before the rounds, 5 in
 * each round and 1 at the end: 3 + 5 * 10 + 1 = 54 steps, hence 55 states with the one at the
 * start.
 */
const trades = 10;

interface Trader {
  ask: Ask;
  order(): Promise<{ status: number }>;
  uid: number;
}

/**
 * The order of the table matters: newPair hands out the first two of these dice, and trade takes
 * the same two as wanted and offered.
 */
const commonDice = () => DataBase.getTableByName('dice').filter(({ quality }) => quality === Quality.normal);
const orderPath = (token: string) => `/order?token=${token}&rechargetype=0&amount=6&libaoid=0`;

async function trade(ann: Trader, ben: Trader, answered: () => void) {
  // Counts a step only once its reply has arrived with status 0. A refusal ends the trade, as the
  // steps would no longer match the recorded states.
  const step = async <Reply extends { status: number }>(asked: Promise<Reply>) => {
    const reply = await asked;
    if (reply.status !== 0) throw new Error(`A step was refused: ${JSON.stringify(reply)}`);
    answered();
    return reply;
  };
  const [wanted, offered] = commonDice().map(({ id }) => id);
  // Not wrapped in step, because it only reads the shop. Counted as a step, it would leave two
  // equal states in a row.
  const [gold] = (await ann.ask('SHOP_INFO')).goldshoplist;
  await step(ann.ask('FRIEND_APPLY', { longlist: [ben.uid] }));
  await step(ben.ask('FRIEND_AGREE', { lid: ann.uid }));
  const wish = await step(ann.ask('UNION_HELP_REQUEST', { id: wanted }));
  for (let round = 0; round < trades; round++) {
    const { exinfo } = await step(ann.ask('UNION_CHANGE_SEND', { id: wanted, str: `${offered}` }));
    await step(ben.ask('UNION_CHANGE_DICE', { id: offered, lid: exinfo!.id }));
    await step(ben.ask('UNION_HELP_OTHER', { lid: wish.exinfo!.id }));
    await step(ann.order());
    await step(ann.ask('SHOP_BUY', { id: gold.goldid, type: 1 }));
  }
  await step(ben.ask('UNION_QUIT', { type: 0 }));
}

function newPair(world: World, number: number) {
  const { realm } = world.game;
  // One transaction around the whole pair, so that accounts, dice, coins and union are stored
  // together.
  return world.records.transaction(() => {
    const members = ['ann', 'ben'].map((name) => {
      const { account } = world.accounts.resident(`${name}${number}`);
      const self = world.game.admit(account);
      makeVeteran(world, self);
      for (const { id } of commonDice().slice(0, 2)) gainDice(self, id, 5000);
      grant(self, [{ id: exchangeCoin(Quality.normal), num: trades }], realm.random);
      return { self, uid: self.uid, token: world.accounts.newToken(account) };
    });
    const union = createUnion(realm, members[0].self, { name: `Pair ${number}`, iconid: 1001, joinstatus: 0, needtrophy: 0 });
    addMember(union, realm, members[1].self);
    // Only a union that has grown may help and swap.
    union.active = 4000;
    return { members, unionid: union.unionid, answered: 0 };
  });
}

type Pair = ReturnType<typeof newPair>;

/**
 * Reads what is stored, not what a world holds in memory. A record that does not exist counts as
 * an empty object. Friends and applications are reduced to their number and the union to whether
 * there is one, because the ids differ from pair to pair.
 */
function possessions(store: Store, { members, unionid }: Pair): string {
  const read = (owner: string | number, name: string | number) => JSON.parse(store.read(`${owner}`, `${name}`) ?? '{}');
  const union = read('unions', unionid);
  const own = members.map(({ uid }) => {
    const { gold, diamond, unionid } = read(uid, 'record');
    const { friends = {}, applications = [] } = read(uid, 'friends');
    return [gold, diamond, unionid > 0, read(uid, 'bag'), read(uid, 'dice'), Object.keys(friends).length, applications.length];
  });
  return JSON.stringify([own, union.members.length, union.active, union.wishes.map(({ num }: { num: number }) => num)]);
}

async function undisturbed(): Promise<string[]> {
  const store = memoryStore();
  const { world } = testWorld({ store, now: Date.now });
  const pair = newPair(world, 0);
  const [ann, ben] = pair.members.map(({ self, uid }): Trader => {
    const { socket, token } = quickPlayer(world, self.account.name);
    // Takes the reply right after sending, which relies on this world answering within the call.
    // The function is async only to have the same shape as the real connection.
    const ask: Ask = async (command, fields) => {
      socket.send(command, ...([fields] as never));
      return socket.last(command)!;
    };
    return { uid, ask, order: () => fetchJson(world, orderPath(token)) };
  });
  const states = [possessions(store, pair)];
  await trade(ann, ben, () => states.push(possessions(store, pair)));
  // If two states were equal, the loss of the steps between them could not be noticed later.
  if (new Set(states).size !== states.length) throw new Error('A step changes nothing that is looked at');
  return states;
}

/** Kills a server on that empty folder `kills` times. `wrong` counts the pairs with a change lost or halved. */
export async function killUnderTrade(folder: string, kills: number) {
  const states = await undisturbed();
  const seeded = openDatabase(folder);
  const { world } = testWorld({ store: seeded, now: Date.now });
  // Each kill gets pairs of its own, numbered throughout: kill 2 with index 1 gives 2 * 4 + 1 = 9,
  // so the players are ann9 and ben9.
  const rounds = Array.from({ length: kills }, (_, kill) =>
    Array.from({ length: pairsAtOnce }, (_, index) => newPair(world, kill * pairsAtOnce + index)),
  );
  // Must come before the first server starts, which opens the same folder in another process.
  seeded.close();

  for (const pairs of rounds) {
    const server = await serverProcess(folder);
    const join = async ({ uid, token }: Pair['members'][0]): Promise<Trader> => ({
      uid,
      ask: await connect(server.address, token),
      order: async () => (await fetch(server.address + orderPath(token))).json(),
    });
    let trading: Promise<unknown> | undefined;
    try {
      const traders = await Promise.all(pairs.map(({ members }) => Promise.all(members.map(join))));
      // With 55 states this is a number from 1 to 4 * 53 = 212, while the four pairs take 216
      // steps together. So at least four answers are still to come when the count runs out.
      let left = 1 + Math.floor(Math.random() * pairsAtOnce * (states.length - 2));
      await new Promise<void>((due, refused) => {
        const runs = pairs.map((pair, index) =>
          trade(traders[index][0], traders[index][1], () => {
            pair.answered++;
            if (--left === 0) due();
          }).catch(refused),
        );
        trading = Promise.all(runs);
      });
      // Up to 5 ms more, so that the kill hits different moments within a step.
      await sleep(Math.random() * 5);
    } finally {
      await server.stop('SIGKILL');
    }
    // Lets the trades come to their end, so that `answered` no longer changes when the pairs are
    // compared.
    await trading;
  }

  const store = openDatabase(folder);
  const pairs = rounds.flat();
  // The first state is the one before any step, so the index equals the number of answered steps.
  // After 7 answers the states 7 and 8 are accepted: the server may have stored the eighth step
  // without its answer getting through.
  const wrong = pairs.filter((pair) => !states.slice(pair.answered, pair.answered + 2).includes(possessions(store, pair)));
  store.close();
  return { answered: pairs.reduce((sum, { answered }) => sum + answered, 0), wrong: wrong.length };
}
