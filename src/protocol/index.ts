export * from './activities';
export * from './battleCodes';
export * from './codes';
export { askedAtStart, type Command, type CommandName, commandById, commands } from './commands';
export * from './frame';
export { create, emptyFields, type Fields, hasField, type Message, type MessageName } from './messages';
export * from './redDots';
