/*
 * Draws a player's part of the result screen: a ribbon with name, rank and crowns, and a strip
 * with the totals of past battles. Both classes take the side in the constructor and use it as an
 * index into one table of colours and pictures. The constructors lay out the fixed parts, and
 * setInfo then fills in the values and, on the ribbon, starts the animations of crowns and winner.
 */
import {
  ease,
  type Label,
  label,
  type Markup,
  type Movie,
  markup,
  movie,
  Node,
  type Picture,
  picture,
  tween,
} from '../../../engine';
import { app } from '../../../framework';
import { Owner } from '../../../protocol';
import { AppConfig, ColorEnum, DataBase, t } from '../../../tables';
import type { PVPFightData } from '../model/fightData';
import type { SideNumber } from '../viewInterfaces';

/**
 * Indexed by the side's number, so the order of the entries must match the numbers in Owner.
 */
const looks = [
  { bar: 'blue', animation: 'win', crown: 'self', stroke: ColorEnum.COLOR_BLUE_STROKE, value: ColorEnum.COLOR_BLUE_TEXT },
  { bar: 'red', animation: 'lose', crown: 'oppo', stroke: ColorEnum.COLOR_RED_STROKE, value: ColorEnum.COLOR_WHITE },
];
const crownCount = 3;
const barWidth = 640;
const barHeight = 66;

/**
 * Shrinks the crown to nothing at once, waits, then lets it grow slightly past its size and
 * settle. It ends at 1.15, the scale of the crowns that do not pop.
 */
function pop(crown: Picture, delay: number): void {
  tween(crown).to({ scale: 0 }, 0).wait(delay).to({ scale: 1.15 }, 300, ease.backOut);
}

/** A player's banner, with a crown for each life taken from the other side. */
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
    super(parent, { width: app.StageWidth, height: barHeight });
    const { bar, animation, stroke } = looks[type];
    const atlas = `${AppConfig.RES_URL}effect/${animation}_label_effect.atlas`;
    // Stays stopped and hidden until setInfo finds that this side has won.
    this.winAni = movie(this, { atlas, interval: 200, centerX: 0, y: -270, playing: false, visible: false });
    this.winImg = picture(this, { src: 'pvpresult/win_icon.png', centerX: 0, y: -165, visible: false });
    // The crowns stand 110 apart around the middle: i - 1 gives offsets of -110, 0 and 110. With
    // the pivot given, x and y mark a point inside the picture, around which it also scales.
    this.crownArr = Array.from({ length: crownCount }, (_, i) =>
      picture(this, { src: 'pvpresult/crown_empty.png', x: this.width / 2 + 110 * (i - 1), pivotX: 43, pivotY: 40, scale: 1.15 }),
    );
    const ribbon = picture(this, { src: `shop/${bar}_title.png`, centerX: 0, width: barWidth, height: barHeight });
    this.levelbg = picture(ribbon, { x: 40, y: -17, width: 90, height: 90, fit: 'inside' });
    this.nameTxt = label(ribbon, { look: 'heading', size: 30, stroke, align: 'center', valign: 'middle', overflow: 'shrink' });
    this.nameTxt.set({ width: 360, height: 54, centerX: 0 });
    this.icon = picture(ribbon, { src: 'hall/friend_icon.png', centerX: 240, centerY: -8, visible: false });
  }

  /**
   * The fight is passed for the opponent only; without it the friend icon stays hidden and the
   * name white.
   */
  setInfo(taken: number, playername: string, rank: number, fight?: PVPFightData): void {
    const isFriend = fight?.isfriends === 1;
    // The side wins by filling the whole row of crowns.
    const hasWon = taken >= crownCount;
    // Offered for an opponent who is not a friend yet; a friend's name is yellow instead.
    this.icon.visible = this.type === Owner.oppo && !!fight && !isFriend;
    this.nameTxt.text = playername;
    this.nameTxt.color = this.type === Owner.oppo && isFriend ? ColorEnum.COLOR_YELLOW_TEXT : ColorEnum.COLOR_WHITE;
    this.levelbg.src = DataBase.getElementById('rank', rank)?.iconUrl ?? '';
    for (const [i, crown] of this.crownArr.entries()) {
      // Crowns fill from the left: with two taken, 0 and 1 get this side's colour and 2 stays
      // empty.
      crown.src = `pvpresult/crown_${i < taken ? looks[this.type].crown : 'empty'}.png`;
      // The winner's crowns stand on the ribbon.
      crown.y = (hasWon ? -122 : -50) - (i === 1 ? 12 : 0);
      // The crowns pop one after another, at 150, 330 and 510 ms, so the third is done after 810
      // ms.
      if (i < taken) pop(crown, 150 + 180 * i);
    }
    this.winImg.visible = this.winAni.visible = hasWon;
    if (hasWon) this.winAni.play();
    else this.winAni.stop();
  }

  /** Hides the crowns, which battles in a room do not have. */
  setRoom(): void {
    // setInfo leaves the visibility of crowns alone, so the two may be called in either order.
    for (const crown of this.crownArr) crown.visible = false;
  }
}

/** What a player has won so far. */
export class ResultVictory extends Node {
  private readonly texts: Markup[];

  constructor(
    parent: Node,
    private readonly type: SideNumber,
  ) {
    super(parent, { width: app.StageWidth });
    const ground = picture(this, { src: `pvpresult/${looks[type].bar}_bg.png`, centerX: 0, width: 600, height: 70 });
    // Each text is 185 wide and the centres are 185 apart, so the three touch without overlapping
    // and fill 555 of the 600.
    this.texts = [-185, 0, 185].map((centerX) =>
      markup(ground, {
        look: 'amount',
        centerX,
        y: 10,
        width: 185,
        height: 46,
        align: 'center',
        valign: 'middle',
        overflow: 'shrink',
      }),
    );
  }

  /** The rate in hundredths of a percent. */
  setInfo(battles: number, rate: number, wins: number): void {
    // A rate of 5432 reads 54.32%. Values and names are paired by index, so both arrays must keep
    // the same order.
    const values = [`${battles}`, `${rate / 100}%`, `${wins}`];
    const names = [t('对战总场次'), t('总胜率'), t('总胜场')];
    for (const [i, text] of this.texts.entries())
      text.text = `${names[i]} <span color='${looks[this.type].value}'>${values[i]}</span>`;
  }
}
