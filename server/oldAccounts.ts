import { RecordOwner } from './records';
import type { Change } from './store';

type Parts = Record<string, unknown>;

const change = (owner: string | number, name: string | number, value: unknown): Change => ({
  owner: String(owner),
  name: String(name),
  text: JSON.stringify(value),
});

/** The records for an account file of earlier versions, in which the account "*" held what players have in common. */
export function recordsOfOldAccount(json: string): Change[] {
  const { game, ...account } = JSON.parse(json);
  const parts = Object.entries(game as Parts);
  if (account.name === '*') return parts.flatMap(([name, part]) => sharedRecords(name, part));
  return [change(RecordOwner.accounts, account.uid, account), ...parts.map(([name, part]) => change(account.uid, name, part))];
}

/** All unions were one record, and so were all scores of a contest. */
function sharedRecords(name: string, part: unknown): Change[] {
  if (name === 'unions') {
    const { last, unions } = part as { last: number; unions: { unionid: number }[] };
    return [change(RecordOwner.shared, name, { last }), ...unions.map((union) => change('unions', union.unionid, union))];
  }
  if (!name.startsWith('contest ')) return [change(RecordOwner.shared, name, part)];
  const { number, scores } = part as { number: number; scores: Record<number, number> };
  const total = Object.values(scores).reduce((sum, score) => sum + score, 0);
  return [
    change(RecordOwner.shared, name, { number, total }),
    ...Object.entries(scores).map(([uid, score]) =>
      change(name.replace('contest', 'scores'), uid, { uid: Number(uid), period: number, score }),
    ),
  ];
}
