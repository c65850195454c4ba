/*
 * Creates the shared data workers once, on import; sockets are left to their users, because each
 * one needs a protocol.
 */
import { HttpDataWorker } from './http';
import { JsonpDataWorker } from './jsonp';
import { QueueDataWorker } from './queue';
import { SDKDataWorker } from './sdk';

export { type HttpOptions, withQuery } from './http';
export { type NativeBridge, platform, startBusy, stopBusy } from './platform';
export type { QueueElement } from './queue';
export { SocketDataWorker, type SocketProtocol } from './socket';

export const queue = new QueueDataWorker('QueueDataWorker', '.queue');
export const http = new HttpDataWorker('HttpDataWorker', '.http');
export const jsonp = new JsonpDataWorker('JsonpDataWorker', '.jsonp');
/**
 * Its constructor installs the global `sdkCallback`, so importing this module is what lets native
 * messages arrive.
 */
export const sdk = new SDKDataWorker('SDKDataWorker', '.sdk');
