import { label, Node, picture, tween } from '../../engine';
import { app } from '../../framework';

const longestQueue = 10;
const moveTime = 200;
const stayTime = 1000;
const fadeTime = 300;
const gap = 20;

class ScrollTips extends Node {
  /** How far above the middle it is to stand. */
  private raised = 0;

  constructor(text: string) {
    super(null, { touchable: false, centerX: 0, centerY: 300 });
    const caption = label(this, { text, look: 'value', align: 'center', valign: 'middle', overflow: 'shrink' });
    // The picture is transparent for 60 pixels at either end.
    const width = Math.min(780, Math.max(620, caption.textWidth + 170));
    picture(this, { src: 'library/scroll_tip_bg.png', slice: '0,96,0,96', width, height: 64, under: true });
    caption.set({ x: 84, width: width - 168, height: 64 });
    this.resize(width, 64);
  }

  enter(entered: () => void): void {
    tween(this)
      .to({ centerY: 0 }, moveTime)
      .call(entered)
      .wait(stayTime)
      .to({ alpha: 0 }, fadeTime)
      .call(() => this.destroy());
  }

  moveUp(): void {
    this.raised += this.height + gap;
    tween(this).to({ centerY: -this.raised }, moveTime);
  }
}

/** The notice on its way up. It may be gone before it has arrived, when its layer is cleared. */
let entering: ScrollTips | undefined;
const waiting: string[] = [];
const shown = new Set<ScrollTips>();

/** Shows a short notice: it rises to the middle of the screen, pushes earlier ones up and fades. */
export function addMsg(text: string): void {
  waiting.push(text);
  if (waiting.length > longestQueue) waiting.shift();
  showNext();
}

function showNext(): void {
  if ((entering && !entering.destroyed) || !waiting.length) return;
  for (const strip of shown) {
    if (strip.destroyed) shown.delete(strip);
    else strip.moveUp();
  }
  entering = new ScrollTips(waiting.shift()!);
  shown.add(entering);
  app.topEffectLayer.add(entering);
  entering.enter(() => {
    entering = undefined;
    showNext();
  });
}
