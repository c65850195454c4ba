import { ease, type Label, label, Node, type Point, skeleton, tween } from '../../../engine';
import { mostPips } from '../../../protocol';
import type { FightDiceVo } from '../model/fightDice';
import { Battery } from './battery';
import type { DieKind } from './dieKinds';

const openingRate = 2;
const openingTime = 300;

/** The places of the pips in the order in which they fire, on a grid of three by three. */
const pipPlaces = [[], [4], [2, 6], [2, 6, 4], [2, 6, 0, 8], [2, 6, 0, 8, 4], [2, 6, 0, 8, 3, 5], [4]];

/** The face of a die: a figure that plays clips, with the pips on it. */
export class Dice extends Node {
  readonly batteryArr: Battery[] = [];
  private readonly figure = skeleton(this, { x: 38, y: 40 });
  private readonly batterySp = new Node(this, { x: 38, y: 78, pivotX: 38, pivotY: 78 });
  private comboTxt: Label | undefined;
  private vo: FightDiceVo | undefined;
  private kind: DieKind = {};
  private isOpen = false;
  private hasPips = true;
  private state = 0;
  /** The clip that repeats now. */
  private idleClip = '';
  /** The playback rate; that of the opening animation stays until the die is redrawn. */
  private rate = 1;

  constructor(
    parent: Node,
    private readonly corner: Point,
  ) {
    super(parent, { width: 76, height: 80 });
    this.figure.on('ready', this.draw, this);
    this.figure.on('end', () => {
      this.isOpen = false;
      this.activeState = this.vo?.state ?? 0;
    });
  }

  setInfo(vo: FightDiceVo, kind: DieKind): void {
    this.vo = vo;
    this.kind = kind;
    const file = vo.dice?.diceBoneSk ?? '';
    this.visible = !!file;
    // A running opening animation is not cut short: its end applies the current state.
    if (this.isOpen && !vo.open && file === this.figure.file) return;
    this.isOpen = false;
    if (this.rate !== 1) this.idleClip = '';
    this.rate = 1;
    if (file === this.figure.file) this.draw();
    else {
      this.idleClip = '';
      this.figure.file = file;
    }
  }

  /** Shows or hides the pips. Only tests call it at present. */
  setBatteryShow(isShown: boolean): void {
    this.hasPips = isShown;
    if (this.vo && this.figure.ready) this.setPips(this.vo);
  }

  get activeState(): number {
    return this.state;
  }
  set activeState(state: number) {
    const { vo } = this;
    if (this.isOpen || !vo?.diceid || !this.figure.ready) return;
    if (vo.open) {
      this.showOpenAni(vo);
      return;
    }
    this.state = this.shownState(state);
    const { clip = `dice_${this.look}_${vo.level}`, rate } = this.kind.idle?.(vo, this.state) ?? {};
    this.playIdle(clip, rate);
    this.setPips(vo);
  }

  /** Plays a clip once, then goes on as before. */
  playClip(clip: string | undefined): void {
    if (!clip || !this.figure.ready) return;
    this.idleClip = '';
    this.figure.play(this.clipOrPlain(clip), false);
  }

  /** The number of a counting kind lies over the figure and under the pips. */
  showCount(count: number, size: number, color: string, stroke = ''): void {
    if (!this.comboTxt) {
      this.comboTxt = label(this, { bold: true, centerX: 0, centerY: 0 });
      this.add(this.batterySp);
    }
    Object.assign(this.comboTxt, { text: count, size, color, stroke: stroke || color, strokeWidth: stroke ? 4 : 0 });
  }

  recycle(): void {
    this.comboTxt?.destroy();
    this.comboTxt = undefined;
    this.vo = undefined;
    this.isOpen = false;
    this.hasPips = true;
    this.idleClip = '';
    this.figure.file = '';
    this.figure.pause();
    this.trimPips(0);
  }

  private draw(): void {
    const { vo } = this;
    if (!vo?.diceid || !this.figure.ready) return;
    if (vo.open) this.showOpenAni(vo);
    else this.activeState = vo.state;
  }

  private playIdle(clip: string, rate = this.rate): void {
    if (clip === this.idleClip && rate === this.rate) return;
    this.idleClip = clip;
    this.rate = rate;
    this.figure.play(this.clipOrPlain(clip), true, rate);
  }

  /** Falls back to the plain clip for kinds without awakened ones. */
  private clipOrPlain(clip: string): string {
    return this.figure.has(clip) ? clip : clip.replace('awake_', '');
  }

  private showOpenAni(vo: FightDiceVo): void {
    vo.open = false;
    this.isOpen = true;
    this.idleClip = '';
    this.state = this.shownState(vo.state);
    const look = this.look.replace(/_?normal/, '');
    this.rate = openingRate;
    this.figure.play(this.clipOrPlain(`syn_${look ? `${look}_` : ''}${vo.level}`), false, openingRate);
    this.setPips(vo);
    tween(this.batterySp).to({ scale: 0.3 }, 0).to({ scale: 1 }, openingTime, ease.backOut);
  }

  /** A state that the kind has no look for is shown as the normal one. */
  private shownState(state: number): number {
    const { dice, awakennum = 0 } = this.vo ?? {};
    return state <= ((awakennum > 0 ? dice?.number1 : dice?.number) || 0) ? state : 0;
  }

  /** "normal", "active_1", "awake_normal" …: the middle of the names of clips. */
  private get look(): string {
    return `${this.vo!.awakennum > 0 ? 'awake_' : ''}${this.state ? `active_${this.state}` : 'normal'}`;
  }

  private setPips({ level }: FightDiceVo): void {
    const places = (this.hasPips && pipPlaces[level]) || [];
    this.trimPips(places.length);
    const action = this.clipOrPlain(`battery_${this.look}_${level === mostPips ? 2 : 1}`);
    places.forEach((place, i) => {
      this.batteryArr[i] ??= new Battery(this.batterySp, this.corner);
      const pip = this.batteryArr[i];
      pip.position.set(((place % 3) + 1) * 19, (Math.floor(place / 3) + 1) * 20);
      pip.setBattery(this.figure.file, action);
    });
  }

  private trimPips(count: number): void {
    for (const pip of this.batteryArr.splice(count)) pip.destroy();
  }
}
