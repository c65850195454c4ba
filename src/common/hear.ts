import type { GraphWorker } from '../framework';
import { onReply } from '../model';
import type { CommandName, Reply } from '../protocol';
import { addMsg } from './windows/messages';

/** Passes a reply on. A refusal is told to the player and changes nothing. */
export function accept<C extends CommandName>(reply: Reply<C>, done: (reply: Reply<C>) => void, refused?: () => void): void {
  const { status = 0, info = '' } = reply as { status?: number; info?: string };
  if (status) {
    addMsg(info);
    refused?.();
  } else done(reply);
}

/** Hears the replies of a command, apart from refusals. */
export function hear<C extends CommandName>(
  worker: GraphWorker,
  command: C,
  done: (reply: Reply<C>) => void,
  refused?: () => void,
): void {
  onReply(worker, command, (reply) => accept(reply, done, refused));
}
