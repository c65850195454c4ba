import { afterAll, afterEach, expect } from 'vitest';
import { openBrowser } from './chromium';
import { type Game, type GameOptions, openGame } from './game';

const browser = await openBrowser();
const players: Game[] = [];

/** Opens the page in a browser of its own, for the rest of the test. */
export async function visit(address: string, options?: GameOptions): Promise<Game> {
  const game = await openGame(browser, address, { ...options, hall: false });
  players.push(game);
  return game;
}

/** Another player, who has come as far as the hall. */
export async function join(address: string, options?: GameOptions): Promise<Game> {
  const game = await visit(address, options);
  await game.waitForModule('HallFactory');
  return game;
}

/** Reports what all players saw if a journey failed, and closes their pages before the next one. */
afterEach(async ({ task }) => {
  const games = players.splice(0);
  const problems = games.flatMap((game) => game.problems);
  if (task.result?.state === 'fail') {
    console.error(`"${task.name}" failed at try ${(task.result.retryCount ?? 0) + 1}: ${task.result.errors?.at(-1)?.message}`);
    for (const [index, game] of games.entries()) {
      const picture = await game.save(`failed ${task.name} ${index + 1}`);
      console.error(`${picture}\n${(await game.texts()).join(' | ')}\n${game.problems.join('\n')}`);
    }
  }
  await Promise.all(games.map(({ page }) => page.context().close()));
  expect(problems.filter((problem) => problem.startsWith('error: '))).toEqual([]);
});

afterAll(() => browser.close());
