import type { ScenePage } from '../../common';
import { FriendChatGraphWorker } from './chat/chatGraphWorker';
import { FriendGraphWorker } from './friendGraphWorker';
import { FriendPanel } from './friendPanel';

export default function friendPage(type: number): ScenePage {
  const panel = new FriendPanel(type);
  return { panel, workers: [new FriendGraphWorker(panel), new FriendChatGraphWorker(panel.chat)] };
}
