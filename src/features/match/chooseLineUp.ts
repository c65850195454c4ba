import { diceList } from '../../model';
import { FightTypeEnum } from '../../protocol';
import { t } from '../../tables';
import { lineUpOf } from './enterBattle';
import { PVPMatchAlert } from './lineUpAlert';

/** Asks for a line-up for a battle with a friend, above all other windows. `chosen` answers false to keep asking. */
export function chooseLineUp(fighttype: number, chosen: (groupid: number) => unknown): PVPMatchAlert {
  const alert = new PVPMatchAlert(
    fighttype === FightTypeEnum.PVE_FIGHT
      ? {
          title: t('好友协同'),
          about: t('和好友并肩御敌，一同赢取钥匙吧！'),
          cast: 'allies',
          start: t('开始协同'),
          price: t('协同次数-1'),
        }
      : { title: t('好友对战'), about: t('和好友竞技一局，一起精进技艺吧！'), cast: 'friends', start: t('开始竞技') },
  );
  alert.select(diceList[lineUpOf[fighttype]]);
  alert.on('.start', (groupid: number) => {
    if (chosen(groupid) !== false) alert.closePanel();
  });
  alert.openAlert();
  return alert;
}
