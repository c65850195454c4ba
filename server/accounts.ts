import { createHash, randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import { type RecordGroup, RecordOwner, type Records } from './records';

const derive = promisify(scrypt) as (password: string, salt: string, length: number) => Promise<Buffer>;

export interface Account {
  uid: number;
  name: string;
  salt: string;
  password: string;
  /** Digest of the token that the last log-in handed out. */
  token: string;
}

export class Accounts {
  /** Called when an account gets a new token, so that connections made with the old one can be closed. */
  onLogIn?: (uid: number) => void;
  private readonly kept: RecordGroup<Account>;
  private readonly byUid = new Map<number, Account>();
  private readonly byName = new Map<string, Account>();
  private lastUid = 10000;

  constructor(private readonly records: Records) {
    this.kept = records.of(RecordOwner.accounts);
    for (const account of this.kept.all()) this.add(account);
  }

  get(uid: number) {
    return this.byUid.get(uid);
  }

  has(name: string) {
    return this.byName.has(name);
  }

  all() {
    return this.byUid.values();
  }

  /** The first log-in with a new name opens the account. Returns a token, or nothing when the password is wrong. */
  async logIn(name: string, password: string): Promise<string | undefined> {
    const salt = this.byName.get(name)?.salt || randomBytes(16).toString('hex');
    const digest = (await derive(password, salt, 32)).toString('hex');
    return this.records.transaction(() => {
      // Another request may have opened the account meanwhile. Its salt differs, so this log-in fails.
      const account = this.byName.get(name) ?? this.open(name, salt, digest);
      return account.salt === salt && same(account.password, digest) ? this.newToken(account) : undefined;
    });
  }

  newToken({ uid }: Account): string {
    const secret = randomBytes(24).toString('hex');
    this.kept.find(uid)!.token = hash(secret);
    this.records.afterCommit(() => this.onLogIn?.(uid));
    return `${uid}.${secret}`;
  }

  /** The account of a simulated player; no password opens it. */
  resident(name: string): { account: Account; isNew: boolean } {
    const known = this.byName.get(name);
    return { account: known ?? this.open(name, '', ''), isNew: known === undefined };
  }

  byToken(token: string): Account | undefined {
    const [uid, secret] = token.split('.', 2);
    const account = this.byUid.get(Number(uid));
    return account && secret && same(account.token, hash(secret)) ? account : undefined;
  }

  private open(name: string, salt: string, password: string) {
    const uid = this.lastUid + 1;
    const account = this.kept.get(uid, () => ({ uid, name, salt, password, token: '' }));
    this.add(account);
    this.records.onRollback(() => {
      this.byUid.delete(uid);
      this.byName.delete(name);
    });
    return account;
  }

  private add(account: Account) {
    this.byUid.set(account.uid, account);
    this.byName.set(account.name, account);
    this.lastUid = Math.max(this.lastUid, account.uid);
  }
}

const hash = (text: string) => createHash('sha256').update(text).digest('hex');
const same = (a: string, b: string) => a.length === b.length && timingSafeEqual(Buffer.from(a), Buffer.from(b));
