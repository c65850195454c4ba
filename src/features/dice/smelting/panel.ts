import { CloseType, DiceCard, ItemGrid, progressBar, StageClosePanel, selectionCover } from '../../../common';
import { button, label, list, Node, picture, type Row, skeleton, type Touch } from '../../../engine';
import { AppConfig, ColorEnum, t } from '../../../tables';
import type { AwakeningBoxData, AwakeningDiceVo } from './model';

const smeltingPoints = 1000036;

/** A legendary die with spare copies, and how many of them are chosen. Emits '.smelting.changenum' with one more or less. */
class SmeltingElement extends Node implements Row<AwakeningDiceVo> {
  private readonly card = new DiceCard(this, { x: 5, y: 6, width: 140, height: 174 });
  private readonly ownedTxt = label(this.card, {
    look: 'small',
    color: ColorEnum.COLOR_YELLOW_TEXT,
    width: 140,
    y: 135,
    align: 'center',
  });
  private readonly cover = selectionCover(this.card);
  private readonly frame = picture(this.card, {
    src: 'library/selected_bg.png',
    slice: '25,25,25,25',
    x: -4,
    y: -4,
    width: 148,
    height: 182,
  });
  private readonly numTxt;
  private readonly btnPlus;
  private vo: AwakeningDiceVo | undefined;

  constructor(parent: Node) {
    super(parent, { width: 150, height: 228 });
    const strip = picture(this, { src: 'library/info_griry_bg.png', slice: '12,15,12,15', x: 2, y: 186, width: 146, height: 40 });
    this.numTxt = label(strip, { look: 'value', width: 146, height: 38, align: 'center', valign: 'middle' });
    const step = (change: 1 | -1) => (touch?: Touch) => {
      touch?.stop();
      this.emit('.smelting.changenum', change, this.vo);
    };
    const [minus, plus] = ['btnminus', 'btnplus'].map((name) => `diceres/${name}.png`);
    button(strip, { skin: minus, x: 0, centerY: 0, onTap: step(-1) });
    this.btnPlus = button(strip, { skin: plus, right: 0, centerY: 0, onTap: step(1) });
    this.card.on('.click', () => this.emit('.smelting.changenum', 1, this.vo));
  }

  show(vo: AwakeningDiceVo): void {
    this.vo = vo;
    this.card.show(vo.diceEntity);
    this.ownedTxt.text = t('拥有X', [vo.diceEntity.hasnum]);
    this.numTxt.text = vo.num;
    this.frame.visible = this.cover.visible = vo.num > 0;
    this.btnPlus.grey = vo.isFull;
  }
}

/** Smelts spare legendary dice into awakening crystals. Emits '.smelting.changenum'. */
export class SmeltingPanel extends StageClosePanel {
  private readonly yieldTxt = label(this.body, { look: 'heading', y: 258, width: this.width, align: 'center' });
  private readonly progress = progressBar(this.body, { x: 130, y: 318, width: 420, height: 36 });
  private readonly dice = list<AwakeningDiceVo>(this.body, {
    x: 22,
    y: 376,
    width: 614,
    height: 490,
    columns: 4,
    spaceX: 4,
    space: 6,
    row: (parent) => {
      const cell = new SmeltingElement(parent);
      cell.on('.smelting.changenum', (step: number, vo: AwakeningDiceVo) => this.emit('.smelting.changenum', step, vo));
      return cell;
    },
  });
  private readonly emptyTxt = label(this.body, {
    look: 'value',
    text: t('暂无可熔炼的骰子'),
    y: 580,
    width: this.width,
    align: 'center',
  });
  readonly btnSmelt = button(this.body, { look: 'yellow', text: t('熔炼'), centerX: 0, bottom: 45 });

  constructor() {
    super({ height: 1000, title: t('熔炼'), closeType: CloseType.both });
    picture(this.body, { src: 'diceres/shuijing_icon.png', centerX: 0, y: 66 });
    const points = new ItemGrid(this.body, { x: 92, y: 302, width: 68, height: 68 });
    points.setInfo({ id: smeltingPoints, num: 1 });
    points.showTip = true;
    this.progress.text = '0/0';
    this.setHelpInfo(t('熔炼说明'), t('熔炼说明内容'));
  }

  updateDice(box: AwakeningBoxData): void {
    this.dice.items = box.articleArr;
    this.emptyTxt.visible = !box.articleArr.length;
    this.progress.value = box.maxnum ? box.total / box.maxnum : 0;
    this.progress.text = `${box.total}/${box.maxnum}`;
    this.yieldTxt.text = t('可获得X', [box.crystals]);
  }

  /**
   * `done` runs when the fire animation ends, or as soon as the window closes. Until then the dice that have gone are still
   * chosen, and must not be smelted again.
   */
  playEffect(done: () => void): void {
    this.btnSmelt.disabled = true;
    const fire = skeleton(this.body, { file: `${AppConfig.DICE_URL}ronglian.sk`, x: this.width / 2, y: this.height / 2 });
    const end = () => {
      this.off('leave', end);
      fire.destroy();
      this.btnSmelt.disabled = false;
      done();
    };
    fire.once('end', end);
    this.on('leave', end);
    fire.play('newAnimation', false);
  }
}
