import './replies';

export * from './chests';
export * from './comboSkills';
export * from './diceEntity';
export * from './diceList';
export * from './materials';
export * from './net';
export * from './redDots';
export { ClientObject, copyFields, countDown, holding, keep, latest, startCountdown, type Takes, type Timed } from './store';
export * from './userInfo';
