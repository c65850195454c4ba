/** What the framework needs of the layers above it; they fill it in when the client starts. */
export const host = {
  /** Writes opened modules and windows to the console. */
  log: false,
  /** The folder of the module atlases. */
  atlasRoot: (): string => 'res/atlas/',
  /** Tells the player something in passing. */
  say: (text: string): void => console.info(text),
  /** The busy spinner, which also locks the stage: for at most so many seconds, if any are given. */
  busy: (_key: string, _on: boolean, _seconds?: number): void => {},
};
