// Every command of package.json starts here, so that each works on a fresh clone: it installs, builds what is out of date,
// then does its work. Plain JavaScript, since nothing is installed yet when it starts.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
// Imported as a whole: an old Node lacks `parseArgs`, and would fail here before `checkNode` can say that it is too old.
import util from 'node:util';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');
process.chdir(root);
const [command = 'start', ...args] = process.argv.slice(2);

/** Runs a package's script through Node, since the shortcuts in `.bin` are no programs on Windows. */
const script = (file, ...rest) => [process.execPath, [join('node_modules', file), ...rest]];
const tsx = (file, ...rest) => [process.execPath, ['--import', 'tsx', file, ...rest]];

const { stdout } = process;
/** In a terminal, clears the line that shows the progress. */
const clearLine = stdout.isTTY ? '\r\x1b[K' : '';

const run = (label, [program, programArgs], quiet = false) =>
  new Promise((done, fail) => {
    const started = Date.now();
    const child = spawn(program, programArgs, { stdio: quiet ? ['ignore', 'pipe', 'pipe', 'ipc'] : 'inherit' });
    const output = [];
    for (const stream of [child.stdout, child.stderr]) stream?.on('data', (part) => output.push(part));
    // Numbers are progress: the first start draws all pictures, which takes minutes. The TypeScript loader sends other messages.
    child.on('message', (part) => {
      if (clearLine && typeof part === 'number') stdout.write(`${clearLine}  ${label}: ${Math.floor(part * 100)} %`);
    });
    child.on('error', fail);
    child.on('exit', (code, signal) => {
      // A process that was killed, for instance when memory ran out, has no exit code.
      if (code !== 0) {
        stdout.write(clearLine);
        stdout.write(Buffer.concat(output));
        fail(new Error(`${label} failed${signal ? `: ended by ${signal}` : ''}`));
      } else {
        if (quiet) console.log(`${clearLine}  ${label} (${((Date.now() - started) / 1000).toFixed(1)} s)`);
        done();
      }
    });
  });

/** Passes signals for this process on to the server, which itself says why it has ended. */
function serve(...rest) {
  const child = spawn(...tsx('server/main.ts', ...rest), { stdio: 'inherit' });
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => child.kill(signal));
  child.on('exit', (code) => process.exit(code ?? 1));
}

function stop(sentence) {
  console.error(sentence);
  process.exit(2);
}

function checkNode() {
  const needed = JSON.parse(readFileSync('package.json', 'utf8')).engines.node.slice(2);
  const { node } = process.versions;
  if (node.localeCompare(needed, 'en', { numeric: true }) < 0) stop(`Node.js ${needed} or later is needed; this is ${node}.`);
}

/** Checks the server's options before the build; the server itself reads them only afterwards. */
function checkOptions() {
  const value = { type: 'string' };
  try {
    util.parseArgs({ args, options: { port: value, host: value, data: value } });
  } catch (error) {
    stop(`${error.message.split('. ')[0]}. There are --port, --host and --data.`);
  }
}

function install() {
  const stamp = 'node_modules/.package-lock.json';
  if (existsSync(stamp) && statSync(stamp).mtimeMs >= statSync('package-lock.json').mtimeMs) return;
  console.log('Installing packages');
  // No package needs its install script, and npm would warn about every one that is not approved.
  const { status } = spawnSync('npm', ['ci', '--include=dev', '--ignore-scripts', '--no-audit', '--no-fund'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) process.exit(status ?? 1);
}

const messages = () => run('messages', tsx('tools/messages/build.ts'), true);

async function build() {
  console.log('Building');
  await Promise.all([
    messages().then(() => run('tables', tsx('tools/tables/build.ts'), true)),
    run('sounds', tsx('tools/sound/build.ts'), true),
  ]);
  await run('pictures', tsx('tools/art/build.ts'), true);
}
const check = () =>
  Promise.all([
    run('types', script('typescript/bin/tsc'), true),
    run('types for browsers', script('typescript/bin/tsc', '-p', 'src'), true),
    run('lint', script('@biomejs/biome/bin/biome', 'check', '--error-on-warnings', '.'), true),
  ]);
/** Checks the types of the operator's settings: the server would ignore a misspelt name. */
const settings = () => {
  const flags = ['--ignoreConfig', '--noEmit', '--strict', '--skipLibCheck', '--module', 'preserve', '--target', 'es2022'];
  return run('settings', script('typescript/bin/tsc', ...flags, 'server/settings.ts'), true);
};
const page = () => run('page', script('vite/bin/vite.js', 'build', '--logLevel', 'warn'), true);

const commands = {
  async start() {
    await build();
    await settings();
    await page();
    serve(...args);
  },
  async dev() {
    await build();
    await settings();
    serve('--dev', ...args);
  },
  async check() {
    await messages();
    await check();
  },
  async test() {
    await build();
    await check();
    await page();
    await run('browser', tsx('test/browser/install.ts'), true);
    await run('tests', script('vitest/vitest.mjs', 'run', ...args));
  },
  async art() {
    await messages();
    await run('pictures', tsx('tools/art/build.ts', ...args));
  },
  async shot() {
    await build();
    await run('screenshot', tsx('tools/shot.ts', ...args));
  },
  async roam() {
    await build();
    await run('roam', tsx('tools/roam.ts', ...args));
  },
  async bench() {
    await build();
    await page();
    await run('bench', tsx('tools/bench/main.ts', ...args));
  },
};

checkNode();
if (!commands[command]) stop(`Unknown command ${command}; there are: ${Object.keys(commands).join(', ')}`);
if (['start', 'dev'].includes(command)) checkOptions();
install();
commands[command]().catch((error) => {
  console.error(error.message);
  process.exit(1);
});
