import { spawnSync } from 'node:child_process';
import { findChromium } from './chromium';

/** The journeys need a Chromium: on Debian as root it is installed, elsewhere one line says what to do. */
if (!findChromium()) {
  const root = process.getuid?.() === 0;
  const apt = (...args: string[]) =>
    spawnSync('apt-get', args, { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }).status === 0;
  const installed = root && apt('update', '-qq') && apt('install', '-y', '-qq', 'chromium', 'fonts-noto-cjk');
  if (!installed || !findChromium()) {
    console.error('The browser journeys need Chromium: install it, or set CHROMIUM to its full path.');
    process.exit(1);
  }
}
