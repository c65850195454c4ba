/*
 * Builds the friend page for the given `type` and pairs the panel and its chat with a worker each.
 */
import type { ScenePage } from '../../common';
import { FriendChatGraphWorker } from './chat/chatWorker';
import { FriendPanel } from './friendPanel';
import { FriendGraphWorker } from './friendWorker';

export default function friendPage(type: number): ScenePage {
  const panel = new FriendPanel(type);
  return { panel, workers: [new FriendGraphWorker(panel), new FriendChatGraphWorker(panel.chat)] };
}
