/*
 * Shows short notices one after another in the top effect layer. `addMsg` queues a text and
 * `showNext` starts a strip unless another is still entering; after `enterTime` a timer calls
 * `entered`, which clears `entering` and tries the next text. The queue and the flag are shared by
 * all callers.
 */
import { label, Node, picture, timers, tween } from '../engine';
import { app } from '../framework';

const longestQueue = 10;
const enterTime = 200;
const stayTime = 1000;
const fadeTime = 300;
const gap = 20;

class ScrollTips extends Node {
  constructor(text: string) {
    super(null, { touchable: false });
    const strip = picture(this, { src: 'library/scroll_tip_bg.png' });
    const caption = label(this, { text, look: 'value', align: 'center', valign: 'middle', overflow: 'clip' });
    const grow = () => {
      this.resize(strip.width, strip.height);
      caption.resize(strip.width, strip.height);
    };
    strip.on('ready', grow);
    grow();
  }
}

let entering = false;
const waiting: string[] = [];
const shown = new Set<ScrollTips>();

/** Shows a short notice: it rises to the middle of the screen, pushes earlier ones up and fades. */
export function addMsg(text: string): void {
  waiting.push(text);
  // Drops the oldest text still waiting; strips already on the screen don't count.
  if (waiting.length > longestQueue) waiting.shift();
  showNext();
}

function showNext(): void {
  if (entering || !waiting.length) return;
  entering = true;
  for (const strip of shown) {
    // Faded strips leave the set only here, when the next notice starts.
    if (strip.destroyed) shown.delete(strip);
    else tween(strip).to({ centerY: strip.centerY! - strip.height - gap }, enterTime);
  }
  const strip = new ScrollTips(waiting.shift()!);
  shown.add(strip);
  strip.set({ centerX: 0, centerY: 300 });
  app.topEffectLayer.add(strip);
  tween(strip)
    .to({ centerY: 0 }, enterTime)
    .wait(stayTime)
    .to({ alpha: 0 }, fadeTime)
    .call(() => strip.destroy());
  timers.once(enterTime, shown, entered);
}

function entered(): void {
  entering = false;
  showNext();
}
