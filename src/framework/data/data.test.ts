/*
 * Tests the data workers against a faked platform: sockets, `fetch`, scripts and the native bridge
 * are driven by hand, and the tests move time with `clock.advance`. `listen` attaches a module
 * that records announcements in `heard`, which the tests compare with what was sent. Before each
 * test the recorders are emptied and a new socket worker is built, while `queue`, `http`, `jsonp`
 * and `sdk` are imported objects that a test first passes to `listen`. `sockets` keeps the order
 * of opening, so an index names a connection.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { takeErrors } from '../../../test/node/errors';
import { quietHooks } from '../../../test/node/quietHooks';
import { clock } from '../../engine';
import { setHooks } from '../hooks';
import type { DataWorker } from '../workers';
import { http, jsonp, platform, queue, SocketDataWorker, type SocketProtocol, sdk } from '.';

const heard: [string, unknown][] = [];

/** A module that writes down what the worker announces. */
function listen(worker: DataWorker) {
  worker.initialize({ name: 'Listener', dispatchAction: (type: string, body: unknown) => heard.push([type, body]) } as never);
}

/**
 * Does nothing by itself: a test calls `open`, `arrive` and `close` to play the server's part, and
 * the callbacks run at once.
 */
class FakeSocket {
  readyState = 0;
  sent: number[][] = [];
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: Uint8Array }) => void;
  /**
   * Copied into a plain array, so that `toEqual` can compare the bytes with a literal.
   */
  send = (frame: Uint8Array) => this.sent.push([...frame]);
  close = () => this.onclose?.();
  open() {
    this.readyState = 1;
    this.onopen?.();
  }
  arrive(...bytes: number[]) {
    this.onmessage?.({ data: new Uint8Array(bytes) });
  }
}

const logIn = 1;
const ask = 2;
const unwatched = 3;
const momentary = 4;
const frame = (id: number) => new Uint8Array([id, 0]);

let sockets: FakeSocket[];
let worker: SocketDataWorker;
let protocol: SocketProtocol;
let weak: number;
/**
 * The keys of the spinners now shown: a command's id as text, or 'reconnect'.
 */
const busy = new Set<string>();

beforeEach(() => {
  // The queue test builds on this start: one second later the date is 11,900.
  clock.takeOver(10_900);
  clock.reset();
  heard.length = 0;
  busy.clear();
  sockets = [];
  weak = 0;
  setHooks({ ...quietHooks, setBusy: (key, on) => (on ? busy.add(key) : busy.delete(key)), weakNetwork: () => weak++ });
  platform.openSocket = () => {
    sockets.push(new FakeSocket());
    return sockets.at(-1) as never;
  };
  platform.hidden = () => false;
  protocol = {
    frameId: ([id]) => id,
    // The third byte is the status. 99 plays a body that cannot be decoded; a frame of two bytes
    // has the status undefined.
    decode: ([id, , status]) => (status === 99 ? undefined : { id, status }),
    store: (_id, message) => message,
    isWatched: (id) => id !== unwatched,
    isQuiet: () => true,
    isMomentary: (id) => id === momentary,
    lost: () => {},
    logInId: logIn,
  };
  worker = new SocketDataWorker('Socket', '.socket', protocol);
  listen(worker);
});

function connected() {
  worker.connect('ws://game');
  sockets[0].open();
  // Drops what connecting announced, so that a test's expectations start from an empty list.
  heard.length = 0;
  return sockets[0];
}

test('a socket announces replies by id, and drops unreadable ones', () => {
  const socket = connected();
  worker.send(frame(ask), true);
  expect(socket.sent).toEqual([[ask, 0]]);
  expect([...busy]).toEqual(['2']);
  socket.arrive(ask, 0, 99);
  socket.arrive(ask, 0);
  expect(heard).toEqual([]);
  // Neither of the two frames is announced, yet together they log a single error.
  expect(takeErrors()).toEqual(['.socket2: unreadable']);
  socket.arrive(ask, 0, 0);
  expect(heard).toEqual([['.socket2', { id: ask, status: 0 }]]);
  expect(busy.size).toBe(0);

  platform.hidden = () => true;
  socket.arrive(momentary, 0, 0);
  // Still the one earlier announcement: a momentary message is dropped while the page is hidden.
  expect(heard).toHaveLength(1);
});

test('three late or missing answers in a row show the weak network warning', () => {
  const socket = connected();
  const answerAfter = (milliseconds: number, id = ask) => {
    worker.send(frame(ask));
    clock.advance(milliseconds);
    socket.arrive(id, 0, 0);
  };
  answerAfter(1500);
  answerAfter(1500, unwatched);
  answerAfter(1500);
  // Three calls, but only two late answers: the second call was answered with an unwatched id,
  // which does not count towards the three.
  expect(weak).toBe(0);
  answerAfter(1500);
  expect(weak).toBe(1);
  answerAfter(900);
  answerAfter(4000);
  // The three late answers behind the first warning do not carry over: 900 and 4,000 ms bring no
  // second one yet, the 1,100 ms answer does.
  expect(weak).toBe(1);
  answerAfter(1100);
  expect(weak).toBe(2);
});

