/*
 * Walks the visible views of the game and describes in short sentences what looks wrong in them.
 * The walk visits a parent before its children and collects labels with the stage areas their
 * letters cover. A large picture or shape met later removes the areas it covers, so the order of
 * the walk decides what counts as hidden. Labels that keep some area are then checked alone and
 * against each other.
 */
import { type Area, Label, Node, Picture, Shape, stage } from '../engine';
import { app } from '../framework';
import { AppConfig, DataBase } from '../tables';

interface VisibleText {
  label: Label;
  text: string;
  /** The visible areas that its letters cover on the stage. */
  ink: Area[];
}

const smallestSize = 12;
const smallestCover = 120;
/** Outlines may touch. */
const slack = 3;
/**
 * Key-like words need two underscores: "shop_item_name" matches, "shop_item" does not.
 */
const unfinished = /undefined|NaN|\bnull\b|\[object|\{\d\}|\|@|<\/?(span|font|br)|\b[a-z]+_[a-z\d]+_\w+/;
const ideographs = /[\u4e00-\u9fff]/;

/**
 * Areas that lie apart give a negative width or height, which `exceedsSlack` rejects: spans 0 to
 * 10 and 30 to 40 give 10 - 30 = -20.
 */
function intersection(a: Area, b: Area): Area {
  const [x, y] = [Math.max(a.x, b.x), Math.max(a.y, b.y)];
  return { x, y, width: Math.min(a.x + a.width, b.x + b.width) - x, height: Math.min(a.y + a.height, b.y + b.height) - y };
}

const exceedsSlack = ({ width, height }: Area) => width > slack && height > slack;

function areaOnStage(node: Node, { x, y, width, height }: Area): Area {
  const from = node.toStage(x, y);
  const to = node.toStage(x + width, y + height);
  return { ...from, width: to.x - from.x, height: to.y - from.y };
}

/** Calls `onNode` for every visible node of a subtree, with the part of the stage that it is clipped to. */
function visit(node: Node, visibleArea: Area, onNode: (node: Node, visibleArea: Area) => void): void {
  if (!node.visible || node.alpha === 0) return;
  onNode(node, visibleArea);
  // The clip narrows only what the children get; the node itself was already reported with the
  // wider area.
  const inner = node.clip && node.touchArea ? intersection(visibleArea, areaOnStage(node, node.touchArea)) : visibleArea;
  for (const child of node.children) if (child instanceof Node) visit(child, inner, onNode);
}

function visibleTextOf(label: Label, visibleArea: Area): VisibleText {
  const pieces = label.pieces().filter(({ text }) => text.trim());
  // The band is centred on the piece's `y` and is 0.8 of its size high: size 20 at y 30 covers 22
  // to 38.
  const ink = pieces.map(({ x, y, width, size }) => areaOnStage(label, { x, y: y - size * 0.4, width, height: size * 0.8 }));
  return {
    label,
    text: pieces.map(({ text }) => text).join(' '),
    ink: ink.map((area) => intersection(area, visibleArea)).filter(exceedsSlack),
  };
}

/** Language names are always written in their own script, also in an English game. */
const withoutLanguageNames = (text: string) =>
  DataBase.getTableByName('langpack').reduce((rest, { langname }) => rest.replace(langname, ''), text);

/**
 * Returns only the first flaw that applies, so the order of the tests matters.
 */
function flawOf({ label, text }: VisibleText): string | undefined {
  if (unfinished.test(text)) return 'is unfinished';
  if (AppConfig.device.language?.startsWith('en') && ideographs.test(withoutLanguageNames(text))) return 'is not English';
  if (label.textWidth > label.width + slack) return 'is wider than its place';
  // Half a letter size of excess is tolerated: size 24 in a height of 60 passes up to 72.
  if (label.lineCount > 1 && label.textHeight > label.height + label.size / 2) return 'is higher than its place';
  return label.pieces().some(({ size }) => size < smallestSize) ? 'is too small to read' : undefined;
}

function flawsOf(view: Node): string[] {
  const found: string[] = [];
  const texts: VisibleText[] = [];
  visit(view, { x: 0, y: 0, width: stage.width, height: stage.height }, (node, visibleArea) => {
    if (node instanceof Label) texts.push(visibleTextOf(node, visibleArea));
    else if (node instanceof Picture && node.src && !node.ready) found.push(`${node.src} is blank`);
    else if (node instanceof Picture || node instanceof Shape) {
      // Texts under a menu or a sheet are hidden.
      const cover = intersection(visibleArea, areaOnStage(node, { x: 0, y: 0, width: node.width, height: node.height }));
      // Ends only this callback; `visit` still goes on to the node's children.
      if (cover.width < smallestCover || cover.height < smallestCover) return;
      // Only labels collected so far are affected. An area goes entirely, even if partly covered.
      for (const one of texts) one.ink = one.ink.filter((area) => !exceedsSlack(intersection(area, cover)));
    }
  });
  const seen = texts.filter(({ ink }) => ink.length > 0);
  for (const [index, one] of seen.entries()) {
    const flaw = flawOf(one);
    if (flaw) found.push(`"${one.text}" ${flaw}`);
    // Starting after `index` compares each pair once and no label with itself.
    for (const other of seen.slice(index + 1)) {
      const overlaps = one.ink.some((area) => other.ink.some((another) => exceedsSlack(intersection(area, another))));
      if (overlaps) found.push(`"${one.text}" overlaps "${other.text}"`);
    }
  }
  return found;
}

/** Visual flaws: texts that overlap, overflow or are unfinished, and blank pictures. Each view is checked by itself. */
export function flaws(): string[] {
  const views = app.container.children.flatMap((layer) => (layer.visible ? layer.children : []));
  return [...new Set(views.flatMap((view) => (view instanceof Node ? flawsOf(view) : [])))];
}
