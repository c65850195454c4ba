/** What the lower layers need of those above them. */
export interface UpperLayers {
  /** Whether opened modules, windows and replies are written to the console. */
  logs(): boolean;
  /** The folder of the module atlases. */
  atlasRoot(): string;
  /** The busy spinner, which also locks the stage: for at most so many seconds, if any are given. */
  busy(key: string, isOn: boolean, seconds?: number): void;
  /** Tells the player that a module's code did not arrive. */
  loadingFailed(): void;
  /** Tells the player that answers are slow. */
  weakNetwork(): void;
  /** The game server's address and the player's log-in token, for what is asked of it by HTTP. */
  server(): { address: string; token: string };
  /** Plays an effect, unless the player has switched them off. */
  playSound(name: string): void;
}

export let upperLayers: UpperLayers;

export function setUpperLayers(given: UpperLayers): void {
  upperLayers = given;
}
