/** Prints one line of the table. A budget that is missed is marked, and fails the command. */
export function report(what: string, measured: string, budget: string, holds: boolean): void {
  console.log(`${holds ? 'ok    ' : 'MISSED'}  ${what.padEnd(50)}${measured.padEnd(44)}${budget}`);
  if (!holds) process.exitCode = 1;
}

export const megabytes = (bytes: number): number => bytes / 2 ** 20;
