import { Node, type Picture, picture } from '../../engine';

const badgeName = 'redImage';

/** Shows or hides the red dot at a corner of something that has news. */
export function setComponentRed(target: Node, isRed: boolean, scale = 1, offset = { x: 0, y: 0 }): void {
  const badge = target.children.find((child): child is Picture => child instanceof Node && child.name === badgeName);
  if (badge) badge.visible = isRed;
  if (badge || !isRed) return;
  const dot = picture(target, { name: badgeName, src: 'hall/newtips.png', scale, touchable: false });
  const place = () => dot.set({ right: offset.x - (dot.width * scale) / 2, top: offset.y - (dot.height * scale) / 2 });
  dot.on('ready', place);
  place();
}

/** A mark at the upper left corner, such as a discount. */
export const addComponentImage = (target: Node, src: string): Picture => picture(target, { src, touchable: false });
