import './modules';
import { addMsg, showSingleWeak, tl } from './common';
import { host } from './framework';
import { platform } from './framework/data';
import { AppConfig } from './tables';

/** Connects the framework to the windows and settings above it. The page and the tests' client both start with this. */
export function setUp(): void {
  host.atlasRoot = () => AppConfig.RES_URL;
  host.say = addMsg;
  host.busy = (key, isOn, seconds) => (isOn ? tl.startLoad(seconds, key) : tl.stopLoad(key));
  platform.weakNetwork = showSingleWeak;
}
