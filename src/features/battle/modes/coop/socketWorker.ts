/*
 * Lists what a co-op battle loads, judged by the fight data at the time of the call, so the
 * player's skin and the mentor level must be known by then.
 */
import type { Asset } from '../../../../engine';
import { AppConfig } from '../../../../tables';
import { atlases, effects, pictures } from '../../fightResources';
import { fightData } from '../../model/fightData';
import { PVPSocketGraphWorker } from '../../socketWorker';

const mentorPictures = ['teacher_light_1.png', 'teacher_light_2.png', 'teacher_light_3.png', 'teacher_word.png'];

export class PVESocketGraphWorker extends PVPSocketGraphWorker {
  override getCommonRes(): Asset[] {
    const field = [...pictures('', fightData.self.skin?.pvebg ?? ''), ...atlases('fight', 'pveresult')];
    // The pictures and the effect of the mentor scene are needed only if one partner mentors the
    // other.
    if (!fightData.tutor) return field;
    return [...field, ...pictures(AppConfig.BG_URL, ...mentorPictures), ...effects('teacher_icon')];
  }
}
