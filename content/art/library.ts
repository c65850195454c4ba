import { defineAtlas, picture } from '../../tools/art/recipe';
import { at, button, icon, ribbon, text } from './kit';

export const library = defineAtlas('library', {
  'btnclose.png': picture(52, 52, button(52, 52, { tone: 'red' }) + at(12, 9, icon(28, 'close'))),
  'test.png': picture(200, 60, (say) => ribbon(200, 60) + text(100, 40, say('胜利', 'Victory'), 34)),
});
