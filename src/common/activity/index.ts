export * from './module';
export * from './rows';
export * from './track';
export * from './worker';
