export * from './actions';
export * from './host';
export * from './module';
export * from './workers';
