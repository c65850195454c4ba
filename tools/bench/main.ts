// Measures every budget, on the built page in a real browser. With names after it, only those: npm run bench -- start
import { execFileSync } from 'node:child_process';
import { battlesPerCore } from '../../server/battle/bench';
import { loadTables } from '../../src/tables/loadTables';
import { openBrowser } from '../../test/browser/chromium';
import { art } from './art';
import { battlefield } from './battlefield';
import { report } from './budget';
import { kills, load } from './gameServer';
import { line, newcomer } from './line';
import { memory } from './memory';
import { opponents } from './opponents';
import { realBattle } from './realBattle';
import { start } from './start';

/** The best of several, since a busy machine only ever adds time. */
function tables(): void {
  // A fresh process each time, so that no run profits from what an earlier one has loaded. It gets
  // the same execArgv and must print just a number: other text becomes NaN, which misses the
  // budget.
  const once = () => Number(execFileSync(process.execPath, [...process.execArgv, 'tools/bench/tables.ts']));
  const time = Math.min(...Array.from({ length: 9 }, once));
  report('Reading all tables and texts', `${time.toFixed(0)} ms`, '50 ms', time < 50);
}

function server(): void {
  loadTables();
  const battles = battlesPerCore();
  report('Battles that one core serves in real time', `${battles}`, '500', battles >= 500);
}

/**
 * These are called without arguments, those of onPages with the shared browser.
 */
const inNode = { tables, server, opponents, load, kills };
const onPages = { start, memory, line, newcomer, art, battlefield, realBattle };
const names = Object.keys({ ...inNode, ...onPages });
const asked = process.argv.slice(2);
/**
 * A wrong name ends the command before anything is measured, with 2 rather than the 1 of a missed
 * budget.
 */
const unknown = asked.filter((name) => !names.includes(name));
if (unknown.length) {
  console.error(`Nothing is measured under ${unknown.join(', ')}; there are: ${names.join(', ')}`);
  process.exit(2);
}
/**
 * Without names everything is chosen. The order is that of the object, not of the command line:
 * asking for kills and tables runs tables first.
 */
const chosen = <T>(parts: Record<string, T>) =>
  Object.entries(parts).flatMap(([name, part]) => (!asked.length || asked.includes(name) ? [part] : []));

// One after another, so that the measurements do not compete for the processor.
for (const measure of chosen(inNode)) await measure();
const chosenPages = chosen(onPages);
if (chosenPages.length) {
  const browser = await openBrowser();
  try {
    for (const measure of chosenPages) await measure(browser);
  } finally {
    await browser.close();
  }
}
