import { dispatchTo } from '../../../framework';

/** The union's chat shows its members' rooms. */
export const tellUnionChat = dispatchTo('SceneFactory');
