import { gotoRecharge, type Item, radixNumber, type StageClosePanel } from '../../../../common';
import {
  ActivityGraphWorker,
  ActivityRow,
  type ActivityWorkerOptions,
  claimButton,
  type RowOptions,
  type RowView,
  yellowButton,
} from '../../../../common/eventWindow';
import { List, markup, type Node, type NodeOptions, timers } from '../../../../engine';
import { type CommandName, RewardState } from '../../../../protocol';
import { ColorEnum, t } from '../../../../tables';

// What the ladders of money, diamonds, days and chests have in common.

/** Where the content of their windows lies: below the title, and above the lower edge. */
export const frame = { x: 24, width: 632, top: 264, bottom: 1050 };

export const addLine = (parent: Node, options: NodeOptions & Parameters<typeof markup>[1]) =>
  markup(parent, {
    look: 'value',
    x: frame.x,
    width: frame.width,
    height: 34,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
    ...options,
  });

/** Rounds an amount of money to cents. */
export const roundToCents = (amount: number): number => radixNumber(amount, 2);

/** `waiting` is written on the button of a rung that has not been reached. */
export const rungView = (state: number, text: string, rewards: Item[], waiting = '充值'): RowView => ({
  state,
  text,
  rewards,
  button: claimButton(state, yellowButton(waiting)),
});

/** The state of a rung, shown beside its title: `missing` until it is reached. */
export function stateLine(state: number, missing: string, color: string = ColorEnum.COLOR_WHITE): Partial<RowView> {
  if (state === RewardState.ready) return { name: t('已达成'), nameColor: ColorEnum.COLOR_GREEN_TEXT };
  return { name: state === RewardState.waiting ? missing : t('已领取'), nameColor: color };
}

const scrollDelay = 100;

/** Rungs below each other. A tap on a button emits '.click' with the rung and its index. */
export class RungList<Rung> extends List<Rung> {
  constructor(parent: Node, { y, bottom = frame.bottom, ...options }: { y: number; bottom?: number } & RowOptions<Rung>) {
    const { x, width } = frame;
    const press = (rung: Rung, index: number) => this.emit('.click', rung, index);
    const row = (content: Node) => new ActivityRow(content, { ...options, width, arrangement: 'titled', press });
    super(parent, { x, y, width, height: bottom - y, space: 10, row });
  }

  /** Brings the first rung that is still to be reached or claimed to the top. */
  scrollToOpen(states: number[]): void {
    const first = states.findIndex((state) => state === RewardState.ready || state === RewardState.waiting);
    timers.once(scrollDelay, this, this.scrollTo, Math.max(0, first));
  }
}

export class LadderGraphWorker<Panel extends StageClosePanel, Info extends CommandName> extends ActivityGraphWorker<Panel, Info> {
  /** `shop` is the section to which an unreached rung leads. */
  constructor(
    name: string,
    panel: Panel,
    info: Info,
    private readonly shop?: number,
    options?: ActivityWorkerOptions,
  ) {
    super(name, panel, info, options);
  }

  protected press(state: number, claim: () => void): void {
    if (state === RewardState.ready) claim();
    else if (state === RewardState.waiting) this.pressUnreached();
  }

  protected pressUnreached(): void {
    this.leaveForShop();
  }

  protected leaveForShop(): void {
    if (this.shop === undefined) return;
    gotoRecharge(this.shop);
    this.factory?.disposeFactory();
  }
}
