export * from './cardScreen';
export * from './help';
export * from './module';
export * from './offers';
export * from './prizes';
export * from './rows';
export * from './track';
export * from './worker';
