import { label, Node, type Picture, picture, skeleton, tween } from '../../../engine';
import { app, lockStage } from '../../../framework';
import { AppConfig, type MonsterVo } from '../../../tables';
import { effectUrl, pinnedPicture, playOnce } from './effects';
import { MonsterFigure } from './monsterFigure';

const lockKey = 'selectboss';
const cell = 140;
const pitch = 144;
const turns = 8;
/** Where the chosen boss comes to rest, as x on the strip. */
const stopX = 360;
const spinTime = 2800;

/** Fast at once, then ever slower. */
function spin(part: number): number {
  if (part <= 0.25) return 6.4 * part * part;
  if (part <= 0.5) return 0.4 + 0.4 * (11 - 12 * part) * (part - 0.25);
  return 0.9 + 0.2 * (3 - 2 * part) * (part - 0.5);
}

/** One boss on the strip, which repeats without end. */
class BossElement extends Node {
  private readonly boss: Picture;

  constructor(
    parent: Node,
    vo: MonsterVo,
    private readonly index: number,
    private readonly num: number,
  ) {
    super(parent, { y: 15, width: cell, height: cell, visible: false });
    this.boss = pinnedPicture(this, { src: vo.iconUrl, x: cell / 2, y: cell / 2 });
  }

  /** Places the boss for a strip that has moved on by `offset`. */
  roll(offset: number): void {
    const length = pitch * this.num;
    const straight = pitch * this.index - cell / 2 + stopX - offset;
    // At first they come in one by one.
    if (straight < app.StageWidth) this.visible = true;
    let x = straight % length;
    if (x < -pitch) x += length;
    if (x > length - pitch) x -= length;
    this.x = x;
    const distance = Math.abs(x + cell / 2 - stopX);
    this.boss.scale.set(0.62 + (0.16 * Math.max(0, 90 - distance)) / 90);
  }
}

/** A reel of bosses that comes to rest on the one of this battle. */
export class SelectBossPanel extends Node {
  private readonly bg = pinnedPicture(this, { src: 'fight/boss_bg.png' });
  private readonly strip: Node;
  private readonly bossArr: BossElement[];
  private rolled = -stopX;

  constructor(
    private readonly bosses: readonly MonsterVo[],
    /** The top of the battlefield on the screen. */
    top: number,
    private readonly callback: () => void,
  ) {
    super(app.topEffectLayer, { width: app.StageWidth, height: app.StageHeight });
    const { bg } = this;
    bg.resize(640, 250);
    bg.pivot.set(320, 125);
    bg.position.set(this.width / 2, top + 560);
    picture(bg, { src: 'fight/boss_select.png', centerX: 0, centerY: 0 });
    const window = new Node(bg, { x: 20, y: 40, width: 600, height: 170 });
    window.clip = true;
    // The strip counts from the left edge of the screen.
    this.strip = new Node(window, { x: 320 - this.width / 2 - window.x });
    this.bossArr = bosses.map((vo, i) => new BossElement(this.strip, vo, i, bosses.length));
    picture(bg, { src: 'fight/boss_select_top.png', centerX: 0, centerY: 0 });
    picture(bg, { src: 'fight/boss_mask.png' });
    lockStage(true, lockKey);
    this.onDestroy(() => lockStage(false, lockKey));
  }

  get posx(): number {
    return this.rolled;
  }
  set posx(offset: number) {
    this.rolled = offset;
    for (const boss of this.bossArr) boss.roll(offset);
  }

  selectBoss(index: number): void {
    tween(this.bg).to({ scale: 0.2 }, 0).to({ scale: 1 }, 100);
    tween(this)
      .wait(100)
      .to({ posx: pitch * (turns * this.bosses.length + index) }, spinTime, spin)
      .wait(200)
      .call(() => this.reveal(this.bosses[index]));
  }

  private reveal(vo: MonsterVo): void {
    const { bg } = this;
    const { x, y } = bg;
    playOnce(this, effectUrl('boss_select_fire'), { x, y: y - 20, scale: 2.23, interval: 100 });
    const boss = pinnedPicture(this, { src: vo.iconUrl, x, y, scale: 1.2 });
    label(boss, { text: vo.name, size: 20, strokeWidth: 4, bold: true, top: boss.height * 0.75, centerX: 0 });
    tween(boss).to({ scale: 1.7 }, 300);
    tween(bg)
      .to({ scale: 0.2 }, 200)
      .call(() => {
        bg.visible = false;
      });
    tween(this)
      .wait(1200)
      .call(() => {
        this.callback();
        this.destroy();
      });
  }
}

/** The boss storms in. */
export function playBossOut(layer: Node, vo: MonsterVo): void {
  const view = new Node(layer, { x: 360, y: 540 });
  const warning = skeleton(view, { file: `${AppConfig.DICE_URL}bossyujing.sk`, clip: 0, loop: false });
  warning.once('end', () => view.destroy());
  const boss = new MonsterFigure(view, { scale: 2.2 });
  boss.show(vo);
  boss.roar();
  tween(boss).to({ scale: 1.4 }, 200);
}
