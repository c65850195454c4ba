/**
 * Holds the interface's text and outline colours, and picks them by dice quality or union
 * position. The lookups read the short lists here by index, and a number outside a list gets its
 * first colour.
 */
const QUALITY_TEXT = ['#a7ffce', '#bae8ff', '#f4acff', '#fff17c'];
const QUALITY_STROKE = ['#29837c', '#1778af', '#763b8d', '#935f05'];
const POSITION_TEXT = ['#bae8ff', '#c76dd5', '#fff17c', '#ffadad'];

export const ColorEnum = {
  COLOR_GRAY_TEXT: '#dddddd',
  COLOR_RED_TEXT: '#ffadad',
  COLOR_GREEN_TEXT: '#a7ffce',
  COLOR_BLUE_TEXT: '#bae8ff',
  COLOR_YELLOW_TEXT: '#fff17c',
  COLOR_PURPLE_TEXT: '#c76dd5',
  COLOR_ORANGE_TEXT: '#d86d0e',
  COLOR_WORD_TEXT: '#37444c',
  COLOR_YELLOW_STROKE: '#935f05',
  COLOR_RED_STROKE: '#b7425d',
  COLOR_BLUE_STROKE: '#1778af',
  COLOR_GREEN_STROKE: '#29837c',
  COLOR_WHITE: '#ffffff',

  // Qualities count from 1: quality 3 reads index 2, '#f4acff', while 0 and 5 both give '#a7ffce'.
  getColorByDiceQuality: (quality: number) => QUALITY_TEXT[quality - 1] ?? QUALITY_TEXT[0],
  getStrokeByDiceQuality: (quality: number) => QUALITY_STROKE[quality - 1] ?? QUALITY_STROKE[0],
  /** The colour of a union position, from member (0) to leader (3). */
  getColorByOfficePosit: (position: number) => POSITION_TEXT[position] ?? POSITION_TEXT[0],
};
