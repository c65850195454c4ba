import { changeSecondToHourString, costButton, LeaderBoard, type LeaderBoardOptions, richText, secondsLeft } from '../../common';
import type { LadderOptions } from '../../common/eventWindow';
import { button, markup, Node, type NodeOptions } from '../../engine';
import { AdvertisementCollection } from '../../model';
import { t } from '../../tables';
import { blockWidth, LadderSection } from './blocks';
import { ModePanel } from './modePanel';
import type { ActiveType } from './modes';

interface Tries {
  /** The tries left, such as "2/3". */
  left?: string;
  canStart: boolean;
  /** The price of more tries, in diamonds. */
  price: number;
  canWatch: boolean;
}

/** Starts a battle while the player has tries left; otherwise offers new tries. */
export class StartBox extends Node {
  readonly btnStart = button(this, { look: 'yellow', width: 250 });
  readonly btnBuy;
  readonly btnAdvert = button(this, { skin: 'active/advert.png', x: 262, y: -4 });
  private readonly waitTxt = markup(this, {
    look: 'amount',
    x: -50,
    y: 72,
    width: 350,
    height: 36,
    align: 'center',
    valign: 'middle',
  });

  constructor(parent: Node, { buyText, ...options }: NodeOptions & { /** Text key of the buy button. */ buyText: string }) {
    super(parent, { width: 250, height: 106, ...options });
    this.btnBuy = costButton(this, { look: 'green', text: t(buyText), currency: 'diamond', width: 250, visible: false });
    this.btnAdvert.visible = false;
  }

  setInfo({ left = '', canStart, price, canWatch }: Tries, advert: number): void {
    this.btnStart.text = `${t('开始战斗')} ${left}`.trim();
    this.btnBuy.price = price;
    this.btnStart.visible = canStart;
    this.btnBuy.visible = !canStart;
    this.btnAdvert.visible = !canStart && canWatch && AdvertisementCollection.getAdOpen(advert);
  }

  /** Shows how long it is until there are new tries, or nothing if `key` is empty. */
  setTime(key: string, milliseconds: number): void {
    this.waitTxt.text = key && richText(key, changeSecondToHourString(secondsLeft(milliseconds)));
  }
}

interface TriesOptions {
  title: string;
  type: ActiveType;
  ladder: Partial<LadderOptions>;
  board: LeaderBoardOptions;
  /** Text key of the button that buys new tries. */
  buyText: string;
}

/** The screen of a mode with tries: rewards for what was reached, the best players, and the way into the next battle. */
export class TriesPanel extends ModePanel {
  protected readonly rewards;
  readonly ladder;
  readonly board;
  readonly startBox;

  constructor({ title, type, board, buyText, ladder }: TriesOptions) {
    super(title, type);
    this.rewards = new LadderSection(this.main, ladder);
    this.ladder = this.rewards.ladder;
    this.board = new LeaderBoard(this.main, { width: blockWidth, ...board });
    this.startBox = new StartBox(this.main, { buyText, centerX: 0 });
    this.stack([this.rewards, this.board, this.startBox]);
  }
}
