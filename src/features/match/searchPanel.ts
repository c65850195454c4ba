import { avatarIcon, Hourglass, MusicPlayer } from '../../common';
import { type Asset, button, clock, ease, label, movie, Node, picture, timers, tween } from '../../engine';
import { app } from '../../framework';
import { type DiceEntity, runState, userInfo } from '../../model';
import { AppConfig, isInTutorial, Locale, t } from '../../tables';

const rankedTips = 'match_pvp_tip_';
const tipTime = 4000;
const lockedTime = 3000;
const longestLoading = 10;

const sky = () => `${AppConfig.BG_URL}nbg.jpg`;
const island = () => `${AppConfig.BG_URL}search_island.png`;
const lens = () => `${AppConfig.RES_URL}effect/search_pvp.atlas`;

export const searchPictures = (): Asset[] => [
  { url: sky(), kind: 'picture' },
  { url: island(), kind: 'picture' },
  { url: lens(), kind: 'atlas' },
];

export interface SearchOptions {
  /** The prefix of the text keys of the tips. */
  tips?: string;
  /** The text key of the caption during the search. */
  caption?: string;
  /** The number of places for players to show. They fill when the battle is found. */
  players?: number;
}

/** Fills the screen during the search for a battle. Emits '.complete' when one was found but does not begin. */
export class SearchPanel extends Node {
  private readonly startTime = clock.now();
  private readonly tips: string[];
  private readonly others: Node[];
  private readonly captionTxt;
  private readonly btnCancel;
  private readonly countdown;
  private readonly tipTxt;
  /** Whether the ranked tips are shown, the only ones that start at the left when they take several lines. */
  private readonly isRanked: boolean;

  constructor(
    { tips = rankedTips, caption = '正在寻找对手', players = 0 }: SearchOptions,
    lineUp: DiceEntity[],
    cancel: () => void,
  ) {
    super(app.uiLayer, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    this.isRanked = tips === rankedTips;
    this.tips = Locale.getSerialString(tips);
    picture(this, { src: sky(), width: this.width, height: Math.max(this.height, 1560), centerY: 0 });
    const scene = new Node(this, { width: this.width, height: 900, centerY: -150 });
    movie(scene, { atlas: lens(), interval: 200, centerX: 0, y: 10 });
    if (!players) this.showIsland(scene, lineUp);
    this.others = this.showPlaces(scene, players);
    const ribbon = picture(scene, { src: 'library/title_bg.png', centerX: 0, y: 750 });
    const middle = { x: 60, width: 300, height: 60, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    this.captionTxt = label(ribbon, { look: 'yellow', text: t(caption), ...middle });
    this.countdown = new Hourglass(scene, { centerX: 0, y: 826, visible: false });
    this.countdown.on('.complete', () => this.emit('.complete'));
    const box = picture(this, { src: 'scene/tip_bg.png', width: 644, height: 177, centerX: 0, bottom: 110 });
    picture(box, { src: 'scene/tip_word.png', left: -8, top: -24 });
    this.tipTxt = label(box, { look: 'value', width: 580, height: 130, centerX: 0, centerY: 4, valign: 'middle', wrap: true });
    this.btnCancel = button(this, { name: 'btnCancel', skin: 'library/btnclose.png', right: 24, top: 24 + app.fitdown });
    this.btnCancel.on('tap', () => {
      if (isInTutorial() || clock.now() - this.startTime < lockedTime) return;
      cancel();
      MusicPlayer.playSound('btnclick');
    });
    this.on('leave', () => !runState.fight_state && MusicPlayer.restoreMusic());
    MusicPlayer.lowerMusic();
    timers.loop(tipTime, this, this.changeWords);
    this.changeWords();
  }

  /** The battle is found: it can no longer be cancelled, and begins soon. */
  disableBtn(): void {
    this.btnCancel.disabled = true;
    this.captionTxt.text = t('即将开战');
    for (const place of this.others) place.visible = true;
    this.countdown.visible = true;
    this.countdown.start(longestLoading);
  }

  private changeWords(): void {
    const { tipTxt, tips } = this;
    tipTxt.text = tips[Math.floor(Math.random() * tips.length)] ?? '';
    tipTxt.align = this.isRanked && tipTxt.lineCount > 1 ? 'left' : 'center';
  }

  /** Shows the player's dice, which hop one after the other. */
  private showIsland(scene: Node, lineUp: DiceEntity[]): void {
    const ground = picture(scene, { src: island(), width: 640, height: 380, centerX: 0, y: 330 });
    tween(ground).to({ y: 342 }, 1800, ease.sineInOut).to({ y: 330 }, 1800, ease.sineInOut).repeat();
    lineUp.forEach(({ dice, awakennum }, i) => {
      const src = awakennum > 0 ? dice?.awakenIcon : dice?.article?.iconUrl;
      const y = 140 - 5 * (i - 2) ** 2;
      const die = picture(ground, { src, x: 62 + 98 * i, y, width: 124, height: 124, fit: 'grow' });
      const hop = tween(die)
        .wait(i * 140)
        .to({ y: y - 36 }, 220, ease.quadOut)
        .to({ y }, 220, ease.quadIn);
      hop.wait(1200 - i * 140).repeat();
    });
  }

  /** Shows the places in two columns. Returns the pictures of the other players, which appear when the battle is found. */
  private showPlaces(scene: Node, players: number): Node[] {
    if (!players) return [];
    const ground = picture(scene, { src: 'hall/player_grid.png', centerX: 0, y: 305 });
    const places = Array.from({ length: players }, (_, i) => {
      const place = { x: 40 + 190 * (i % 2), y: 38 + 190 * Math.floor(i / 2), width: 150, height: 150 };
      const free = picture(ground, { src: 'library/jiemian8.png', slice: '10,10,10,10', ...place });
      label(free, { look: 'title', size: 70, text: '?', alpha: 0.5, centerX: 0, centerY: 0 });
      return picture(ground, { src: i ? 'hall/player_icon.png' : avatarIcon(userInfo.photo), visible: i === 0, ...place });
    });
    return places.slice(1);
  }
}
