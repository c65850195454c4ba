/*
 * Lets a player ask others for copies of a die, in two windows. DiceHelpAlert lists the dice that
 * can be requested and, after a preview, passes the chosen die on with the number of copies its
 * quality allows. DiceHelpTipAlert shows a die with such a number and waits for the final yes.
 * Both report through callbacks and close themselves; sending the request is left to the caller.
 * The preview helper also serves the swap windows.
 */
import {
  CloseType,
  DiceIcon,
  EmptyNote,
  InfoMode,
  paper,
  progressBar,
  StageClosePanel,
  showDiceInfo,
  showHelpAlert,
} from '../../../common';
import { button, label, list, markup, picture, row } from '../../../engine';
import { type DiceEntity, userInfo } from '../../../model';
import { ColorEnum, DataBase, Locale, t } from '../../../tables';
import { recess } from '../cells';
import { ChangeDiceElement } from './cells';

/** Shows a die before it is chosen. */
export const previewDie = (die: DiceEntity, choose: () => void): void =>
  showDiceInfo(die, InfoMode.viewOnly, { confirm: choose, action: t('选用') });

const small = (line: string) => `<font size='21'>&nbsp;&nbsp;&nbsp;&nbsp;${t(line)}</font>`;

/**
 * A function, so that the texts are translated each time the help is opened and not once when the
 * module loads.
 */
const rules = () =>
  [
    t('1.可请求或捐赠的骰子品质只能为普通、稀有'),
    t('2.请求或捐赠骰子的数量上限和日捐赠数量上限与段位有关'),
    t('3.你只可以请求或捐赠自己拥有的骰子'),
    t('4.捐赠成功后：'),
    small('请求方会获得骰子'),
    small('捐赠方会扣除骰子，并获得少量金币和贡献度'),
    t('5.助力骰子再次请求的等待时间为8小时'),
    t('6.可花费钻石免去等待时间，但是当前的助力请求会被清掉'),
  ].join('<br/>');

/** Chooses the die to ask the others for. `counts` says how many copies one may ask for, by quality. */
export class DiceHelpAlert extends StageClosePanel {
  constructor(dice: DiceEntity[], counts: number[], choose: (die: DiceEntity, count: number) => void) {
    super({ height: 930, title: t('助力骰子'), closeType: CloseType.both });
    const rank = DataBase.getElementById('rank', userInfo.rank)?.name ?? '';
    markup(this.body, {
      look: 'value',
      text: Locale.getHtmlString('段位请求骰子', [ColorEnum.COLOR_YELLOW_TEXT, rank]),
      centerX: 0,
      y: 74,
    });
    button(this.body, { skin: 'library/btn_help.png', x: 584, y: 66, onTap: () => showHelpAlert(rules(), t('助力说明')) });
    const chips = row(this.body, { space: 10, align: 'middle', centerX: 0, y: 120 });
    counts.forEach((count, i) => {
      // Skipped qualities still count in i, so the icon number stays right. Counts of [0, 4] show
      // only the 4 with dice_icon_2, and no word for "or" in front, since chips is still empty.
      if (count <= 0) return;
      if (chips.children.length) label(chips, { look: 'amount', text: t('或') });
      label(chips, { look: 'good', text: t('x个', [count]) });
      picture(chips, { src: `library/dice_icon_${i + 1}.png`, width: 45, height: 45, fit: 'inside' });
    });

    const ground = recess(this.body, { x: 28, y: 182, width: 600, height: 710 });
    const place = { x: 20, y: 4, width: 560, height: 698, columns: 4, spaceX: 10, space: 10 };
    const cells = list<DiceEntity>(ground, { ...place, row: (parent) => new ChangeDiceElement(parent), items: dice });
    cells.on('pick', (die: DiceEntity) =>
      previewDie(die, () => {
        // counts starts with quality 1, so quality 3 reads counts[2]; a die without table data is
        // treated as quality 1.
        choose(die, counts[(die.dice?.quality ?? 1) - 1]);
        this.closePanel();
      }),
    );
    if (!dice.length) new EmptyNote(ground, t('暂无可请求助力的骰子'));
  }
}

/** Confirms the request for a die. */
export class DiceHelpTipAlert extends StageClosePanel {
  constructor(die: DiceEntity, count: number, confirm: () => void) {
    super({ height: 550, title: t('提示'), closeType: CloseType.button });
    paper(this, { y: 70, insetX: 56, insetY: 210 });
    label(this.body, { look: 'paperTitle', text: t('你需要助力的骰子：'), centerX: 0, y: 90 });
    new DiceIcon(this.body, { width: 130, height: 130, centerX: 0, y: 176 }).setInfo(die);
    const received = progressBar(this.body, { centerX: 0, y: 336, width: 360, height: 40 });
    // Nothing has been asked for yet, so the bar starts empty: a count of 4 reads 0/4.
    received.value = 0;
    received.text = `0/${count}`;
    const answer = () => {
      confirm();
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 50, onTap: answer });
  }
}
