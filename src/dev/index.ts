import { type Area, drawing, Node, type Point, pointer, stage } from '../engine';

export { flaws } from './flaws';

// Finds what a player sees. Journeys, screenshots and the console reach the running game through this: open the page with "?dev".

/** What to find, or the result of an earlier search, which may have failed. */
type Target = string | Node | undefined;

const textOf = (node: Node) => (node as Node & { text?: unknown }).text;

const matches = (node: Node, what: string) => node.name === what || node.constructor.name === what || textOf(node) === what;

/** Visible nodes with this name, class or exact text, topmost first. */
export function findAll(what: string, within: Node = stage): Node[] {
  const found: Node[] = [];
  const search = (node: Node) => {
    if (!node.visible || node.alpha === 0) return;
    for (let i = node.children.length - 1; i >= 0; i--) {
      const child = node.children[i];
      if (child instanceof Node) search(child);
    }
    if (matches(node, what)) found.push(node);
  };
  search(within);
  return found;
}

/** The node that a player sees under this name, class or exact text. Throws if there is none. */
export function find(what: Target, index = 0): Node {
  const node = typeof what === 'string' ? findAll(what)[index] : what;
  if (!node) throw new Error(`${what ? `"${what}"` : 'What was sought'} is not there. There are: ${texts().join(' | ')}`);
  return node;
}

/** Every text on the stage or within the given nodes, from top to bottom. */
export function texts(...within: Target[]): string[] {
  const found: { text: string; y: number }[] = [];
  const search = (node: Node) => {
    if (!node.visible || node.alpha === 0) return;
    const text = textOf(node);
    // A control's `text` is that of its caption, which would only repeat it.
    if (typeof text === 'string' && text) found.push({ text, y: node.toStage().y });
    else for (const child of node.children) if (child instanceof Node) search(child);
  };
  for (const part of within.length > 0 ? within : [stage]) search(find(part));
  return found.sort((a, b) => a.y - b.y).map(({ text }) => text);
}

/** The node's place on the stage. */
export function areaOf(node: Node): Area {
  const from = node.toStage(0, 0);
  const to = node.toStage(node.width, node.height);
  return { x: from.x, y: from.y, width: to.x - from.x, height: to.y - from.y };
}

/** Touches the middle of what a player sees under this name or text. */
export function tap(what: Target, index = 0): void {
  const { x, y } = middleOf(find(what, index));
  pointer.down(x, y);
  pointer.up(x, y);
}

/** The middle of a node on the stage. */
export function middleOf(node: Node): Point {
  const { x, y, width, height } = areaOf(node);
  return { x: x + width / 2, y: y + height / 2 };
}

/** Renders now, whatever the pause between renders. Twice, since new animations only begin to move after the first. */
export async function redraw(): Promise<void> {
  drawing()?.draw();
  for (let frames = 0; frames < 2; frames++) await new Promise(requestAnimationFrame);
  drawing()?.draw();
}

/** The node that was pressed last. */
export const lastTouched = (): Node | undefined => pointer.lastTarget;

/** The middle of a node in page pixels, for a real mouse. */
export function onPage(what: string | Node, index = 0): { x: number; y: number } | undefined {
  const node = typeof what === 'string' ? findAll(what)[index] : what;
  if (!node) return undefined;
  const { x, y } = middleOf(node);
  const { scale, x: left, y: top } = stage.fit;
  const screen = drawing()!.canvas.parentElement!.getBoundingClientRect();
  return { x: screen.x + left + x * scale, y: screen.y + top + y * scale };
}
