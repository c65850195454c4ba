import { type Button, button, label, Node, picture } from '../../../../engine';
import { Owner } from '../../../../protocol';
import { t } from '../../../../tables';
import type { FightScienceVo } from '../../model/fightScience';
import { PVPFightPanel } from '../../view';
import type { Field } from '../../view/field';
import { fieldPlaces, type ScienceView } from '../../view/hudPanel';
import type { SideNumber } from '../../viewInterfaces';

/** A kind of a line-up with its power-up level; a tap explains it. */
class WatchDiceScienceElement extends Node implements ScienceView {
  private vo: FightScienceVo | undefined;
  private readonly icon = picture(this, { fit: 'grow' });
  private readonly levelTxt = label(this, { bold: true, strokeWidth: 4, align: 'center' });

  constructor(parent: Node, field: Field, size: number) {
    super(parent, { width: size, height: size });
    this.icon.set({ x: -size / 8, y: -size / 8, width: size * 1.25, height: size * 1.25 });
    this.levelTxt.size = Math.ceil(size * 0.3);
    this.levelTxt.set({ width: size, y: Math.floor(size * 0.35) });
    this.on('tap', () => this.vo && field.emit('.check.fight.dice', this.vo));
  }

  setInfo(vo: FightScienceVo | undefined): void {
    this.vo = vo;
    this.visible = !!vo;
    if (!vo) return;
    this.icon.src = (vo.awakennum > 0 ? vo.dice?.awakenscienceIcon : vo.dice?.scienceIcon) ?? '';
    this.levelTxt.text = vo.isMax ? 'Max' : `LV.${vo.technologylevel}`;
  }
}

/** The battlefield for spectators, who can only look things up and leave. */
export class WatchRoyaleFightPanel extends PVPFightPanel {
  btnQuit!: Button;
  protected override readonly places = {
    ...fieldPlaces,
    selfScience: { x: 18, y: 1152, space: 12 },
    oppoScience: { x: 315, y: 10, space: 10 },
    selfHeart: { x: 577, y: 1160 },
    btnCombo: { x: 35, y: 505 },
  };

  protected override createScienceElement(bar: Node, type: SideNumber): ScienceView {
    return new WatchDiceScienceElement(bar, this, type === Owner.self ? 88 : 50);
  }

  protected override createSummonButton(): void {}
  protected override createChatButtons(): void {}
  protected override createCheat(): void {}

  /** Creates the button to stop watching instead. */
  protected override createGiveUp(): void {
    this.btnQuit = button(this.container, { look: 'red-small', text: t('退出观战'), x: 536, y: 516, width: 170 });
  }

  /** The upper player may be a friend of the lower one, not of the spectator. */
  protected override showsFriend(): boolean {
    return false;
  }

  override loseHpEffect(): void {}
}
