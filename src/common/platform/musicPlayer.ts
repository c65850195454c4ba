import { sound } from '../../engine';
import { send } from '../../model/net';
import { userInfo } from '../../model/userInfo';
import { AppConfig } from '../../tables';

/** The player's switches: bits of the account's "sound", each set while the output is off. */
export enum SoundSwitch {
  music,
  effects,
  broadcast,
}

const loweredVolume = 0.1;
const hallTrack = 'bg';
let current = '';

export const MusicPlayer = {
  /** 0 while the output is on. */
  getSoundStatus: (output: SoundSwitch): number => userInfo.sound & (1 << output),

  /** Turns an output on (0) or off (1) and has the server remember it. */
  setSoundStatusByServer(output: SoundSwitch, status: 0 | 1): void {
    userInfo.sound = (userInfo.sound & ~(1 << output)) | (status << output);
    send('USER_SETTING_SOUND', { id: userInfo.sound });
    if (output === SoundSwitch.music) {
      sound.musicMuted = status === 1;
      if (!status) MusicPlayer.playMusic(current || hallTrack, true);
    }
    if (output === SoundSwitch.effects) sound.effectsMuted = status === 1;
  },

  /** `gap`: the fewest milliseconds between two plays of a sound that would otherwise drown out all others. */
  playSound(name: string, gap?: number): void {
    if (!MusicPlayer.getSoundStatus(SoundSwitch.effects)) sound.play(AppConfig.getMusicName(name), gap);
  },

  /** Plays a track in the background, in place of any other. One that plays already starts again only with `replay`. */
  playMusic(name: string, replay = false): void {
    if (name === current && !replay) return;
    current = name;
    sound.musicVolume = 1;
    if (!MusicPlayer.getSoundStatus(SoundSwitch.music)) sound.playMusic(AppConfig.getMusicName(name, true));
  },

  /** While a match is searched or a battle loads. */
  lowerMusic(): void {
    if (!MusicPlayer.getSoundStatus(SoundSwitch.music)) sound.musicVolume = loweredVolume;
  },

  restoreMusic(): void {
    if (!MusicPlayer.getSoundStatus(SoundSwitch.music)) sound.musicVolume = 1;
  },

  /** Back to the hall's track. */
  playHallMusic(): void {
    MusicPlayer.playMusic(hallTrack, true);
  },
};
