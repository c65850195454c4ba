import { label, type Node, picture, timers, tween } from '../../engine';
import { AppConfig } from '../../tables';

const height = 162;
const margin = 30;
const leading = 10;
/** The arrow goes up so far and down again, a pixel every second frame. */
const bob = 20;

/** Pip, the butler, has something to say. */
export function speechBox(parent: Node, text: string): void {
  const pip = picture(parent, { src: `${AppConfig.BG_URL}npc.png`, left: 0, bottom: 180 });
  const width = parent.width - 2 * margin;
  const bubble = picture(parent, { src: 'library/converbg.png', slice: '20,20,20,20', width, height, centerX: 0, bottom: 70 });
  const words = label(bubble, { text, size: 27, color: '#000000', x: margin, width: width - 2 * margin, wrap: true, leading });
  words.y = (height - words.textHeight) / 2;
  const arrow = picture(bubble, { src: 'library/chatarrow.png', right: 50, bottom: bob });
  let step = 0;
  timers.loopFrames(2, arrow, () => {
    step = (step + 1) % (2 * bob);
    arrow.bottom = bob + (step < bob ? step : 2 * bob - step);
  });
  tween(pip).from({ left: -30, alpha: 0 }, 200);
}
