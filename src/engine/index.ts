import './headless';

export * from './assets';
export * from './formats';
export * from './looks';
export * from './markup';
export * from './mask';
export * from './node';
export * from './pen';
export * from './picture';
export * from './pool';
export * from './shape';
export * from './sound';
export * from './stage';
export * from './storage';
export * from './text';
export * from './textures';
export * from './time';
export { Touch } from './touch';
