import { upperLayers } from '../upperLayers';

/** The phone's own code, where there is one: reached by name, it answers through the global function `sdkCallback`. */
export interface NativeBridge {
  os: 'ios' | 'android';
  call(name: string, argument?: string | number): void;
  /** Takes away the picture that the phone shows until the client can draw. */
  hideSplash?(): void;
  onBackKey?(handler: () => void): void;
}

/** What the data workers need of the runtime. Hosts and tests put theirs in place of the browser's. */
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
  /** Keeps the player's trophies where a mini-game host compares friends. */
  saveScore: undefined as ((score: number) => void) | undefined,
};

/** The busy spinner under a key, for at most so many seconds; 0 sets no limit. */
export const startBusy = (key: string | number, seconds = 0): void => upperLayers.busy(`${key}`, true, seconds);
export const stopBusy = (key: string | number): void => upperLayers.busy(`${key}`, false);