test('commands wait while reconnecting until the server has accepted the player', () => {
  const old = connected();
  worker.reconnect();
  // The replaced socket closes after its successor was created; announcing that would report a
  // lost connection in the middle of reconnecting.
  old.close();
  expect(heard).toEqual([]);
  worker.send(frame(ask));
  sockets[1].open();
  worker.send(frame(logIn));
  // The new socket is open, but only the log-in passes; the earlier command is held until the
  // log-in is answered.
  expect(sockets[1].sent).toEqual([[logIn, 0]]);
  sockets[1].arrive(logIn, 0, 0);
  expect(sockets[1].sent).toEqual([
    [logIn, 0],
    [ask, 0],
  ]);
  expect(worker.reconnecting).toBe(false);
});

test('a reconnection keeps its spinners when another socket closes, and completes even if a model throws', () => {
  connected();
  const other = new SocketDataWorker('Other', '.f.socket', protocol);
  other.connect('ws://battle');
  other.close();
  worker.reconnect();
  worker.send(frame(ask), true);
  clock.advance(100);
  expect([...busy]).toEqual(['reconnect', `${ask}`]);
  // Throws once only, for the log-in reply, which is the first message stored here.
  vi.spyOn(protocol, 'store').mockImplementationOnce(() => {
    throw new Error('broken model');
  });
  sockets[2].open();
  sockets[2].arrive(logIn, 0, 0);
  // Index 2 is the reconnection, as the other worker opened index 1. Despite the error the log-in
  // is announced, the held command goes out and 'reconnect' is gone; the command's own spinner
  // stays because it has no answer yet.
  expect([heard.at(-1)?.[0], sockets[2].sent, [...busy]]).toEqual([`.socket${logIn}`, [[ask, 0]], [`${ask}`]]);
  expect(takeErrors()).toEqual([expect.stringContaining('broken model')]);
});

test('a failed reconnection is reported, and so is a message sent without a connection', () => {
  connected();
  worker.reconnect();
  expect([...busy]).toEqual(['reconnect']);
  // Closes before it ever opened, which makes the reconnection fail.
  sockets[1].close();
  expect(heard).toEqual([['.socket.close', 0]]);
  expect(busy.size).toBe(0);
  worker.send(frame(ask));
  expect(heard[1]).toEqual(['.socket.close', 1]);
});

test('the queue counts whole seconds, catches up and never counts back', () => {
  listen(queue);
  const counts: Record<string, number[]> = { short: [], long: [] };
  // `push` returns the new length and a false result ends the element: this one stops after its
  // first call, the next one after its fourth.
  queue.addElement({ type: 7, execution: (seconds) => counts.short.push(seconds) < 1 });
  queue.addElement({ type: 7, execution: (seconds) => counts.long.push(seconds) < 4 });
  clock.advance(1000);
  expect(counts).toEqual({ short: [1], long: [1] });
  expect(heard).toEqual([['.queue7', undefined]]);

  // The date jumps from 11,900 to 71,900, so one call reports the 60 seconds missed. Set back to
  // 5,000 it reports 0 instead of a negative number, and 6,000 then counts 1 from the new date.
  const date = vi.spyOn(clock, 'date').mockReturnValue(71_900);
  clock.advance(1000);
  date.mockReturnValue(5_000);
  clock.advance(1000);
  date.mockReturnValue(6_000);
  clock.advance(1000);
  date.mockRestore();
  expect(counts.long).toEqual([1, 60, 0, 1]);
  expect(queue.checkElement(7)).toBe(false);
  heard.length = 0;
  clock.advance(3000);
  expect(heard).toEqual([]);
});

