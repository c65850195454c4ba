import { factories } from '../../framework';
import { type ChosenGroups, diceList, FIGHT_TYPES, runState } from '../../model';
import { FightTypeEnum, trialGroupId } from '../../protocol';
import { isInTutorial, TutorBranch } from '../../tables';
import type { MatchData } from './matchServer';

/** The field that keeps the line-up of each kind of battle. Kinds that are missing here bring their own dice. */
export const lineUpFields: Record<number, keyof ChosenGroups> = {
  [FightTypeEnum.PVP_FIGHT]: 'fightid',
  [FightTypeEnum.PVE_FIGHT]: 'coopid',
  [FightTypeEnum.CIRCLE_FIGHT]: 'loopid',
  [FightTypeEnum.MULTIPLY_FIGHT]: 'multiplyid',
  [FightTypeEnum.PERSON_FIGHT]: 'singleid',
  [FightTypeEnum.WORLDBOSS_FIGHT]: 'worldid',
};

/** Hands a battle that was found over to the module that plays it, and keeps the line-up for the next time. */
export function enterBattle(fighttype: number, data: Omit<MatchData, 'state'>): void {
  Object.assign(runState, {
    fight_socket_url: data.socketurl,
    fight_table_id: data.id,
    fight_table_show_id: data.roomid,
    fight_server_id: data.topariserverid,
    fight_wss_id: data.wssid,
    fight_is_robot: data.robot,
  });
  const field = lineUpFields[fighttype];
  if (field && data.groupid !== trialGroupId) diceList[field] = data.groupid;
  const isLesson = fighttype === FightTypeEnum.PVP_FIGHT && isInTutorial(TutorBranch.firstPlay);
  factories.find(isLesson ? 'TutorFightFactory' : FIGHT_TYPES[fighttype].module)?.startFactory();
}
