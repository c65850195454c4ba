/*
 * Shows the player's growth report as rows of name and value. The `lines` table drives both steps:
 * the panel builds one pair of labels per entry, and `setInfo` later fills the values by the same
 * index. Each info reply rewrites the texts without building new labels.
 */
import { CloseType, changeTimeToDateFormat, StageClosePanel } from '../../../common';
import { ActivityGraphWorker, activityModule } from '../../../common/eventWindow';
import { label } from '../../../engine';
import { userInfo } from '../../../model';
import type { Reply } from '../../../protocol';
import { AppConfig, ColorEnum, t } from '../../../tables';

/** The lines of the growth report. */
const lines: [name: string, value: (report: Reply<'GROWUP_INFO'>) => string | number][] = [
  ['注册时间', ({ registertime }) => changeTimeToDateFormat(registertime, t('详细年月日'))],
  ['相伴天数', ({ days }) => days],
  ['等级', () => userInfo.level],
  ['拥有骰子', ({ dicecount }) => dicecount],
  ['传说骰子', ({ legenddice }) => legenddice],
  ['暴击伤害', ({ crit }) => `${Math.floor(crit / 10)}%`],
  ['对战场次', ({ fightcount }) => fightcount],
  ['胜利场次', ({ fightwin }) => fightwin],
  ['胜率', ({ fightodds }) => `${fightodds / 100}%`],
  ['合作场次', ({ synergy }) => synergy],
  ['合作最高回合', ({ maxsynergy }) => maxsynergy],
];
/**
 * Row 0 lies at 306 and the eleventh, index 10, at 306 + 10 * 50 = 806; a further line would move
 * into the space below that.
 */
const pitch = 50;

class GrowupPanel extends StageClosePanel {
  private readonly nameTxt = label(this.body, { look: 'heading', y: 240, width: 680, align: 'center' });
  /**
   * The map also creates the name labels, but keeps just the value labels, since the names do not
   * change. A name shrinks to fit its 280, because the value column starts right after it at 80 +
   * 280 = 360.
   */
  private readonly values = lines.map(([name], index) => {
    const y = 306 + index * pitch;
    label(this.body, { look: 'value', text: t(name), x: 80, y, width: 280, overflow: 'shrink' });
    return label(this.body, { look: 'value', color: ColorEnum.COLOR_YELLOW_TEXT, x: 360, y, width: 240, align: 'right' });
  });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}growup_bg.png`, closeType: CloseType.shade });
  }

  setInfo(report: Reply<'GROWUP_INFO'>): void {
    // The player's name, like the level in the table, comes from `userInfo` and not from the
    // report, so it is as current as the model when the reply arrives.
    this.nameTxt.text = t('尊敬的X', [userInfo.playername]);
    lines.forEach(([, value], index) => {
      // The table's functions scale the raw numbers: a `crit` of 1255 is rounded down to 125%, and
      // `fightodds` of 5250 becomes 52.5%.
      this.values[index].text = value(report);
    });
  }
}

class GrowupGraphWorker extends ActivityGraphWorker<GrowupPanel, 'GROWUP_INFO'> {
  constructor(panel: GrowupPanel) {
    super('GrowupGraphWorker', panel, 'GROWUP_INFO', { refusal: 'told' });
    this.onInfo((report) => panel.setInfo(report));
  }
}

/**
 * The picture is the same one that the panel names as its background.
 */
export default activityModule({
  pictures: ['growup_bg.png'],
  panel: () => new GrowupPanel(),
  worker: (panel) => new GrowupGraphWorker(panel),
  releasesOnClose: true,
});
