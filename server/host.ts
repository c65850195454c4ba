import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { type WebSocket, WebSocketServer } from 'ws';
import { loadTables } from '../src/tables/node';
import type { Peer } from './connection';
import { serveFile } from './static';
import { versionTable } from './versions';
import { createWorld, type World, type WorldOptions } from './world';

export interface HostOptions extends WorldOptions {
  /** 0 takes any free port. */
  port: number;
  /** With `dev`: the page stays as it was opened while its code changes. */
  still?: boolean;
}

export interface Host {
  world: World;
  address: string;
  close(): Promise<void>;
}

const root = fileURLToPath(new URL('..', import.meta.url));
const stepTime = 50;
const largestFrame = 64 * 1024;
/** A client that lets this much pile up is gone or means no good. */
const largestBacklog = 4 * 1024 * 1024;

/**
 * One port for the page, its resources, the web addresses and both sockets. For development the page comes from its
 * sources and reloads when they change, and only this machine is served.
 */
export async function startServer(options: HostOptions): Promise<Host> {
  loadTables('zh', `${root}build/res`);
  const world = createWorld(options);
  const http = createServer((request, response) => {
    answer(request, response).catch((error) => {
      console.error(error);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    });
  });
  const vite = options.dev ? await startVite(http, options.still) : undefined;

  async function answer(request: IncomingMessage, response: ServerResponse) {
    response.setHeader('X-Content-Type-Options', 'nosniff');
    const versions = await versionTable(`${root}build/res`, request.url ?? '');
    if (versions !== undefined) {
      response.writeHead(200, { 'Content-Type': 'text/plain; charset=utf-8', 'Cache-Control': 'no-store' }).end(versions);
      return;
    }
    const reply = await world.request({ url: request.url ?? '/', ...reachedAt(request) });
    if (reply) {
      response.writeHead(200, { 'Content-Type': reply.type, 'Cache-Control': 'no-store', 'Access-Control-Allow-Origin': '*' });
      response.end(reply.body);
    } else if (vite) {
      vite.middlewares(request, response, () => response.writeHead(404).end());
    } else if (!(await serveFile([`${root}build/web`, `${root}build/res`], request, response))) {
      response.writeHead(404, { 'Content-Type': 'text/plain' }).end('Not found');
    }
  }

  const sockets = new WebSocketServer({ noServer: true, maxPayload: largestFrame });
  http.on('upgrade', (request, socket, head) => {
    if (/^\/(game|battle)(\/|$)/.test(request.url ?? '')) {
      sockets.handleUpgrade(request, socket, head, (client) => attach(world, client, request));
    } else if (!vite) socket.destroy();
  });

  await listen(http, options.port, options.dev ? 'localhost' : undefined);
  const timer = setInterval(() => world.step(), stepTime);
  return {
    world,
    address: `http://localhost:${(http.address() as AddressInfo).port}`,
    async close() {
      clearInterval(timer);
      for (const client of sockets.clients) client.terminate();
      await vite?.close();
      await new Promise((resolve) => {
        http.close(resolve);
        http.closeAllConnections();
      });
    },
  };
}

function attach(world: World, client: WebSocket, request: IncomingMessage) {
  const peer: Peer = {
    ...reachedAt(request),
    send(frame) {
      if (client.readyState !== client.OPEN) return;
      if (client.bufferedAmount > largestBacklog) client.terminate();
      else client.send(frame);
    },
    close: () => client.close(),
  };
  const receiver = world.connect(request.url ?? '', peer);
  client.on('message', (data, isBinary) => {
    if (isBinary) receiver.receive(data as Buffer);
    else client.close(1003);
  });
  client.on('close', () => receiver.closed());
  client.on('error', () => client.terminate());
}

function reachedAt(request: IncomingMessage) {
  const host = request.headers.host ?? '';
  return {
    host: /^[\w.:[\]-]+$/.test(host) ? host : 'localhost',
    secure: request.headers['x-forwarded-proto'] === 'https',
    language: languageOf(request.headers['accept-language']),
  };
}

const languageOf = (accepted = 'zh') => (!/^zh/i.test(accepted) ? 3 : /^zh-(TW|HK|MO|Hant)/i.test(accepted) ? 2 : 1);

async function startVite(server: Server, still = false) {
  const { createServer: createVite } = await import('vite');
  const reloading = still ? { hmr: false, ws: false as const, watch: null } : { ws: { server } };
  return createVite({ root, server: { middlewareMode: true, ...reloading }, appType: 'spa' });
}

function listen(server: Server, port: number, address?: string) {
  return new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, address, () => {
      server.off('error', reject);
      resolve();
    });
  });
}
