import {
  AdvertisementManager,
  addMsg,
  currencyEnough,
  gotoRecharge,
  type Item,
  MusicPlayer,
  type Refusal,
  showArticleTip,
} from '../../../common';
import { ActivityGraphWorker } from '../../../common/eventWindow';
import { AdvertisementCollection } from '../../../model';
import type { CommandName, Reply } from '../../../protocol';
import { RewardState } from '../../../protocol';
import { t } from '../../../tables';
import { DoubleGrownAlert, RepairSignAlert } from './alerts';
import type { Day } from './dayCell';
import type { CalendarLayout, CalendarPanel, CalendarView } from './panel';

/** How missed days are made up: with an advert if its `slot` is open, otherwise with diamonds. */
export interface MakeUp<Info extends CommandName> {
  slot: number;
  left: (reply: Reply<Info>) => number;
  price: (reply: Reply<Info>) => number;
  send: (index: number, way: 'diamonds' | 'advert') => void;
  /** The diamonds are checked before the alert opens, instead of when it is confirmed. */
  checksFirst?: boolean;
  /** The message when no make-up by advert is left. */
  usedUpText: string;
  /** The click sound follows an advert that was watched. */
  playsClick?: boolean;
}

/** Everything in which the calendars differ. */
export interface Calendar<Info extends CommandName> {
  name: string;
  layout: CalendarLayout;
  info: Info;
  /** What a refused info reply does; it is drawn unless stated. */
  refusal?: Refusal;
  claims: CommandName[];
  /** What was claimed is shown before the calendar is asked for again. */
  showsFirst?: boolean;
  /** Replaces the usual way of showing what was claimed. */
  show?: (items: Item[], reply: { oldid?: number }) => void;
  /** Replaces the usual way of explaining a gift. */
  explain?: (item: Item) => void;
  /** A press on a day that cannot be claimed explains its gift. */
  explainsPress?: boolean;
  /** Every press on a day plays the click sound. */
  playsClick?: boolean;
  viewOf: (reply: Reply<Info>) => CalendarView;
  claim: (index: number, day: Day, count: number) => void;
  /** An advert doubles the gift of a day that allows it. */
  double?: { slot: number; claim: (index: number) => void };
  makeUp?: MakeUp<Info>;
}

export class CalendarGraphWorker<Info extends CommandName> extends ActivityGraphWorker<CalendarPanel, Info> {
  private reply!: Reply<Info>;
  private view: CalendarView = { days: [] };

  constructor(
    panel: CalendarPanel,
    private readonly calendar: Calendar<Info>,
  ) {
    super(calendar.name, panel, calendar.info, { refusal: calendar.refusal });
    this.onInfo((reply) => {
      this.reply = reply;
      this.view = calendar.viewOf(reply);
      panel.setInfo(this.view);
    });
    const { show, showsFirst } = calendar;
    this.onClaim(calendar.claims, { showsFirst, show: show && ((items, reply) => show(items, reply as { oldid?: number })) });
    panel.on('.sign.grown', (day: Day, index: number) => this.press(day, index));
    panel.on('.show.sign.animation', ({ item }: Day) => this.explain(item));
    panel.on('.prize', () => this.explain(this.view.prize));
  }

  private explain(item: Item | undefined): void {
    if (item) (this.calendar.explain ?? showArticleTip)(item);
  }

  private press(day: Day, index: number): void {
    const { claim, double, playsClick, explainsPress } = this.calendar;
    const single = () => claim(index, day, this.view.days.length);
    if (playsClick) MusicPlayer.playSound('click');
    if (day.makeUp) this.makeUp(index);
    else if (day.item.state !== RewardState.ready) this.explain(explainsPress ? day.item : undefined);
    else if (double && day.isDouble) {
      const twice = () => AdvertisementManager.confirmAd(double.slot, () => double.claim(index));
      new DoubleGrownAlert(day.item, twice, single).openAlert();
    } else single();
  }

  private makeUp(index: number): void {
    const { slot, left, price, send, checksFirst, usedUpText, playsClick } = this.calendar.makeUp!;
    const hasAdvert = AdvertisementCollection.getAdOpen(slot);
    const days = left(this.reply);
    const diamonds = price(this.reply);
    const canPay = () => currencyEnough('diamond', diamonds, () => this.leaveForShop());
    if (days <= 0) addMsg(t(hasAdvert ? usedUpText : '补签次数不足，无法补签！'));
    else if (hasAdvert) {
      AdvertisementManager.confirmAd(slot, () => {
        send(index, 'advert');
        if (playsClick) MusicPlayer.playSound('click');
      });
    } else if (!checksFirst || canPay()) {
      const confirm = () => (checksFirst || canPay()) && send(index, 'diamonds');
      new RepairSignAlert(diamonds, days, confirm).openAlert();
    }
  }

  private leaveForShop(): void {
    gotoRecharge();
    this.base.closePanel();
  }
}
