import './replies';

export * from './activities';
export * from './chat';
export * from './chests';
export * from './codex';
export * from './comboSkills';
export * from './comments';
export * from './diceEntity';
export * from './diceList';
export * from './featureEnums';
export * from './fightTypes';
export * from './friends';
export * from './individuality';
export * from './materials';
export * from './net';
export * from './order';
export { PlayerVo, toPlayers } from './players';
export * from './rankings';
export * from './redDots';
export * from './runState';
export {
  bindReplies,
  ClientObject,
  copyFields,
  countDown,
  countPastZero,
  ifAccepted,
  isBareRefusal,
  latest,
  messageModel,
  type ReplyHandlers,
  startCountdown,
  type Timed,
} from './store';
export * from './strangers';
export * from './userInfo';
