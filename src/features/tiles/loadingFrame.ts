/*
 * Builds the loading screen of the tile game: a logo, a background picture and a progress bar,
 * which is left to others to drive.
 */
import { LoadingBar } from '../../common';
import { Node, picture } from '../../engine';
import { app } from '../../framework';
import { AppConfig } from '../../tables';

/**
 * A function, so that the address is read from AppConfig at the time of each call.
 */
export const background = () => `${AppConfig.BG_URL}stargameloadingbg.jpg`;

export class StarGameLoadingFrame extends Node {
  readonly bar = new LoadingBar(this);

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: AppConfig.getLogo(), centerX: 0, y: 50 + app.fitdown, under: true });
    picture(this, { src: background(), centerX: 0, centerY: 0, under: true });
  }
}
