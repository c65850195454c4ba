import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';
import { networkInterfaces } from 'node:os';
import { fileURLToPath } from 'node:url';
import { type WebSocket, WebSocketServer } from 'ws';
import { Language } from '../src/protocol';
import { loadTables } from '../src/tables/loadTables';
import type { Peer } from './connection';
import { serveFiles, serveVersions, versionsIn } from './static';
import { createWorld, type World, type WorldOptions } from './world';

export interface HostOptions extends WorldOptions {
  /** 0 takes any free port. */
  port: number;
  /** How many of the following ports will do when that one is taken. */
  sparePorts?: number;
  /** The address to listen on; only this machine is served unless it is given. */
  listenOn?: string;
  /** A socket is pinged that often, and dropped when it has not answered by the next time. */
  pingTime?: number;
  /** With `dev`: the page does not reload when its code changes. */
  noReload?: boolean;
}

export interface Host {
  world: World;
  address: string;
  close(): Promise<void>;
}

const root = fileURLToPath(new URL('..', import.meta.url));
const loopback = '127.0.0.1';
const stepTime = 50;
const largestFrame = 64 * 1024;
/** A client with this many unsent bytes is dead or malicious, and is dropped. */
const largestBacklog = 4 * 1024 * 1024;
/** Requests of one connection that wait behind an unanswered one. Browsers send none. */
const mostPipelined = 8;

/**
 * One port for the page, its resources, the web addresses and both sockets. For development the page comes from its
 * sources and reloads when they change.
 */
export async function startServer(options: HostOptions): Promise<Host> {
  loadTables('zh', `${root}build/res`);
  const world = createWorld(options);
  const pipelined = new WeakMap<Socket, number>();
  const http = createServer((request, response) => {
    const fail = (error: unknown) => {
      console.error(error);
      if (response.headersSent) response.destroy();
      else response.writeHead(500).end();
    };
    const begin = () => void answer(request, response).catch(fail);
    if (response.socket) return begin();
    const { socket } = request;
    pipelined.set(socket, (pipelined.get(socket) ?? 0) + 1);
    if (pipelined.get(socket)! > mostPipelined) socket.destroy();
    response.once('socket', () => {
      pipelined.set(socket, pipelined.get(socket)! - 1);
      begin();
    });
  });
  const vite = options.dev ? await startVite(http, options.noReload) : undefined;
  const versions = versionsIn(`${root}build/res`);
  const pages = vite ? [vite.middlewares] : [serveFiles(`${root}build/web`), serveFiles(`${root}build/res`, versions)];
  const sources = [serveVersions(versions), ...pages];

  async function answer(request: IncomingMessage, response: ServerResponse) {
    response.setHeader('X-Content-Type-Options', 'nosniff');
    const visitor = visitorOf(request, world.game.realm.settings.proxies);
    const reply = await world.request({ url: request.url ?? '/', visitor, ...reachedAt(request) });
    if (reply) {
      response.writeHead(200, { 'Content-Type': reply.type, 'Cache-Control': 'no-store', 'Access-Control-Allow-Origin': '*' });
      response.end(reply.body);
      return;
    }
    const serveFrom = (index: number) => {
      if (sources[index]) sources[index](request, response, () => serveFrom(index + 1));
      else response.writeHead(404, { 'Content-Type': 'text/plain' }).end('Not found');
    };
    serveFrom(0);
  }

  const sockets = new WebSocketServer({ noServer: true, maxPayload: largestFrame });
  const unanswered = new WeakSet<WebSocket>();
  http.on('upgrade', (request, socket, head) => {
    if (/^\/(game|battle)(\/|$)/.test(request.url ?? '')) {
      sockets.handleUpgrade(request, socket, head, (client) => {
        client.on('pong', () => unanswered.delete(client));
        attach(world, client, request);
      });
    } else if (!vite) socket.destroy();
  });

  function dropDeadSockets() {
    for (const client of sockets.clients) {
      if (unanswered.has(client)) client.terminate();
      else client.ping();
      unanswered.add(client);
    }
  }

  function step() {
    try {
      world.step();
    } catch (error) {
      console.error('A step of the servers failed:', error);
    }
  }

  await listen(http, options);
  const timers = [setInterval(step, stepTime), setInterval(dropDeadSockets, options.pingTime ?? 20_000)];
  return {
    world,
    address: addressOf(http.address() as AddressInfo),
    async close() {
      for (const timer of timers) clearInterval(timer);
      // The players must be logged out, and that must be written, before the store is closed.
      const gone = [...sockets.clients].map((client) => new Promise((resolve) => client.once('close', resolve)));
      for (const client of sockets.clients) client.terminate();
      await Promise.all([...gone, vite?.close()]);
      await new Promise((resolve) => {
        http.close(resolve);
        http.closeAllConnections();
      });
    },
  };
}

