// Everything that recipes draw with. Dice and creatures stand beside it in "dice.ts" and "creatures.ts".
export { emblems } from './dice/parts';
export * from './kit/icons';
export * from './kit/light';
export * from './kit/paint';
export * from './kit/scenery';
export * from './kit/surfaces';
export * from './kit/words';
