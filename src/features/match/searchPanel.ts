import { MusicPlayer } from '../../common';
import { type Asset, button, clock, label, movie, Node, picture, timers } from '../../engine';
import { app } from '../../framework';
import { AppConfig, ConstCollection, Locale } from '../../tables';
import { Countdown } from './countdown';

export const rankedTips = 'match_pvp_tip_';
const tipTime = 4000;
const lockedTime = 3000;
const longestLoading = 10;

const sky = () => `${AppConfig.BG_URL}nbg.jpg`;
const lens = () => `${AppConfig.RES_URL}effect/search_pvp.atlas`;

export const searchPictures = (): Asset[] => [
  { url: sky(), kind: 'picture' },
  { url: lens(), kind: 'atlas' },
];

export interface SearchOptions {
  /** How the keys of its tips begin. */
  tips?: string;
  /** Shows so many places for players, taken once the battle is found. */
  players?: number;
}

/** Fills the screen while a battle is searched. Emits '.complete' when one was found but does not begin. */
export class SearchPanel extends Node {
  private readonly startTime = clock.now();
  private readonly tips: string[];
  private readonly others: Node[];
  private readonly btnCancel;
  private readonly countdown;
  private readonly tipTxt;
  /** Short ranked tips stand in the middle, long ones read from the left. */
  private readonly isRanked: boolean;

  constructor({ tips = rankedTips, players = 0 }: SearchOptions, cancel: () => void) {
    super(app.uiLayer, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    this.isRanked = tips === rankedTips;
    this.tips = Locale.getSerialString(tips);
    picture(this, { src: sky(), centerX: 0, centerY: 0 });
    const animation = movie(this, { atlas: lens(), interval: 200, centerX: 0 });
    animation.centerY = players ? 170 - this.height / 2 : -100;
    this.countdown = new Countdown(this, { centerX: 0, visible: false });
    this.countdown.y = players ? 340 : this.height / 2 + 80;
    this.countdown.on('.complete', () => this.emit('.complete'));
    this.others = this.showPlaces(players);
    const box = picture(this, { src: 'scene/tip_bg.png', width: 644, height: 177, centerX: 0, bottom: 110 });
    picture(box, { src: 'scene/tip_word.png', left: -8, top: -24 });
    this.tipTxt = label(box, { look: 'value', width: 580, height: 130, centerX: 0, centerY: 4, valign: 'middle', wrap: true });
    this.btnCancel = button(this, { name: 'btnCancel', skin: 'library/btnclose.png', right: 24, top: 24 + app.fitdown });
    this.btnCancel.on('tap', () => {
      if (clock.now() - this.startTime < lockedTime) return;
      cancel();
      MusicPlayer.playSound('btnclick');
    });
    this.on('leave', () => !ConstCollection.fight_state && MusicPlayer.resumeMusic());
    MusicPlayer.stopAllMusic();
    timers.loop(tipTime, this, this.changeWords);
    this.changeWords();
  }

  /** The battle is found: there is no way back, and not long to wait. */
  disableBtn(): void {
    this.btnCancel.disabled = true;
    for (const place of this.others) place.visible = true;
    this.countdown.visible = true;
    this.countdown.start(longestLoading);
  }

  private changeWords(): void {
    const { tipTxt, tips } = this;
    tipTxt.text = tips[Math.floor(Math.random() * tips.length)] ?? '';
    tipTxt.align = this.isRanked && tipTxt.lines > 1 ? 'left' : 'center';
  }

  /** In two rows; all but the player's own are still free. */
  private showPlaces(players: number): Node[] {
    if (!players) return [];
    const ground = picture(this, { src: 'hall/player_grid.png', centerX: 0, y: 440 });
    const places = Array.from({ length: players }, (_, i) => {
      const place = { x: 40 + 190 * (i % 2), y: 38 + 190 * Math.floor(i / 2) };
      picture(ground, { src: 'library/grid_bg_1.png', slice: '20,20,20,20', width: 150, height: 146, ...place });
      return picture(ground, { src: 'hall/player_icon.png', visible: i === 0, ...place });
    });
    return places.slice(1);
  }
}
