// Everything that recipes draw with, except dice (`dice/dice.ts`) and creatures (`creatures/creatures.ts`).
export { emblems } from './dice/parts';
export * from './kit/icons';
export * from './kit/light';
export * from './kit/paint';
export * from './kit/scenery';
export * from './kit/surfaces';
export * from './kit/words';
