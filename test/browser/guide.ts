import type { TutorBase } from '../../src/features/tutorial/tutorBase';
import type { Game } from './game';

/**
 * Touches what the tutorial points at, or drags from one thing to the other. While the tutorial only waits, taps "OK" if a window
 * shows it. Returns false once the tutorial has ended.
 */
export async function touchGuide({ page }: Game): Promise<boolean> {
  const touch = await page.evaluate(() => {
    const { AppConfig, app, onPage } = window.game;
    if (AppConfig.TUTOR_STEP === -1) return undefined;
    const step = app.tutorLayer.children.find((child): child is TutorBase => 'targets' in child);
    if (!step?.touchable) return [onPage('OK')];
    return step.targets.length > 0 ? step.targets.map((target) => onPage(target)) : [onPage(step)];
  });
  if (!touch) return false;
  const [from, to = from] = touch;
  if (from && to) {
    await page.mouse.move(from.x, from.y);
    await page.mouse.down();
    await page.mouse.move(to.x, to.y);
    await page.mouse.up();
  }
  return true;
}
