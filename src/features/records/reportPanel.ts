/*
 * Shows a form with reasons to tick, a text field and one button. The button closes the panel and
 * then calls the callback given to the constructor. Nothing is checked here: a form without ticks
 * or text is handed over too, and the caller decides.
 */
import { CloseType, paper, StageClosePanel } from '../../common';
import { button, checkBox, input, label, picture } from '../../engine';
import { ColorEnum, t } from '../../tables';

/**
 * The position in this array is what gets reported, so inserting or reordering entries changes the
 * meaning of the numbers.
 */
const reasons = ['昵称违规', '外挂', '广告'];

/** The form for reporting another player. Calls `report` with the ticked reasons, as ascending indexes, and the text. */
export class ReportPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 76, insetX: 24, insetY: 110 });
  /**
   * Fills two columns row by row: index 1 stands at x 351, y 150, and index 2 starts the next row
   * at x 68, y 220.
   */
  private readonly checks = reasons.map((reason, i) =>
    checkBox(this.ground, { text: t(reason), textLook: 'paperTitle', x: 68 + (i % 2) * 283, y: 150 + Math.floor(i / 2) * 70 }),
  );
  private readonly field = picture(this.ground, {
    src: 'library/grid_bg_1.png',
    slice: '10,10,10,10',
    x: 49,
    y: 296,
    width: 534,
    height: 122,
  });
  private readonly contentTxt = input(this.field, {
    x: 16,
    y: 14,
    width: 502,
    height: 94,
    size: 25,
    limit: 60,
    lines: 3,
    prompt: t('请输入详细举报内容'),
    color: ColorEnum.COLOR_WHITE,
  });

  constructor(report: (reasons: number[], content: string) => void) {
    super({ height: 670, title: t('举报'), closeType: CloseType.button });
    label(this.ground, {
      look: 'paper',
      size: 25,
      text: t('您的举报将有助于建立对所有用户一个干净的游戏环境。但虚拟举报将在系统中被禁止。'),
      x: 46,
      y: 26,
      width: 540,
      align: 'center',
      wrap: true,
      leading: 10,
    });
    button(this.ground, {
      look: 'yellow',
      text: t('我要举报'),
      width: 300,
      centerX: 0,
      bottom: 40,
      onTap: () => {
        const ticked = [...reasons.keys()].filter((i) => this.checks[i].checked);
        this.closePanel();
        report(ticked, this.contentTxt.text);
      },
    });
  }
}
