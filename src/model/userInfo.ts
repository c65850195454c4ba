import { clock } from '../engine';
import { hooks } from '../framework';
import { platform } from '../framework/data';
import type { Reply } from '../protocol';
import { AppConfig, branchOf, DataBase, firstStepOf, lastStepOf, TutorBranch } from '../tables';
import { runState } from './runState';
import { messageModel } from './store';

const WATCHED = [
  'gold',
  'diamond',
  'level',
  'score',
  'maxscore',
  'rank',
  'crownsum',
  'needcrown',
  'crownlevel',
  'crownstatus',
  'crowncd',
  'segment',
  'keynum',
] as const;

export type WatchedField = (typeof WATCHED)[number];

const numbersOf = (text: string): number[] => text.split(',').filter(Boolean).map(Number);

/** Fields that belong to the client; a push must not change them. */
const OWN_FIELDS = ['status', 'info', 'tutorDic', 'upDic', 'unionchange', 'lockranklv', 'newRole', 'seasonToldAt'];

/** The player's account: who they are, what they own in currencies, and which features are open to them. */
export class UserInfo extends messageModel('LoginMain') {
  // Not in the log-in reply: the server pushes these later.
  crownlevel = 0;
  crownsum = 0;
  needcrown = 0;
  crownstatus = 0;
  crowncd = 0;
  crownarticleid = 0;
  segment = 0;

  /** Tutorial branch to the latest step reached in it. */
  tutorDic = new Map<number, number>();
  /** The last change of each watched field, until a screen has shown it. */
  upDic = new Map<WatchedField, number>();
  /** 1 after a push changed the player's union or office. */
  unionchange = 0;
  /** The league last shown to the player. */
  lockranklv = 0;
  /** The log-in created the role: the start-up reports it. */
  newRole = false;

  /** When `rankremainingtime` arrived. */
  private seasonToldAt = 0;

  /** Milliseconds until the season ends. */
  get seasonTimeLeft(): number {
    return Math.max(0, this.rankremainingtime - (clock.date() - this.seasonToldAt));
  }

  get rankVo() {
    return DataBase.getElementById('rank', this.rank);
  }

  get photoVo() {
    return DataBase.getElementById('photo', this.photo);
  }

  init(): void {
    AppConfig.SERVERID = this.serverid;
    AppConfig.SERVERUID = this.serveruid;
    runState.match_http_server = this.httpurl;
    this.seasonToldAt = clock.date();
    this.initTutor();
    this.lockranklv ||= this.rank;
    runState.initGame = true;
  }

  update({ intlist, longlist, stringlist }: Reply<'USER_INFO_SYN'>): void {
    for (const { key, value } of [...intlist, ...longlist]) {
      if (key === 'unionposition' || key === 'unionid') this.unionchange = 1;
      if (key === 'rankremainingtime') this.seasonToldAt = clock.date();
      if (key === 'score') platform.saveScore?.(value);
      this.updateValue(key, value);
    }
    for (const { key, value } of stringlist) {
      if (key === 'rankreward') this.rewards = numbersOf(value);
      else if (key === 'rankvipreward') this.rankvipreward = numbersOf(value);
      else if (key === 'httpurl') runState.match_http_server = value;
      else this.updateValue(key, value);
    }
  }

  /** Sets a field by its name, if servers may set it and the value has the right type. */
  updateValue(key: string, value: number | string): void {
    const fields = this as unknown as Record<string, unknown>;
    if (!Object.hasOwn(this, key) || OWN_FIELDS.includes(key) || typeof fields[key] !== typeof value) return;
    if (WATCHED.includes(key as WatchedField)) this.keepChange(key as WatchedField, value as number);
    fields[key] = value;
  }

  private keepChange(key: WatchedField, value: number): void {
    const change = value - this[key];
    this.upDic.set(key, change);
    if (change && (key === 'gold' || key === 'diamond')) hooks.playSound(key);
  }

  private initTutor(): void {
    this.tutorDic = new Map();
    for (const step of numbersOf(this.noviceguidance)) this.updateTutor(step);
    const step = this.tutorDic.get(TutorBranch.firstPlay);
    this.newRole = step === undefined && this.level === 1;
    if (this.newRole) {
      AppConfig.TUTOR_STEP = firstStepOf(TutorBranch.firstPlay);
      this.updateTutor(AppConfig.TUTOR_STEP);
    } else if (step === undefined) {
      this.updateTutor(lastStepOf(TutorBranch.firstPlay));
    } else if (DataBase.getElementById('tutor', step)) {
      AppConfig.TUTOR_STEP = step;
    }
  }

  /** Remembers the latest step of a tutorial branch; `noviceguidance` is what the server keeps of it. */
  updateTutor(step: number): void {
    this.tutorDic.set(branchOf(step), step);
    this.noviceguidance = [...this.tutorDic.values()].join(',');
  }
}

export const userInfo = new UserInfo();
