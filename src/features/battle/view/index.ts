export * from './fightPanel';
