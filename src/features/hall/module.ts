/*
 * Joins the hall's frame to its controllers, handing each part of the frame to the worker that
 * drives it. Starting shows the frame and then runs the main worker's startup.
 */
import { app, Module } from '../../framework';
import { jsonp, queue } from '../../framework/data';
import { sock } from '../../model';
import { HallFrame } from './hallFrame';
import { HallGraphWorker } from './hallWorker';
import { DicePackGraphWorker, FightEndGraphWorker } from './sideWorkers';
import { HallTitleGraphWorker } from './titleWorker';
import { HallToolGraphWorker } from './toolWorker';

/** What surrounds the pages of the hall, and what happens in all of them. */
export default class HallModule extends Module {
  /**
   * Must come before graphWorkers, whose initializer uses its parts.
   */
  private readonly hall = new HallFrame();
  private readonly hallGW = new HallGraphWorker();
  override readonly dataWorkers = [sock, queue, jsonp];
  override readonly graphWorkers = [
    this.hallGW,
    new HallTitleGraphWorker(this.hall.hallTitle),
    new DicePackGraphWorker(this.hall.hallLeft),
    new FightEndGraphWorker(this.hall.hallRight),
    new HallToolGraphWorker(this.hall.halltool),
  ];

  override start(): void {
    app.hallLayer.add(this.hall);
    this.hallGW.startup();
  }

  /**
   * Only takes the frame off its layer; the same instance is added again by the next start.
   */
  override dispose(): void {
    this.hall.remove();
  }
}
