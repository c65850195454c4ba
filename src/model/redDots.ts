import type { GraphWorker } from '../framework';
import { RED_DOTS, type RedDot } from '../protocol';
import { AppConfig } from '../tables';
import { onReply } from './net';
import { runState } from './runState';

/** Dots that light up only if a switch of the runtime configuration is on when they are pushed. */
const SWITCHES: Record<number, () => boolean> = {
  [RED_DOTS.Report_News_Tip]: () => AppConfig.OpenReport,
  [RED_DOTS.Advertisement_Tip]: () => false,
  [RED_DOTS.Desk_Top_TIP]: () => AppConfig.DeskTop,
  [RED_DOTS.PRIVILEGE_TIP]: () => AppConfig.PrivilegeGift,
  [RED_DOTS.DOWNLOAD_TIP]: () => AppConfig.weixin_down,
};

const lit = new Set<number>();

/** The red dots as the server last pushed them. Screens redraw theirs on NEW_TIP. */
export const redDots = {
  /** State 1 lights the dot; ignored before the account is known and during the tutorial. */
  setTipStatus(id: number, state: number): void {
    if (!runState.getTipOpen()) return;
    if (state === 1 && (SWITCHES[id]?.() ?? true)) lit.add(id);
    else lit.delete(id);
  },

  /** Whether any of the dots is lit, by name or number. */
  has: (...dots: (RedDot | number)[]): boolean => dots.some((dot) => lit.has(typeof dot === 'number' ? dot : RED_DOTS[dot])),
};

/** Calls `handler` each time the server lights the dot, even if it is lit already: something more has come. */
export function onLit(worker: GraphWorker, dot: RedDot, handler: () => void): void {
  onReply(worker, 'NEW_TIP', ({ reds }) => reds.some(({ id, type }) => id === RED_DOTS[dot] && type === 1) && handler());
}
