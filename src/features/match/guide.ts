import { AppConfig } from '../../tables';

/** The tutorial leads the player. */
export const isGuided = (): boolean => AppConfig.TUTOR_STEP !== -1;
