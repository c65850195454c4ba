import type { Accounts } from './accounts';
import { RateLimiters } from './connection';

const mostWaitingEach = 40;

/**
 * Checks passwords one at a time, since each check takes up a thread that also reads files. Visitors take turns, and wrong
 * passwords slow down only the visitor who sent them, so that nobody can lock another out.
 */
export class Logins {
  private queue: Promise<unknown> = Promise.resolve();
  private readonly visitors = new Map<string, { last: Promise<unknown>; waiting: number }>();
  private readonly mistakeLimits = new RateLimiters<string>(5, 1 / 10);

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
