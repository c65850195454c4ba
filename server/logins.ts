import type { Accounts } from './accounts';
import { RateLimiters } from './connection';

const mostWaitingEach = 40;

/** Whether a request comes from this machine: from its owner, or from a proxy that does not say for whom it asks. */
const isLocal = (visitor: string) => /^(127\.|::1$)/.test(visitor);

/**
 * Checks passwords one at a time, since each check takes up a thread that also reads files. Visitors take turns, and wrong
 * passwords slow down only the visitor who sent them, so that nobody can lock another out.
 */
export class Logins {
  private queue: Promise<unknown> = Promise.resolve();
  private readonly visitors = new Map<string, { last: Promise<unknown>; waiting: number }>();
  private readonly mistakeLimits = new RateLimiters<string>(5, 1 / 10);
  /** A log-in with a new name opens an account, which is kept for good. */
  private readonly newcomerLimits = new RateLimiters<string>(500, 1 / 60);

  constructor(
    private readonly accounts: Accounts,
    private readonly now: () => number,
  ) {}

  /** `visitor` is the network address that the request comes from. */
  async check(visitor: string, name: string, password: string): Promise<{ token: string } | 'wrong' | 'tooOften'> {
    const own = this.visitors.get(visitor) ?? { last: Promise.resolve(), waiting: 0 };
    if (own.waiting >= mostWaitingEach) return 'tooOften';
    this.visitors.set(visitor, own);
    own.waiting++;
    const turn = own.last.then(async () => {
      const limit = this.mistakeLimits.of(`${visitor} ${name}`);
      if (!limit.allows(this.now())) return 'tooOften' as const;
      const isLimited = !this.accounts.has(name) && !isLocal(visitor);
      if (isLimited && !this.newcomerLimits.of(visitor).take(this.now())) return 'tooOften' as const;
      const token = await this.inTurn(() => this.accounts.logIn(name, password));
      if (token) return { token };
      limit.take(this.now());
      return 'wrong' as const;
    });
    own.last = turn.catch(() => {});
    try {
      return await turn;
    } finally {
      if (--own.waiting === 0) this.visitors.delete(visitor);
    }
  }

  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    const result = this.queue.then(work);
    this.queue = result.catch(() => {});
    return result;
  }
}
