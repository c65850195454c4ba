// Logical time: 60 frames a second whatever the screen does. Timers belong to an owner and a method.

// biome-ignore lint/suspicious/noExplicitAny: methods of every shape are called with the arguments given
type Method = (...args: any[]) => void;
type Owner = object | null | undefined;

interface Timer {
  owner: Owner;
  method: Method;
  args: unknown[];
  /** Logical time of the next call; for frame timers the number of the next frame. */
  due: number;
  /** Milliseconds, or frames, from call to call; 0 runs once. */
  interval: number;
  cleared: boolean;
}

type Jobs = Map<Owner, Map<Method, Timer>>;

const framesPerSecond = 60;
/** More than this many milliseconds behind real time, the page was asleep: time jumps instead of running every missed frame. */
const longestCatchUp = 500;
const rounding = 1e-6;

let now = 0;
let realTime = 0;
let frame = 0;
let frameOrigin = 0;
let dateAtStart: number | undefined;
/** Without a screen, time passes only when the caller advances it. */
let isManual = typeof requestAnimationFrame !== 'function';

/** By due time. */
let queue: Timer[] = [];
let frameTimers: Timer[] = [];
let armed: Jobs = new Map();
let postponed: Jobs = new Map();
const drawListeners = new Set<() => void>();

function find(jobs: Jobs, owner: Owner, method: Method): Timer | undefined {
  return jobs.get(owner)?.get(method);
}

function keep(jobs: Jobs, timer: Timer): Timer {
  const methods = jobs.get(timer.owner);
  if (methods) methods.set(timer.method, timer);
  else jobs.set(timer.owner, new Map([[timer.method, timer]]));
  return timer;
}

function forget(jobs: Jobs, timer: Timer): void {
  timer.cleared = true;
  for (let place = placeAfter(timer.due) - 1; place >= 0 && queue[place].due === timer.due; place--) {
    if (queue[place] === timer) queue.splice(place, 1);
  }
  const methods = jobs.get(timer.owner);
  if (methods?.get(timer.method) !== timer) return;
  methods.delete(timer.method);
  if (!methods.size) jobs.delete(timer.owner);
}

function clearIn(jobs: Jobs, owner: Owner, method?: Method): void {
  const methods = jobs.get(owner);
  if (!methods) return;
  for (const timer of methods.values()) if (!method || timer.method === method) forget(jobs, timer);
}

function arm(due: number, interval: number, owner: Owner, method: Method, args: unknown[]): Timer {
  const before = find(armed, owner, method);
  if (before) forget(armed, before);
  return keep(armed, { owner, method, args, due, interval, cleared: false });
}

