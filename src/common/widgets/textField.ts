/*
 * Lays an input over a stretched picture and returns the input, not the picture. The chosen ground
 * sets both the picture and the look of the text; `place` positions the picture, and the input is
 * inset within it.
 */
import { type Input, type InputOptions, input, type Node, type NodeOptions, picture } from '../../engine';
import { limitText } from '../format';

const grounds = {
  sheet: { src: 'library/input_bg.png', slice: '15,15,15,15', look: 'paper' },
  bar: { src: 'union/chat_input_bg.png', slice: '20,20,20,20', look: 'paper' },
  dark: { src: 'library/grid_bg_1.png', slice: '10,10,10,10', look: undefined },
} as const;
const margin = 16;

interface TextFieldOptions extends Pick<InputOptions, 'size' | 'align' | 'prompt' | 'limit' | 'allow'> {
  ground?: keyof typeof grounds;
  /** The limit of a name, for which ASCII characters count 1 and all others 2. */
  weightedLimit?: number;
}

/** A text field on its ground. */
export function textField(
  parent: Node,
  place: NodeOptions & { width: number; height: number },
  { ground = 'sheet', weightedLimit, ...inputOptions }: TextFieldOptions,
): Input {
  const { look, ...skin } = grounds[ground];
  // In a place 300 wide and 60 high, the input gets 268 by 56.
  const inside = { x: margin, width: place.width - 2 * margin, height: place.height - 4 };
  const field = input(picture(parent, { ...skin, ...place }), { look, ...inside, ...inputOptions });
  // Zero means no weighted limit, like leaving it out; `limit` goes to the input separately, so
  // both can apply.
  if (weightedLimit) {
    field.on('change', () => {
      field.text = limitText(field.text, weightedLimit);
    });
  }
  return field;
}
