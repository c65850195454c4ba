import { hooks } from '../hooks';

/** The phone's native code: its functions are called by name and answer through the global function `sdkCallback`. */
export interface NativeBridge {
  os: 'ios' | 'android';
  call(name: string, argument?: string | number): void;
  /** Removes the splash picture that the phone shows until the client can draw. */
  hideSplash?(): void;
  onBackKey?(handler: () => void): void;
}

/** What the data workers need from the browser. Hosts and tests replace these functions with their own. */
export const platform = {
  openSocket: (url: string): WebSocket => new WebSocket(url),
  fetch: (url: string, options: RequestInit): Promise<Response> => fetch(url, options),
  addScript(url: string, done: () => void): object {
    const script = document.createElement('script');
    script.src = url;
    script.onload = script.onerror = () => {
      script.remove();
      done();
    };
    document.head.append(script);
    return script;
  },
  /** The script that is running right now. */
  currentScript: (): object | null => document.currentScript,
  hidden: (): boolean => globalThis.document?.hidden === true,
  bridge: (): NativeBridge | undefined => (globalThis as { nativeBridge?: NativeBridge }).nativeBridge,
  /** Reports the player's trophies to a mini-game host that compares friends. */
  saveScore: undefined as ((score: number) => void) | undefined,
};

/** Shows the busy spinner under a key, for at most `seconds`; 0 sets no limit. */
export const startBusy = (key: string | number, seconds = 0): void => hooks.setBusy(`${key}`, true, seconds);
export const stopBusy = (key: string | number): void => hooks.setBusy(`${key}`, false);
