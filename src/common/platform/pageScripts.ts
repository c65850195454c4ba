import { hostPage } from './hostPage';

/** A script that some payment services need first; the page serves it. */
const supportLibrary = 'support.js';
const attempts = 3;

let isSupportLoaded = false;
/** Scripts load one after the other. */
let last: Promise<void> = Promise.resolve();

const add = (url: string): Promise<boolean> =>
  new Promise((resolve) => {
    const script = document.createElement('script');
    script.src = url;
    script.onload = () => resolve(true);
    script.onerror = () => {
      script.remove();
      resolve(false);
    };
    document.head.append(script);
  });

async function load(url: string): Promise<boolean> {
  for (let attempt = 0; attempt < attempts; attempt++) if (await add(url)) return true;
  return false;
}

interface ScriptOptions {
  /** Runs once the script is loaded, or at once if the page names none. */
  done?: () => void;
  /** Runs when the script cannot be loaded. */
  failed?: () => void;
  needsSupport?: boolean;
  mayCache?: boolean;
}

export const DynamicLoadJs = {
  /** Loads a script that the page names, such as a payment service's. */
  loadJS(name: string, { done, failed, needsSupport = false, mayCache = true }: ScriptOptions = {}): void {
    const url = hostPage.jsDic?.[name];
    if (!url) {
      done?.();
      return;
    }
    const next = async () => {
      if (needsSupport && !isSupportLoaded) isSupportLoaded = await load(supportLibrary);
      if (await load(mayCache ? url : `${url}?v=${Date.now()}`)) done?.();
      else failed?.();
    };
    last = last.then(next).catch(console.error);
  },
};
