import { diceList } from '../../model';
import { t } from '../../tables';
import { lineUpOf } from './enterBattle';
import { type LineUpOptions, PVPMatchAlert } from './lineUpAlert';

/** Asks for a line-up above all other windows. `chosen` answers false to keep asking. */
export function chooseLineUp(fighttype: number, options: LineUpOptions, chosen: (groupid: number) => unknown): PVPMatchAlert {
  const coop = { title: t('协同模式'), about: t('协同模式匹配说明'), start: t('普通'), price: t('协同次数-1') };
  const alert = new PVPMatchAlert(fighttype === 1 ? { ...coop, ...options } : options);
  alert.select(diceList[lineUpOf[fighttype]]);
  alert.on('.start', (groupid: number) => {
    if (chosen(groupid) !== false) alert.closePanel();
  });
  alert.openAlert();
  return alert;
}
