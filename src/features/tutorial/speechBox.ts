import { label, type Node, picture, timers, tween } from '../../engine';
import { AppConfig } from '../../tables';

const height = 162;
const margin = 30;
const arrowRoom = 70;
/** The arrow goes up so far and down again, a pixel every second frame. */
const bob = 20;

/** Pip, the butler, has something to say. */
export function speechBox(parent: Node, text: string): void {
  const pip = picture(parent, { src: `${AppConfig.BG_URL}npc.png`, left: 0, bottom: 180 });
  const width = parent.width - 2 * margin;
  const bubble = picture(parent, { src: 'library/converbg.png', slice: '20,20,20,20', width, height, centerX: 0, bottom: 70 });
  const room = { x: margin, y: 14, width: width - margin - arrowRoom, height: height - 28 };
  label(bubble, { text, size: 27, color: '#37444c', ...room, valign: 'middle', wrap: true, leading: 6, overflow: 'shrink' });
  const arrow = picture(bubble, { src: 'library/chatarrow.png', right: 24, bottom: bob });
  let step = 0;
  timers.loopFrames(2, arrow, () => {
    step = (step + 1) % (2 * bob);
    arrow.bottom = bob + (step < bob ? step : 2 * bob - step);
  });
  tween(pip).from({ left: -30, alpha: 0 }, 200);
}
