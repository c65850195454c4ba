export type * from './actionCollection';
export * from './actions';
export * from './application';
export * from './hooks';
export * from './lock';
export * from './module';
export * from './panel';
export * from './popUps';
export * from './workers';
