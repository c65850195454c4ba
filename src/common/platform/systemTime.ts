import { clock, timers } from '../../engine';
import { send, sock } from '../../model/net';

const heartbeat = 30_000;
let lastServerTime = Number.NaN;
let receivedAt = Number.NaN;

/** The battle server's time, and the heartbeat that keeps the connection to the game server alive. */
export const SystemTime = {
  setTime(serverTime: number): void {
    lastServerTime = serverTime;
    receivedAt = clock.elapsed();
  },

  now: (): number => lastServerTime + clock.elapsed() - receivedAt,

  startHeart(): void {
    timers.once(heartbeat, SystemTime, SystemTime.beatHeart);
  },

  beatHeart(): void {
    if (!sock.isConnect()) return;
    send('HEART_BEAT');
    SystemTime.startHeart();
  },
};
