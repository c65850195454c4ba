import type { GraphWorker } from '../framework';
import { onReply } from '../model';
import type { CommandName, Reply } from '../protocol';
import { addMsg } from './windows/messages';

/**
 * What happens to a reply whose status is not 0. 'told': only its text is shown, as a floating message. 'ignored': nothing.
 * 'drawn': it is handled like any other reply.
 */
export type Refusal = 'told' | 'ignored' | 'drawn';

export interface AcceptedOptions {
  /** 'told' unless stated. */
  refusal?: Refusal;
  /** Runs after a refusal that was told or ignored. */
  onRefused?: () => void;
  /** Replies that arrive while this is false are skipped. */
  when?: () => boolean;
}

/** Calls `handler` with each accepted reply to a command; `refusal` decides what happens to the others. */
export function onAccepted<C extends CommandName>(
  worker: GraphWorker,
  command: C,
  handler: (reply: Reply<C>) => void,
  { refusal = 'told', onRefused, when = () => true }: AcceptedOptions = {},
): void {
  onReply(worker, command, (reply) => {
    if (!when()) return;
    const { status = 0, info = '' } = reply as { status?: number; info?: string };
    if (!status || refusal === 'drawn') {
      handler(reply);
      return;
    }
    if (refusal === 'told') addMsg(info);
    onRefused?.();
  });
}