/**
 * Lets a real timer pass, by which time the promise chains of the faked replies have run.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

test('an HTTP reply is announced under the name of its request, and so is a request that was given up', async () => {
  listen(http);
  const asked: string[] = [];
  // Used up in the order of the fetches; undefined stands for a request that never gets an answer.
  const answers = ['{"state":1}', 'no json', '{}', undefined, undefined, '{"state":2}'];
  platform.fetch = async (url) => {
    asked.push(url);
    const text = answers.shift();
    if (text === undefined) return new Promise<never>(() => {});
    return new Response(text);
  };
  http.send('matchPVPGame', '/match', { query: { name: 'a&b 骰' } });
  http.send('getcode', '/code', { noRetry: true });
  http.send('cancelPVPGame', '/cancel');
  await settled();
  expect(asked).toEqual([`/match?name=${encodeURIComponent('a&b 骰')}`, '/code', '/cancel']);
  // The unreadable reply with `noRetry` is announced as missed. The reply '{}' leads to no
  // announcement at all.
  expect(heard).toEqual([
    ['.httpmatchPVPGame', { state: 1 }],
    ['.missgetcode', undefined],
  ]);

  heard.length = 0;
  http.send('checkRoomGame', '/room');
  clock.advance(6000);
  await settled();
  // Two attempts hang and are given up within the 6 seconds; the third gets the reply.
  expect(asked.slice(3)).toEqual(['/room', '/room', '/room']);
  expect(heard).toEqual([['.httpcheckRoomGame', { state: 2 }]]);
});

test('an answer that comes after its attempt was given up counts once', async () => {
  listen(http);
  const answers: (() => void)[] = [];
  platform.fetch = () => new Promise((resolve) => answers.push(() => resolve(new Response('{"state":1}'))));
  http.send('matchPVPGame', '/match', { noRetry: true });
  http.send('joinRoomGame', '/room');
  clock.advance(6500);
  // `noRetry` keeps the match request at one attempt, so the other two belong to the room request.
  // Both of those are answered below, but announced once.
  expect(answers).toHaveLength(3);
  for (const answer of answers) answer();
  await settled();
  expect(heard.map(([type]) => type)).toEqual(['.missmatchPVPGame', '.httpmatchPVPGame', '.httpjoinRoomGame']);
});

test('HTTP requests to the game server carry the token, and their last replies are kept', async () => {
  setHooks({ ...quietHooks, server: () => ({ address: '/game', token: 'a&b' }) });
  listen(http);
  const asked: unknown[] = [];
  platform.fetch = async (url, { method, body }) => {
    asked.push([method, url, body && `${body}`]);
    return new Response(`{"asked":${asked.length}}`);
  };
  http.sendMessage('bind', { code: 5 });
  http.sendMessage('bind', { code: 5 }, { method: 'get' });
  http.sendLinkMessage('getcode', 'code=5');
  http.leadSend('serverlist', '&code=5');
  await settled();
  // The server list was requested last but is fetched second: `leadSend` goes ahead, while the
  // other messages wait their turn. A POST carries the data as JSON, a GET as separate parameters.
  expect(asked).toEqual([
    ['POST', '/game', 'eventID=bind&token=a%26b&data=%7B%22code%22%3A5%7D'],
    ['GET', '/game?token=a%26b&code=5', undefined],
    ['GET', '/game?eventID=bind&token=a%26b&code=5', undefined],
    ['GET', '/game?token=a%26b&code=5', undefined],
  ]);
  expect(heard.map(([type]) => type).sort()).toEqual(['.httpbind', '.httpbind', '.httpgetcode', '.httpserverlist']);
  // `asked` is the number of the fetch: the second 'bind' was the third, and its reply has
  // replaced that of the first.
  expect(['bind', 'serverlist'].map((name) => http.getDataByMessage(name as 'bind'))).toEqual([{ asked: 3 }, { asked: 2 }]);
});

test('the script that calls back tells which JSONP request is answered', () => {
  listen(jsonp);
  const scripts: object[] = [];
  platform.addScript = (url) => {
    scripts.push({ url });
    return scripts.at(-1)!;
  };
  jsonp.send('recharge', '/order?callback=callbackJsonp');
  jsonp.send('.static.report', '/count?callback=callbackJsonp', 'callbackJsonp', false);
  // Both requests share one callback name, so only the running script shows that 'recharge' is
  // answered.
  platform.currentScript = () => scripts[0];
  (globalThis as never as { callbackJsonp: (reply: unknown) => void }).callbackJsonp({ status: 0 });
  expect(heard).toEqual([['.jsonprecharge', { status: 0 }]]);
  // The report is still unanswered, so it put up no spinner.
  expect(busy.size).toBe(0);
});

test('the native bridge is called by name and announces messages by type', () => {
  listen(sdk);
  const calls: unknown[] = [];
  platform.bridge = () => ({ os: 'ios', call: (...call) => calls.push(call) });
  sdk.send('share', '{}');
  sdk.send('sdkSetGameLang', 0);
  // On iOS the name gets a colon when an argument goes with it; the 0 is left out, and so is the
  // colon.
  expect(calls).toEqual([['share:', '{}'], ['sdkSetGameLang']]);
  const { sdkCallback } = globalThis as never as { sdkCallback: (value: unknown) => void };
  sdkCallback('{"type":"sound_switch","status":0}');
  sdkCallback('not json');
  sdkCallback({ status: 0 });
  // Text that is not JSON and a message without a type are not announced.
  expect(heard).toEqual([['.sdksound_switch', { type: 'sound_switch', status: 0 }]]);
});
