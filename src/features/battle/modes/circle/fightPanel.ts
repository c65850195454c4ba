/*
 * Adapts the battle panel to a mode where both boards stand in rings. It moves the inherited
 * parts, adds for each side a bar of kills, the next boss and a count of monsters, and refreshes
 * them in setInfo. The same method sends a boss picture across when one joins a ring, and blinks a
 * red light over the panel when the player's own ring is nearly full.
 */
import { progressBar } from '../../../../common';
import { ease, type Label, label, type Node, type Picture, picture, tween } from '../../../../engine';
import { Owner } from '../../../../protocol';
import { AppConfig, ColorEnum, ConstCollection, DataBase } from '../../../../tables';
import type { PVPFightData } from '../../model/fightData';
import { PVPFightPanel } from '../../view';
import { pictureUrl, pinnedPicture } from '../../view/effects';
import { fieldPlaces } from '../../view/hudPanel';
import type { SideNumber } from '../../viewInterfaces';

/** How full the player's ring has to be for the alarm. */
const alarmShare = 0.8;
const blinkTime = 800;

interface Count {
  bar: ReturnType<typeof progressBar>;
  /** The boss that a full bar of kills sends to the other ring. */
  icon: Picture;
  /** The monsters on the ring. */
  num: Label;
}

/**
 * Indexed by side type, like the counts built from it, so the player's own entry has to stay
 * first.
 */
const countPlaces = [
  { skin: 'self', bar: { x: 35, y: 1116 }, icon: { x: 5, y: 1103 }, num: { x: 37, y: 547 }, color: ColorEnum.COLOR_WHITE },
  { skin: 'oppo', bar: { x: 595, y: 11 }, icon: { x: 565, y: 0 }, num: { x: 589, y: 547 }, color: ColorEnum.COLOR_RED_TEXT },
];

/** Both boards stand in rings, and both players see how full they are. */
export class CircleFightPanel extends PVPFightPanel {
  counts: Count[] = [];
  private alarm!: Node;
  protected override readonly canGiveUp = false;
  protected override readonly selfLinePos = ConstCollection.selfcircleLinePos;
  protected override readonly oppoLinePos = ConstCollection.oppocircleLinePos;
  protected override readonly boards = [
    { x: 153, y: 695 },
    { x: 153, y: 175 },
  ] as const;
  protected override readonly bombY = [800, 300] as const;
  protected override readonly places = {
    ...fieldPlaces,
    bg: { y: -160 },
    oppoScience: { x: 225, y: 6, space: 10 },
    btnBuy: { x: 307, y: 1065 },
    spCounter: { x: 185, y: 1116 },
    oppoName: { x: 46, y: 9 },
    btnChatOppo: { x: 480, y: 8 },
    btnCombo: { x: 420, y: 1106, scale: 0.9 },
  };

  protected override createChildren(): void {
    super.createChildren();
    const { width, height } = this;
    const alarm = { src: pictureUrl('red_light'), width, height };
    // Created after the inherited children and as large as the panel. It takes no touches, so the
    // battle can be played while it blinks.
    this.alarm = picture(this, { ...alarm, visible: false, touchable: false });
  }

  protected override groundsOf(_fight: PVPFightData): readonly string[] {
    return [`${AppConfig.BG_URL}circle_fight_bg.jpg`];
  }

  protected override createHearts(): void {}

  protected override createBossCount(): void {
    super.createBossCount();
    const { container } = this;
    this.counts = countPlaces.map(({ skin, bar, icon, num, color }) => {
      picture(container, { src: `fight/monster_${skin}.png`, ...num });
      return {
        bar: progressBar(container, { ...bar, skin: `fight/prograss_${skin}.png`, width: 110 }),
        icon: picture(container, { ...icon, width: 55, height: 55, fit: 'inside' }),
        num: label(container, { look: 'amount', color, x: num.x + 34, y: num.y }),
      };
    });
  }

  override setInfo(fight: PVPFightData): void {
    super.setInfo(fight);
    for (const side of fight.sides) {
      const { circle } = side;
      if (!circle) continue;
      const { bar, icon, num } = this.counts[side.type];
      // A total of 0 gives an empty bar instead of a division by zero; 3 kills of 10 give 0.3.
      bar.value = circle.killtotalnum ? circle.killnum / circle.killtotalnum : 0;
      bar.text = `${circle.killnum}/${circle.killtotalnum}`;
      icon.src = DataBase.getElementById('monster', circle.bossid)?.thumbIcon ?? '';
      num.text = `${circle.nownum}/${circle.totalnum}`;
      if (side.bossout) this.addBossPower(side.type);
      // Cleared once shown, so the next refresh does not play the same boss again.
      side.bossout = 0;
    }
    const own = fight.self.circle;
    // With room for 50 monsters the alarm starts at 40, as 40 / 50 is 0.8, and 39 leaves it off. A
    // total of 0 never sets it off.
    this.flick = !!own && own.totalnum > 0 && own.nownum / own.totalnum >= alarmShare;
  }

  /** A boss joins a ring: it was sent from the other side. */
  private addBossPower(type: SideNumber): void {
    const sender = type === Owner.self ? Owner.oppo : Owner.self;
    const { bar } = this.counts[sender];
    // The picture flies from the middle of the sender's bar to the first point of the path on the
    // receiving side.
    const [[x, y]] = (type === Owner.self ? this.self : this.oppo).path.points;
    const src = `fight/${countPlaces[sender].skin}_power.png`;
    const power = pinnedPicture(this.container, { src, x: bar.x + bar.width / 2, y: bar.y + bar.height / 2 });
    tween(power)
      .to({ x, y }, 500, ease.cubicOut)
      .call(() => power.destroy());
  }

  /**
   * Starts or stops the blinking light. setInfo assigns this on every refresh, so an unchanged
   * value returns early; otherwise the blink would start over each time and hardly get bright.
   */
  private set flick(isOn: boolean) {
    const { alarm } = this;
    if (alarm.visible === isOn) return;
    alarm.visible = isOn;
    alarm.alpha = 0;
    // The blink repeats without end, so it has to be cancelled when the alarm goes off.
    tween.cancel(alarm);
    if (isOn) tween(alarm).to({ alpha: 1 }, blinkTime).to({ alpha: 0 }, blinkTime).repeat();
  }

  /** This mode has no lives and no boss countdown. */
  override setHp(): void {}
  override showCount(): void {}
}
