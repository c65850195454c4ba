import { type Label, label, type Movie, markup, movie, Node, type Picture, picture } from '../../../engine';
import { app } from '../../../framework';
import { AppConfig, ColorEnum, DataBase, t } from '../../../tables';
import type { PVPFightData } from '../model/fightData';
import type { SideNumber } from '../seam';

const looks = [
  { bar: 'blue', animation: 'win', crown: 'self', stroke: '#1778af', value: '#bae8ff' },
  { bar: 'red', animation: 'lose', crown: 'oppo', stroke: '#b7425d', value: ColorEnum.COLOR_WHITE },
];
const crownPlaces = [
  [108, -143],
  [281, -151],
  [454, -143],
];

/** The banner of one player with the crowns that he took. */
export class ResultLabel extends Node {
  readonly icon: Picture;
  private readonly winAni: Movie;
  private readonly winImg: Picture;
  private readonly crownArr: Picture[];
  private readonly nameTxt: Label;
  private readonly levelbg: Picture;

  constructor(
    parent: Node,
    private readonly type: SideNumber,
  ) {
    super(parent, { width: app.StageWidth, height: 200 });
    const { bar, animation, stroke } = looks[type];
    const atlas = `${AppConfig.RES_URL}effect/${animation}_label_effect.atlas`;
    this.winAni = movie(this, { atlas, interval: 200, y: -250, playing: false, visible: false });
    const bg = picture(this, { src: `shop/${bar}_title.png`, centerX: 0 });
    this.winImg = picture(this, { src: 'pvpresult/win_icon.png', x: 3, y: -220, visible: false });
    this.crownArr = crownPlaces.map(([x, y]) => picture(this, { src: 'pvpresult/crown_empty.png', x, y }));
    this.icon = picture(bg, { src: 'hall/friend_icon.png', centerX: 240, centerY: -23, visible: false });
    this.nameTxt = label(bg, { look: 'heading', size: 30, stroke, bold: true, left: 0, right: 0, y: 50, align: 'center' });
    this.levelbg = picture(bg, { x: 138, width: 100, height: 100, fit: 'inside' });
  }

  setInfo(crowns: number, playername: string, rank: number, fight?: PVPFightData): void {
    const isFriend = fight?.isfriends === 1;
    this.icon.visible = this.type === 1 && !!fight && !isFriend;
    this.nameTxt.text = playername;
    this.nameTxt.color = this.type === 1 && isFriend ? ColorEnum.COLOR_YELLOW_TEXT : ColorEnum.COLOR_WHITE;
    this.levelbg.src = DataBase.getElementById('rank', rank)?.iconUrl ?? '';
    for (const [i, crown] of this.crownArr.entries())
      crown.src = `pvpresult/crown_${i < crowns ? looks[this.type].crown : 'empty'}.png`;
    const hasWon = crowns >= crownPlaces.length;
    this.winImg.visible = this.winAni.visible = hasWon;
    if (hasWon) this.winAni.play();
    else this.winAni.stop();
  }

  /** Battles in a room are not about crowns. */
  setRoom(): void {
    for (const crown of this.crownArr) crown.visible = false;
    this.winImg.y = -100;
  }
}

/** What a player has won so far. */
export class ResultVictory extends Node {
  private readonly texts: ReturnType<typeof markup>[];

  constructor(
    parent: Node,
    private readonly type: SideNumber,
  ) {
    super(parent, { width: app.StageWidth });
    const bg = picture(this, { src: `pvpresult/${looks[type].bar}_bg.png` });
    this.texts = [108, 307, 467].map((x) => markup(bg, { look: 'amount', x, centerY: 5 }));
  }

  /** The rate in hundredths of a percent. */
  setInfo(battles: number, rate: number, wins: number): void {
    const values = [`${battles}`, `${rate / 100}%`, `${wins}`];
    const names = [t('对战总场次'), t('总胜率'), t('总胜场')];
    for (const [i, text] of this.texts.entries())
      text.text = `${names[i]} <span color='${looks[this.type].value}'>${values[i]}</span>`;
    const [, middle, last] = this.texts;
    last.x = Math.max(467, middle.x + middle.textWidth + 10);
  }
}
