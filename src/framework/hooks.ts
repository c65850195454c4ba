/** What the lower layers need from those above them. */
export interface Hooks {
  /** Whether opened modules, windows and replies are written to the console. */
  isLogging(): boolean;
  /** The folder of the module atlases. */
  atlasRoot(): string;
  /** Shows or hides the busy spinner, which also locks the stage; for at most `seconds`, if given. */
  setBusy(key: string, isOn: boolean, seconds?: number): void;
  /** Tells the player that a module's code did not arrive. */
  loadingFailed(): void;
  /** Tells the player that answers are slow. */
  weakNetwork(): void;
  /** The game server's address and the player's log-in token, for HTTP requests to it. */
  server(): { address: string; token: string };
  /** Plays an effect, unless the player has switched them off. */
  playSound(name: string): void;
}

export let hooks: Hooks;

export function setHooks(given: Hooks): void {
  hooks = given;
}
