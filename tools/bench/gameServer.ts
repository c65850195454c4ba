/*
 * Measures the game server as a separate process, under load and when it is killed. For the load,
 * a folder is filled with copied accounts, a server starts on it, and a thousand connected players
 * send commands at evenly spread moments while processor time and reply times are recorded. The
 * same play runs on a small and on a large set of accounts, so that the cost of a command can be
 * compared. The folder has to be complete before the server opens it, and is removed once the
 * server has stopped.
 */
import { mkdtempSync, rmSync, statSync } from 'node:fs';
import { loadavg, tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { openDatabase } from '../../server/database';
import { befriend } from '../../server/game/friends/friends';
import { addMember, createUnion, speak, type Union } from '../../server/game/union/registry';
import { RecordOwner } from '../../server/records';
import { memoryStore } from '../../server/store';
import { makeVeteran, quickPlayer, testWorld } from '../../server/testing';
import { type CommandName, UnionChatType } from '../../src/protocol';
import { killUnderTrade } from '../../test/node/kills';
import { type Ask, connect, serverProcess } from '../../test/node/serverProcess';
import { report } from './budget';

const onlinePlayers = 1000;
const turnTime = 5000;
const unionSize = 20;

const reads: CommandName[] = ['HEART_BEAT', 'DICE_LIST', 'SHOP_INFO', 'DAILY_LIST', 'FRIEND_LIST', 'UNION_INFO', 'MAIL_HOME'];
/**
 * Only indexes 0 to 2 exist, so that mixed falls back to a read for the other seven: 12 gives the
 * chat line, 13 gives reads[6].
 */
const writes: ((ask: Ask, turn: number) => Promise<{ status: number }>)[] = [
  (ask) => ask('SHOP_REFRESH', { type: 1 }),
  (ask, turn) => ask('USER_SETTING_SOUND', { id: 1 + (turn % 7) }),
  (ask, turn) => ask('UNION_CHAT_SEND', { type: UnionChatType.text, content: `Good luck ${turn}` }),
];
const read = (ask: Ask, turn: number) => ask(reads[turn % reads.length]) as Promise<{ status: number }>;
/** Three commands of ten change something. */
const mixed = (ask: Ask, turn: number) => (writes[turn % 10] ?? read)(ask, turn);

async function inNewFolder<T>(use: (folder: string) => Promise<T>): Promise<T> {
  const folder = mkdtempSync(join(tmpdir(), 'bench-'));
  try {
    // Without the await the folder would be removed while its user is still running.
    return await use(folder);
  } finally {
    rmSync(folder, { recursive: true });
  }
}

/** Makes copies of one veteran, with friends, scores in every contest and a union whose chat is full. Returns their tokens. */
function populate(folder: string, accounts: number): string[] {
  const store = memoryStore();
  const { world } = testWorld({ store, now: Date.now });
  const { realm } = world.game;
  const model = quickPlayer(world, 'model');
  world.records.transaction(() => makeVeteran(world, model.self));
  for (const command of reads) model.socket.send(command);
  world.step();
  const parts = store.names(`${model.self.uid}`).map((name) => ({ name, text: store.read(`${model.self.uid}`, name) }));
  const contests = store
    .names(RecordOwner.shared)
    .filter((name) => name.startsWith('contest '))
    .map((name) => name.slice('contest '.length));

  const tokens = world.records.transaction(() => {
    let union: Union;
    return Array.from({ length: accounts }, (_, index) => {
      const { account } = world.accounts.resident(`player${index}`);
      store.write(parts.map((part) => ({ ...part, owner: `${account.uid}` })));
      const player = realm.player(account.uid)!;
      player.record.playername = account.name;
      const place = index % unionSize;
      // Index 0 has place 0, so a union exists before the first addMember; index 20 founds the
      // next one.
      if (place > 0) addMember(union, realm, player);
      else union = createUnion(realm, player, { name: `Union ${index}`, iconid: 1001, joinstatus: 1, needtrophy: 0 });
      for (let line = 0; line < 5; line++)
        speak(realm, union, { type: UnionChatType.text, senduid: player.uid, content: 'Hello!' });
      // Counts on uids that follow one another: the player at place 3 befriends the three before,
      // and nobody reaches past the founder into another union.
      for (let back = 1; back <= Math.min(5, place); back++) befriend(player, realm.player(player.uid - back)!);
      for (const name of contests) {
        const season = realm.shared(`contest ${name}`, () => ({ number: -1, total: 0 }));
        // Keeps the shared total in step with the scores below: 10,000 accounts add 50,000.
        season.total += 5;
        realm.collection(`scores ${name}`).get(player.uid, () => ({ uid: player.uid, period: season.number, score: 5 }));
      }
      return world.accounts.newToken(account);
    });
  });

  const database = openDatabase(folder);
  const all = [
    RecordOwner.accounts,
    RecordOwner.shared,
    'unions',
    ...contests.map((name) => `scores ${name}`),
    ...store.names(RecordOwner.accounts),
  ];
  database.write(all.flatMap((owner) => store.names(owner).map((name) => ({ owner, name, text: store.read(owner, name) }))));
  database.close();
  return tokens;
}

const underLoad = (accounts: number) =>
  inNewFolder(async (folder) => {
    // Accounts beyond the first 1,000 never connect; they are there to make the database larger.
    const tokens = populate(folder, accounts).slice(0, onlinePlayers);
    const server = await serverProcess(folder);
    try {
      const players: Ask[] = [];
      for (const token of tokens) players.push(await connect(server.address, token));

      /** Every player sends `turns` commands, each at another moment. Returns the milliseconds that replies took, sorted. */
      const play = async (send: typeof mixed, turns: number) => {
        const [begin, times] = [performance.now(), [] as number[]];
        const runs = players.map(async (ask, index) => {
          for (let turn = 0; turn < turns; turn++) {
            // Moments count from the common start, so that delays do not add up. Player 250 sends
            // turn 2 after 2.25 × 5000 = 11,250 ms; all together send 200 commands a second.
            // Whoever is late sends at once.
            await sleep(Math.max(0, begin + (turn + index / onlinePlayers) * turnTime - performance.now()));
            const sent = performance.now();
            const reply = await send(ask, index + turn);
            if (reply.status !== 0) throw new Error(`A command was refused: ${JSON.stringify(reply)}`);
            times.push(performance.now() - sent);
          }
        });
        await Promise.all(runs);
        return times.sort((a, b) => a - b);
      };

      // One round that is not measured, so that first-time costs stay out of the figures.
      await play(mixed, 1);
      const [begin, used] = [performance.now(), await server.cpuTime()];
      // Gives 8,000 sorted times; the one at index 7,920 is reported, with 79 behind it.
      const times = await play(mixed, 8);
      const work = (await server.cpuTime()) - used;
      // Both are milliseconds: 10 s of work within 40 s is 0.25 of a core.
      const share = work / (performance.now() - begin);

      // Leaves time for writes that the mixed commands may still have pending, which would
      // otherwise be blamed on the reads.
      await sleep(3000);
      // SQLite appends changes to this log, so a new time on it means that something was written.
      const writtenAt = () => statSync(join(folder, 'game.db-wal')).mtimeMs;
      const before = writtenAt();
      await play(read, 2);
      if (server.errorOutput()) throw new Error(server.errorOutput());
      return {
        share,
        cost: work / times.length,
        slow: times[Math.floor(times.length * 0.99)],
        hasWritten: writtenAt() !== before,
      };
    } finally {
      await server.stop();
    }
  });

export async function load(): Promise<void> {
  // The yardstick for the larger run: if a command costs 2 ms here, it must stay below 3 ms there.
  const small = await underLoad(onlinePlayers);
  const { share, cost, slow, hasWritten } = await underLoad(10_000);
  const busy = `machine's load ${loadavg()[0].toFixed(0)}`;
  report('10,000 accounts, 1,000 online: share of a core', `${(share * 100).toFixed(0)} %`, '25 %', share < 0.25);
  report('  99 of 100 replies within', `${slow.toFixed(0)} ms (${busy})`, '50 ms', slow < 50);
  report('  2,000 heartbeats and reads write', hasWritten ? 'something' : 'nothing', 'nothing', !hasWritten);
  const growth = `${(cost / small.cost).toFixed(2)} × (${cost.toFixed(2)} ms, ${small.cost.toFixed(2)} ms)`;
  report('  a command, against 1,000 accounts', growth, '1.5 ×', cost < 1.5 * small.cost);
}

export async function kills(): Promise<void> {
  const { answered, wrong } = await inNewFolder((folder) => killUnderTrade(folder, 50));
  report('Fifty kills: changes lost or halved', `${wrong}, with ${answered} answered`, '0', wrong === 0);
}
