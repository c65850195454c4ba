/*
 * Checks text from two sides. Line breaking and markup parsing are pure and compared by value,
 * while links, labels and numbers are exercised as real nodes. Tests that need touches or shared
 * glyph textures put their nodes on the common stage and clear it at the end, so that the next
 * test finds it empty.
 */
import { describe, expect, it, vi } from 'vitest';
import { box, digits, label, markup, pointer, stage } from '../index';
import { breakLines } from './lines';
import { parseMarkup } from './markup';

/**
 * Pieces are joined again, so a case compares only where the breaks fall. The size is fixed at 20.
 */
const linesOf = (text: string, room: number) =>
  breakLines([{ text }], 20, room).map((line) => line.pieces.map((piece) => piece.text).join(''));

describe('lines', () => {
  // In the second case '一二三' would fit into 60, but then the comma would begin a line, so '三'
  // moves down with it.
  it.each([
    ['between words, without the blank', 'one two three', 80, ['one two', 'three']],
    ['between ideographs, never before punctuation', '一二三，四五六。', 60, ['一二', '三，四', '五六。']],
    ['before the last two ideographs rather than the last', '一二三四\n五六10次', 60, ['一二', '三四', '五六', '10次']],
    ['after a hyphen within a word, not after a minus', 'ab-cdef ab -12', 50, ['ab-', 'cdef', 'ab', '-12']],
    ['at line feeds, empty lines included', 'a\n\nb', 100, ['a', '', 'b']],
    ['inside a word only if it is longer than a line', 'ab 一个abcdefghij', 60, ['ab 一', '个', 'abcde', 'fghij']],
  ])('break %s', (_, text, room, lines) => {
    expect(linesOf(text, room)).toEqual(lines);
  });
});

describe('markup', () => {
  it('reads nested styles, entities and line breaks', () => {
    // The inner run keeps the colour of the span around it, and a line break becomes a run of its
    // own.
    expect(parseMarkup("a<span color='#ff0000'>b<b>c</b></span><br/>&lt;d&gt;<font size='30' color=red>e</font>")).toEqual([
      { text: 'a' },
      { text: 'b', color: '#ff0000' },
      { text: 'c', color: '#ff0000', bold: true },
      { text: '\n' },
      { text: '<d>' },
      { text: 'e', size: 30, color: 'red' },
    ]);
    expect(parseMarkup("<span style='fontSize:28;bold:true;'>T</span>")).toEqual([{ text: 'T', size: 28, bold: true }]);
  });

  it('leaves everything else as text', () => {
    // Only the closing tag that matches no open one vanishes; the unfinished '<b' at the end stays
    // too.
    const odd = '1 < 2 <img src=x onerror=alert(1)> <script>x</script> </span> <b';
    expect(
      parseMarkup(odd)
        .map((run) => run.text)
        .join(''),
    ).toBe(odd.replace('</span>', ''));
    expect(parseMarkup("<span color='url(x)' onclick='y'>z</span>")).toEqual([{ text: 'z' }]);
    // Both names exist on every plain object by inheritance, so a bare lookup would find something
    // where nothing was defined.
    expect(parseMarkup('<b __proto__=x>&constructor;</b>')).toEqual([{ text: '&constructor;', bold: true }]);
  });

  it('reports taps on links only', () => {
    const below = box(stage, { width: 400, height: 100 });
    const text = markup(stage, { text: "read <a href='event:terms'>the terms</a>", size: 20 });
    const heard: string[] = [];
    below.on('tap', () => heard.push('below'));
    text.on('link', (address: string) => heard.push(address));
    // Pressing and releasing at one point keeps the touch within the distance that still counts as
    // a tap.
    const tap = (x: number) => {
      pointer.down(x, 12);
      pointer.up(x, 12);
    };
    tap(10);
    tap(80);
    // At 10 the tap falls on plain text and goes through to the box; at 80 the link takes it and
    // the box hears nothing.
    expect(heard).toEqual(['below', 'terms']);
    stage.clear();
  });
});

describe('label', () => {
  it('knows its size at once and keeps its anchor while the text changes', () => {
    const parent = box(null, { width: 300, height: 100 });
    const text = label(parent, { text: '12', size: 20, centerX: 0 });
    const { textWidth } = text;
    expect(text.x).toBeCloseTo((300 - textWidth) / 2);
    text.text = '1212';
    expect(text.textWidth).toBeCloseTo(textWidth * 2);
    expect(text.x).toBeCloseTo((300 - textWidth * 2) / 2);
  });

  it('counts wrapped lines and shrinks what does not fit', () => {
    const text = label(null, { text: '一二三四五六', size: 20, width: 60, wrap: true });
    // Three signs of 20 fill a line of 60, so six make two lines, each 25 high.
    expect([text.lineCount, text.textHeight]).toEqual([2, 50]);
    text.restyle({ wrap: false, overflow: 'shrink' });
    expect(text.lineCount).toBe(1);
    expect(text.textWidth).toBeLessThanOrEqual(60);
    expect(text.width).toBe(60);
    // With room for a second line it breaks before it is too small to read.
    text.height = 60;
    expect(text.lineCount).toBe(2);
  });
});

describe('numbers', () => {
  it.each(['draw', 'erase'] as const)('keep the glyphs of an old sharpness until none shows them: %s', (last) => {
    const [hidden, shown] = [12, 3].map((text) => digits(stage, { look: 'health', text }));
    const pen = { scale() {}, strokeText() {}, fillText() {} };
    vi.stubGlobal('document', { createElement: () => ({ getContext: () => pen }) });
    for (const number of [hidden, shown]) number.draw(1);
    // Taken before the last step, because erasing removes the quads that lead to it.
    const { source } = hidden.quads[0].texture;
    shown.draw(2);
    expect(source.destroyed).toBeFalsy();
    // Drawing at the new sharpness and erasing must both let go of the old glyphs; the argument
    // matters only to drawing.
    hidden[last](2);
    expect(source.destroyed).toBe(true);
    vi.unstubAllGlobals();
    stage.clear();
  });
});
