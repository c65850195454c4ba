import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import { WebSocket } from 'ws';
import { type CommandName, commands, decode, encode, frameId, type Reply, type RequestFields } from '../../src/protocol';

const root = fileURLToPath(new URL('../..', import.meta.url));
/** Lets the parent ask how much processor time the server has used. */
const probe = 'data:text/javascript,process.on("message",()=>process.send(process.cpuUsage())).on("disconnect",process.exit)';

/** The real server in a process of its own, on a free port of this machine. Rejects with what it said if it does not start. */
export async function serverProcess(data: string) {
  const program = ['--import', 'tsx', '--import', probe, 'server/main.ts', '--port', '0', '--data', data];
  const child = spawn(process.execPath, program, { cwd: root, stdio: ['ignore', 'pipe', 'pipe', 'ipc'] });
  let errorOutput = '';
  child.stderr!.on('data', (text) => {
    errorOutput += text;
  });
  const ended = once(child, 'close');
  const address = await new Promise<string>((resolve, reject) => {
    child.stdout!.once('data', (text) => resolve(`http://127.0.0.1:${/:(\d+)/.exec(String(text))![1]}`));
    ended.then(() => reject(new Error(errorOutput)));
  });
  return {
    address,
    errorOutput: () => errorOutput,
    async cpuTime(): Promise<number> {
      child.send('usage');
      const [{ user, system }] = await once(child, 'message');
      return (user + system) / 1000;
    },
    /** Leaves nobody to read what the server prints. */
    closeOutput() {
      for (const output of [child.stdout!, child.stderr!]) output.destroy();
    },
    /** Returns the exit code. */
    async stop(signal: NodeJS.Signals = 'SIGTERM'): Promise<number | null> {
      child.kill(signal);
      return (await ended)[0];
    },
  };
}

export type Ask = <C extends CommandName>(command: C, fields?: RequestFields<C>) => Promise<Reply<C>>;

/** A logged-in client over a real socket. What it has asked is rejected when the socket closes. */
export async function connect(address: string, token: string): Promise<Ask> {
  const socket = new WebSocket(`${address.replace('http', 'ws')}/game`);
  const waiting: { id: number; resolve(reply: never): void; reject(error: Error): void }[] = [];
  const closed = () => new Error('The socket is closed');
  socket.on('message', (frame: Buffer) => {
    if (waiting[0]?.id === frameId(frame)) waiting.shift()!.resolve(decode(frame).message as never);
  });
  socket.on('error', () => {});
  socket.on('close', () => {
    for (const { reject } of waiting.splice(0)) reject(closed());
  });
  await once(socket, 'open');
  const ask: Ask = (command, fields) =>
    new Promise((resolve, reject) => {
      if (socket.readyState !== socket.OPEN) return reject(closed());
      waiting.push({ id: commands[command].id, resolve, reject });
      socket.send(encode(command, fields));
    });
  const { status, info } = await ask('USER_LOGIN', { token });
  if (status !== 0) throw new Error(info);
  return ask;
}