/** For a server on every interface, this machine's address in its network: the one that a phone can open. */
function addressOf({ address, port }: AddressInfo): string {
  const isEverywhere = address === '0.0.0.0' || address === '::';
  const outer = Object.values(networkInterfaces())
    .flat()
    .find((one) => one?.family === 'IPv4' && !one.internal);
  const name = isEverywhere ? (outer?.address ?? loopback) : address;
  return `http://${name === loopback ? 'localhost' : name.includes(':') ? `[${name}]` : name}:${port}`;
}

function attach(world: World, client: WebSocket, request: IncomingMessage) {
  const peer: Peer = {
    ...reachedAt(request),
    send(frame, arrived) {
      if (client.readyState !== client.OPEN) return;
      if (client.bufferedAmount > largestBacklog) return client.terminate();
      client.send(frame);
      if (!arrived) return;
      client.once('pong', arrived);
      client.ping();
    },
    close: () => client.close(),
  };
  const receiver = world.connect(request.url ?? '', peer);
  client.on('message', (data, isBinary) => {
    if (isBinary) receiver.receive(data as Buffer);
    else client.close(1003);
  });
  // Each ping is answered, whether or not the client reads.
  client.on('ping', () => client.bufferedAmount > largestBacklog && client.terminate());
  client.on('close', () => receiver.closed());
  client.on('error', () => client.terminate());
}

/** The network address of the visitor. Anybody can send `x-forwarded-for`, so only what known proxies have added counts. */
function visitorOf({ headers, socket }: IncomingMessage, proxies: string[]): string {
  const plain = (address = '') => address.trim().replace(/^::ffff:/, '');
  const known = [plain(socket.localAddress), ...proxies];
  const hops = [...`${headers['x-forwarded-for'] ?? ''}`.split(',').filter(Boolean), socket.remoteAddress].map(plain);
  return hops.findLast((address) => !known.includes(address)) ?? hops[0];
}

const isHere = (host: string) => /^(localhost|127\.[\d.]+|\[::1\])(:|$)/.test(host);

/** Host and scheme that the browser uses. A proxy may hide them, but the page's address tells, unless it is another server's. */
function reachedAt({ headers }: IncomingMessage) {
  const { host = '' } = headers;
  const [, scheme, site = ''] = /^(https?):\/\/([\w.:[\]-]+)/.exec(headers.origin ?? headers.referer ?? '') ?? [];
  const isOwn = site === host || (isHere(host) && site !== '' && !isHere(site));
  return {
    host: isOwn ? site : /^[\w.:[\]-]+$/.test(host) ? host : 'localhost',
    secure: isOwn ? scheme === 'https' : headers['x-forwarded-proto'] === 'https',
    language: languageOf(headers['accept-language']),
  };
}

function languageOf(accepted = 'zh'): number {
  if (!/^zh/i.test(accepted)) return Language.english;
  return /^zh-(TW|HK|MO|Hant)/i.test(accepted) ? Language.traditional : Language.simplified;
}

async function startVite(server: Server, noReload = false) {
  const { createServer: createVite } = await import('vite');
  const reloading = noReload ? { hmr: false, ws: false as const, watch: null } : { ws: { server } };
  return createVite({ root, server: { middlewareMode: true, ...reloading }, appType: 'spa' });
}

async function listen(server: Server, { port, sparePorts = 0, listenOn = loopback }: HostOptions) {
  for (let next = port; !server.listening; next++) {
    try {
      await once(server.listen(next, listenOn), 'listening');
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE' || next === port + sparePorts) throw error;
    }
  }
}
