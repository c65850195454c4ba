import type { Texture } from 'pixi.js';

/** Pictures by name ("library/button_blue.png"), counted by user: freed when the last one lets go. */
export const textures = {
  /** The picture if it is there. */
  get: (_name: string): Texture | undefined => undefined,
  /** Claims a picture for a user (any object); `onReady` runs at once when it is there, else when it arrives, and not after `drop`. */
  use(_name: string, _user: object, _onReady?: (texture: Texture) => void): void {},
  drop(_name: string, _user: object): void {},
};
