import { addMsg } from '../../common';
import { userInfo } from '../../model';
import { FightTypeEnum } from '../../protocol';
import { t } from '../../tables';
import { type LineUpOptions, PVPMatchAlert } from './lineUpAlert';

const coop = () => ({ illustration: 'allies', price: t('协同次数-1') }) as const;

const windows = {
  room: {
    ranked: () => ({ start: t('与好友一起') }),
    coop: () => ({ ...coop(), title: t('协同模式'), about: t('协同模式匹配说明'), start: t('dice_qulity_name_1') }),
  },
  invitation: {
    ranked: () => ({
      title: t('好友对战'),
      about: t('和好友竞技一局，一起精进技艺吧！'),
      illustration: 'friends',
      start: t('开始竞技'),
    }),
    coop: () => ({ ...coop(), title: t('好友协同'), about: t('和好友并肩御敌，一同赢取钥匙吧！'), start: t('普通开始') }),
  },
} satisfies Record<string, Record<string, () => LineUpOptions>>;

/** Whether a co-op battle is still possible today; if not the player is told. */
export function hasCoopTries(): boolean {
  if (userInfo.coordinationtime > 0) return true;
  addMsg(t('协同模式次数不足'));
  return false;
}

/** Asks for a line-up for a battle with a friend, above all other windows. `chosen` returns false to keep the window open. */
export function chooseLineUp(
  occasion: keyof typeof windows,
  fighttype: number,
  chosen: (groupid: number) => unknown,
): PVPMatchAlert {
  const alert = new PVPMatchAlert(windows[occasion][fighttype === FightTypeEnum.PVE_FIGHT ? 'coop' : 'ranked']());
  alert.selectStored(fighttype);
  alert.on('.start', (groupid: number) => {
    if (chosen(groupid) !== false) alert.closePanel();
  });
  alert.openAlert();
  return alert;
}
