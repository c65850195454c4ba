import { label, type Node, picture, timers, tween } from '../../engine';
import { AppConfig, ColorEnum, type TutorDataVo } from '../../tables';

const height = 162;
const margin = 30;
const arrowRoom = 70;
/** How far the arrow goes up and down again, by a pixel every second frame. */
const bob = 20;

const usualBottom = 70;
const butlerAbove = 110;

/** Pip, the butler, explains something. A row's `posit` keeps the speech box off what it explains. */
export function speechBox(parent: Node, { content: text, posit }: TutorDataVo): void {
  const bottom = posit < 0 ? usualBottom : posit;
  const butler = picture(parent, { src: `${AppConfig.BG_URL}npc.png`, left: 0, bottom: bottom + butlerAbove });
  const width = parent.width - 2 * margin;
  const bubble = picture(parent, { src: 'library/converbg.png', slice: '20,20,20,20', width, height, centerX: 0, bottom });
  const room = { x: margin, y: 14, width: width - margin - arrowRoom, height: height - 28 };
  label(bubble, {
    text,
    size: 27,
    color: ColorEnum.COLOR_WORD_TEXT,
    ...room,
    valign: 'middle',
    wrap: true,
    leading: 6,
    overflow: 'shrink',
  });
  const arrow = picture(bubble, { src: 'library/chatarrow.png', right: 24, bottom: bob });
  let step = 0;
  timers.loopFrames(2, arrow, () => {
    step = (step + 1) % (2 * bob);
    arrow.bottom = bob + (step < bob ? step : 2 * bob - step);
  });
  tween(butler).from({ left: -30, alpha: 0 }, 200);
}
