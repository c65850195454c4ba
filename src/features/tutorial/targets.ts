import { Layout, type List, Node } from '../../engine';
import { app, type GraphWorker } from '../../framework';
import type { TutorDataVo } from '../../tables';

/** How the `tutor` table locates the thing that a step points at. */
enum Place {
  none,
  member,
  listCell,
  boxItem,
  tab,
  screen,
  show,
  window,
  lowerWindow,
}

/** The tutorial knows other features' panels by the names of their members only. */
export function member<Kind extends Node = Node>(owner: unknown, name = ''): Kind | undefined {
  const value = owner && (owner as Record<string, unknown>)[name];
  return value instanceof Node ? (value as Kind) : undefined;
}

const newest: Partial<Record<number, (name: string) => unknown>> = {
  [Place.screen]: () => app.uiLayer.children.at(-1),
  // Broadcasts and other notices may lie above the screen that is meant.
  [Place.show]: (name) => app.topEffectLayer.children.filter((child) => member(child, name)).at(-1),
  [Place.window]: () => app.toppopUpManager.getAllPanels().at(-1),
  [Place.lowerWindow]: () => app.popUpManager.getAllPanels().at(-1),
};

/** In a box of boxes, the index goes on from row to row. */
function itemOf(box: Node, index: number): Node | undefined {
  const items = box.children as Node[];
  const [first] = items;
  if (!(first instanceof Layout)) return items[index];
  const perRow = first.children.length;
  return items[Math.floor(index / perRow)]?.children[index % perRow] as Node | undefined;
}

/** What a step points at, if it is there at the moment. */
export function findTarget({ element, type }: TutorDataVo, worker: GraphWorker | undefined): Node | undefined {
  const base = worker?.base;
  if (newest[type]) return member(newest[type](element), element);
  if (type === Place.member) {
    return element.split('.').reduce<Node | undefined>((owner, name) => (name ? member(owner, name) : owner), base as Node);
  }
  const [name, place, part] = element.split(':');
  const index = Number(place);
  const box = member(base, name);
  if (!box) return undefined;
  if (type === Place.tab) return (box as Node & { getBtn?(index: number): Node }).getBtn?.(index);
  const item = type === Place.listCell ? (box as List).rowOf(index) : type === Place.boxItem ? itemOf(box, index) : undefined;
  return part ? member(item, part) : item;
}
