/*
 * Draws a horizontal track of ranks with two bars, one for the present trophies and one for the
 * most ever held. `trackPosition` turns trophies into pixels and knows nothing of the display, so
 * both bars share it. The constructor lays out what depends on the table of ranks alone; `setCup`
 * then has to be called to place the bars, lock and bubble and to scroll to the player.
 */
import { type Label, label, Node, type Picture, picture, type Scroll, scroll } from '../../engine';
import type { RankVo } from '../../tables';
import { t } from '../../tables';

/** The margin before the first rank and after the last one. */
const margin = 102;
const interval = 108;
const trackY = 112;
const trackHeight = 30;

/**
 * Ranks count from 0 here: the first stands at 102 and the third at 102 + 2 * 108 = 318.
 */
const placeOf = (milestone: number): number => margin + milestone * interval;

/**
 * Where a player with this many trophies stands on the track. `thresholds` are the fewest trophies of each rank. Nobody gets past
 * the first closed rank.
 */
export function trackPosition(thresholds: number[], trophies: number, openRanks: number): number {
  const last = thresholds.length - 1;
  // The first rank whose threshold is not yet exceeded. Trophies equal to a threshold land exactly
  // on that rank's mark; -1 means that the player is past all of them.
  const next = thresholds.findIndex((threshold, i) => i > 0 && trophies <= threshold);
  // With thresholds 0, 100 and 300 and one open rank, 200 trophies would lead towards index 2, so
  // the position stops at index 1, which is 210. If all ranks are open, `openRanks` exceeds `last`
  // and nothing is capped.
  if (openRanks <= last && (next < 0 || next > openRanks)) return placeOf(openRanks);
  if (next < 0) return placeOf(last) + margin / 2;
  const from = thresholds[next - 1];
  // Ranks are equally far apart whatever their span in trophies. With the same thresholds and all
  // ranks open, 200 trophies lie halfway from 100 to 300: 210 + 108 * 100 / 200 = 264.
  return placeOf(next - 1) + (interval * (trophies - from)) / (thresholds[next] - from);
}

interface Milestone {
  icon: Picture;
  number: Label;
}

/** The road through all ranks, with the player's trophies of now and at their best. */
export class RoleRewardGrid extends Node {
  private readonly panel: Scroll;
  private readonly best: Picture;
  private readonly current: Picture;
  private readonly lock: Picture;
  private readonly bubble: Picture;
  private readonly trophyTxt: Label;
  private readonly milestones: Milestone[];
  private readonly thresholds: number[];

  constructor(parent: Node, ranks: readonly RankVo[], options: { x: number; y: number }) {
    super(parent, { ...options, width: 588, height: 223 });
    const { width, height } = this;
    const length = placeOf(ranks.length - 1) + margin;
    picture(this, { src: 'scene/task_base.png', slice: '10,10,10,10', width, height });
    this.panel = scroll(this, { x: 3, width: width - 6, height, horizontal: true });
    const { content } = this.panel;
    content.resize(length, height);
    const slice = '0,15,0,15';
    picture(content, { src: 'scene/prograss_normal2.png', slice, y: trackY, width: length, height: trackHeight });
    const track = new Node(content, { x: 3, y: trackY + 3 });
    // Added before the current bar and at the same place, so only the part by which the best
    // exceeds the present stays visible.
    this.best = picture(track, { src: 'scene/prograss_normal2_max.png', slice });
    this.current = picture(track, { src: 'scene/prograss_normal2$bar.png', slice });
    // A rank begins where the one before it ends: `consume` values of 100, 300 and 600 give the
    // thresholds 0, 100 and 300. The last rank's own value is not used.
    this.thresholds = ranks.map((_, i) => (i ? ranks[i - 1].consume : 0));
    this.milestones = ranks.map((rank, i) => {
      const x = placeOf(i);
      picture(content, { src: 'scene/bar_line.jpg', x: x - 2, y: trackY, height: trackHeight });
      const line = { x: x - interval / 2 + 2, width: interval - 4, align: 'center', overflow: 'shrink' } as const;
      label(content, {
        ...line,
        look: 'small',
        size: 16,
        text: rank.name,
        y: 62,
        height: 48,
        valign: 'middle',
        wrap: true,
        leading: -4,
      });
      return {
        icon: picture(content, { src: rank.iconUrl, x: x - 33, y: 3, width: 66, height: 60, fit: 'inside' }),
        number: label(content, { ...line, look: 'small', y: trackY + trackHeight + 3 }),
      };
    });
    this.lock = picture(content, { src: 'library/lock.png', y: trackY - 5, width: 40, height: 40, fit: 'inside' });
    this.bubble = picture(content, { src: 'scene/cup_num_bg.png', slice: '12,12,12,12', y: trackY + 66, height: 38 });
    picture(this.bubble, { src: 'scene/arraw_left.png', x: -17, y: 5, width: 20, height: 26 });
    picture(this.bubble, { src: 'library/icon_cup.png', x: 5, y: 3, width: 30, height: 30, fit: 'inside' });
    this.trophyTxt = label(this.bubble, { look: 'paperSmall', x: 38, height: 35, valign: 'middle' });
  }

  /** `openRanks` counts the ranks that can be reached at present. */
  setCup(openRanks: number, trophies: number, most: number): void {
    const { bubble, milestones, panel, thresholds, trophyTxt } = this;
    const end = trackPosition(thresholds, trophies, openRanks);
    // The bars start 3 pixels into the track, so their widths are that much shorter than the
    // position.
    this.current.width = end - 3;
    this.best.width = trackPosition(thresholds, most, openRanks) - 3;
    // `openRanks` is also the index of the first closed rank, where the lock goes. With all ranks
    // open there is no such rank.
    this.lock.visible = openRanks < milestones.length;
    this.lock.x = placeOf(openRanks) - 26;
    trophyTxt.text = trophies;
    bubble.x = end + 10;
    // Measured after the new text is set, since the bubble has to fit the number it shows now.
    bubble.width = trophyTxt.textWidth + 50;
    // After the last rank there is no room for the bubble.
    bubble.visible = end <= placeOf(milestones.length - 1);
    milestones.forEach(({ icon, number }, i) => {
      // With three open ranks, indices 0 to 2 show their thresholds in colour, index 3 is grey and
      // says that it is not open yet, and those after it are grey without a number.
      icon.grey = i >= openRanks;
      number.visible = i <= openRanks;
      number.text = i === openRanks ? t('暂未开放') : thresholds[i];
    });
    // Leaves the player's position 102 pixels from the left edge of the view.
    panel.offset = end - margin;
  }
}
