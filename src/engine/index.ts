export * from './node';
export * from './stage';
export { Touch } from './touch';