/** The place in the queue behind all timers that are due by then. */
function placeAfter(due: number): number {
  let low = 0;
  let high = queue.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (queue[middle].due <= due) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** Timers of equal time run in the order they were set. */
function enqueue(timer: Timer): void {
  queue.splice(placeAfter(timer.due), 0, timer);
}

function call({ owner, method, args }: Timer): void {
  try {
    method.apply(owner, args);
  } catch (error) {
    // One broken screen must not stop the others; a test wants to see the fault where it happens.
    if (isManual || typeof reportError !== 'function') throw error;
    reportError(error);
  }
}

const isGone = (timer: Timer) => timer.cleared || (timer.owner as { destroyed?: boolean } | null | undefined)?.destroyed === true;

/** A repeating timer rests while its owner is a node off the stage, so that closed windows cost nothing. */
const isResting = ({ interval, owner }: Timer) =>
  interval > 0 && (owner as { onStage?: boolean } | null | undefined)?.onStage === false;

/** Runs the timers that are due by then. With `asleep` time has already jumped there, and missed rounds count as one. */
function runQueue(until: number, asleep = false): void {
  while (queue.length && queue[0].due <= until + rounding) {
    const timer = queue.shift()!;
    if (isGone(timer)) {
      forget(armed, timer);
      continue;
    }
    if (!asleep) now = Math.max(now, timer.due);
    if (timer.interval) {
      timer.due = (asleep ? until : timer.due) + timer.interval;
      enqueue(timer);
    } else {
      forget(armed, timer);
    }
    if (!isResting(timer)) call(timer);
  }
}

function runFrame(): void {
  frame++;
  let left = false;
  for (const timer of [...frameTimers]) {
    if (isGone(timer)) {
      forget(armed, timer);
      left = true;
    } else if (frame >= timer.due) {
      timer.due = frame + timer.interval;
      if (!isResting(timer)) call(timer);
    }
  }
  if (left) frameTimers = frameTimers.filter((timer) => !timer.cleared);
  // Calls postponed meanwhile still belong to this frame; the limit stops a method that postpones itself for ever.
  for (let round = 0; round < 8 && postponed.size; round++) {
    const jobs = [...postponed.values()].flatMap((methods) => [...methods.values()]);
    postponed = new Map();
    for (const job of jobs) if (!isGone(job)) call(job);
  }
}

const nextFrameTime = () => frameOrigin + ((frame + 1) * 1000) / framesPerSecond;

function jump(until: number): void {
  now = until;
  // Timers set from here on count from the new time.
  runQueue(until, true);
  frameOrigin = until - ((frame + 1) * 1000) / framesPerSecond;
  runFrame();
}

function run(milliseconds: number): void {
  const until = now + milliseconds;
  for (let next = nextFrameTime(); next <= until + rounding; next = nextFrameTime()) {
    runQueue(next);
    now = next;
    runFrame();
  }
  runQueue(until);
  now = until;
  realTime = now;
}

function follow(milliseconds: number): void {
  const target = realTime + milliseconds;
  const behind = target - now;
  if (behind > longestCatchUp) {
    jump(target);
  } else {
    // To the nearest frame: a display that jitters around 60 Hz still gets one step per render.
    const steps = Math.round((behind * framesPerSecond) / 1000);
    if (steps > 0) run(nextFrameTime() - now + ((steps - 1) * 1000) / framesPerSecond);
  }
  realTime = target;
}

export const clock = {
  /** Logical milliseconds since the start. */
  now: (): number => now,

  /** Frames run since the start. */
  frames: (): number => frame,

  /** Milliseconds since 1970: the date and time as servers and players know them. */
  date: (): number => (dateAtStart === undefined ? Date.now() : dateAtStart + now),

  /** Milliseconds of real time since the start, also between two frames; unaffected when a phone corrects its date. */
  elapsed: (): number => (dateAtStart === undefined ? performance.now() : now),

  /**
   * Lets time pass: in tests exactly this much, with every frame and timer in order; on a screen in whole frames, and after
   * a sleep in one jump.
   */
  advance(milliseconds: number): void {
    const before = now;
    if (isManual) run(milliseconds);
    else follow(milliseconds);
    if (now !== before) for (const listener of drawListeners) listener();
  },

  /** Runs once per render, however many logical frames that covers: for visuals only. Returns a function that stops it. */
  beforeDraw(listener: () => void): () => void {
    drawListeners.add(listener);
    return () => drawListeners.delete(listener);
  },

  /** For tests: time passes exactly as told, and the date with it. */
  takeOver(date = Date.now()): void {
    isManual = true;
    dateAtStart = date - now;
  },

  /** Undoes `takeOver`: time follows the display again. */
  release(): void {
    isManual = false;
    dateAtStart = undefined;
  },

  /** Resets the clock to the start and drops all timers. */
  reset(): void {
    if (dateAtStart !== undefined) dateAtStart += now;
    now = realTime = frame = frameOrigin = 0;
    queue = [];
    frameTimers = [];
    armed = new Map();
    postponed = new Map();
  },
};

export const timers = {
  once(delay: number, owner: Owner, method: Method, ...args: unknown[]): void {
    enqueue(arm(now + Math.max(0, delay), 0, owner, method, args));
  },

  /** Rounds missed while the page slept run as one, so a countdown must read the clock instead of counting its calls. */
  loop(interval: number, owner: Owner, method: Method, ...args: unknown[]): void {
    const every = Math.max(1, interval);
    enqueue(arm(now + every, every, owner, method, args));
  },

  /** Every logical frame. */
  everyFrame(owner: Owner, method: Method, ...args: unknown[]): void {
    timers.loopFrames(1, owner, method, ...args);
  },

  loopFrames(frames: number, owner: Owner, method: Method, ...args: unknown[]): void {
    const every = Math.max(1, Math.round(frames));
    frameTimers.push(arm(frame + every, every, owner, method, args));
  },

  /** Once at the end of this frame, however often it is asked for; the newest arguments count. */
  atFrameEnd(owner: Owner, method: Method, ...args: unknown[]): void {
    const waiting = find(postponed, owner, method);
    if (waiting) waiting.args = args;
    else keep(postponed, { owner, method, args, due: 0, interval: 0, cleared: false });
  },

  clear(owner: Owner, method?: Method): void {
    clearIn(armed, owner, method);
    clearIn(postponed, owner, method);
  },

  /** For tests: whose timers are still at work. */
  owners: (): Owner[] =>
    [...armed]
      .filter(([, own]) => [...own.values()].some((timer) => !isGone(timer) && !isResting(timer)))
      .map(([owner]) => owner),

  has: (owner: Owner, method: Method): boolean => !!find(armed, owner, method) || !!find(postponed, owner, method),
};

/** Calls a method once a condition holds, which is checked now and every half second. An owner waits for one at a time. */
export function when(holds: () => boolean, owner: Owner, method: Method): void {
  if (holds()) method.call(owner);
  else timers.once(500, owner, when, holds, owner, method);
}

/** After this many milliseconds a request is given up: it may hang for minutes. */
export const requestTimeout = 10_000;

/** The result of `promise`, or undefined if that takes longer than this; the work behind it goes on. */
export function withTimeout<Result>(milliseconds: number, promise: Promise<Result>): Promise<Result | undefined> {
  const wait = {};
  const end = new Promise<undefined>((done) => timers.once(milliseconds, wait, done));
  return Promise.race([promise, end]).finally(() => timers.clear(wait));
}
