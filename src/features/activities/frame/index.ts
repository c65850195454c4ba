export { hear } from '../../../common';
export * from '../../../common/activity';
