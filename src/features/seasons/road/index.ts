export * from './module';
export * from './page';
export * from './row';
