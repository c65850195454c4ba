/*
 * Runs the single-player contest page with its daily ranking, limited tries and rewards by round.
 * Replies to ACTIVE_PERSON_INFO fill one shared model, from which the panel draws everything,
 * while the worker sends the requests for starting, buying, watching an advert and claiming.
 * Claims and added tries do not change the model here; the new numbers come with the next info.
 */
import { AdvertisementManager, Alert, currencyEnough, DotEnum, richText, showAlert } from '../../common';
import type { Step } from '../../common/eventWindow';
import { AdvertisementCollection, bindReplies, messageModel, refresh, send } from '../../model';
import { t } from '../../tables';
import { ModeModule } from './modeModule';
import { ActiveType } from './modes';
import { ModeGraphWorker } from './modeWorker';
import { TriesPanel } from './tries';

const advert = AdvertisementCollection.ACTIVE_TIMES_ADD;

class PersonList extends messageModel('PersonalMainInfo') {}
const personList = bindReplies(new PersonList(), { ACTIVE_PERSON_INFO: 'whole' }, ['cdtime']);

class SinglePanel extends TriesPanel {
  constructor() {
    const board = { title: t('今日排行'), emptyText: t('暂无排名'), hasOwnLine: true, marksOwn: false };
    super({
      title: t('单人竞技'),
      type: ActiveType.single,
      board,
      buyText: '重置次数',
      ladder: { spacing: { side: 60, interval: 200 } },
    });
    this.rewards.title = t('丰厚的奖励');
  }

  setInfo(scrolls: boolean): void {
    const { ranklist, rewardlist, hasnum, maxnum, money, round, score } = personList;
    // The board reads place and value, so the ranking's own fields are passed on under those
    // names.
    const rows = ranklist.map((row) => ({ ...row, place: row.personalrank, value: row.score }));
    this.board.setInfo(rows, richText('今日最好成绩', score));
    this.startBox.setInfo({ left: `${hasnum}/${maxnum}`, canStart: hasnum > 0, price: money, canWatch: true }, advert);
    // The inner round is the one a reward requires and hides the player's own round, which setInfo
    // gets on the next line.
    const steps = rewardlist.map(({ articlelist, round }) => ({ needed: round, item: articlelist }));
    this.ladder.setInfo(steps, round, scrolls);
    this.setTime();
  }

  setTime(): void {
    // The caption for the reset appears only at zero tries; with tries left it is empty, though
    // the time is still passed on.
    this.startBox.setTime(personList.hasnum > 0 ? '' : '重置倒计时', personList.cdtime);
  }
}

class SingleGraphWorker extends ModeGraphWorker<SinglePanel> {
  constructor(panel: SinglePanel) {
    super('SingleGraphWorker', panel, ActiveType.single);
    this.onClaim('ACTIVE_PERSON_GET');
    this.askAfter('ACTIVE_PERSON_LOOK');
    this.askAfter('ACTIVE_RESET');
    this.onCountdown(
      () => personList.cdtime <= 0,
      () => panel.setTime(),
    );
    const { startBox, ladder } = panel;
    startBox.btnStart.on('tap', () => this.match());
    startBox.btnBuy.on('tap', () => this.buy());
    // The request sits in the callback, so a tap alone does not ask for the extra try.
    startBox.btnAdvert.on('tap', () => AdvertisementManager.confirmAd(advert, () => send('ACTIVE_PERSON_LOOK')));
    ladder.on('.select', (index: number, { item }: Step) => this.pickReward('ACTIVE_PERSON_GET', index, item));
  }

  protected override showInfo(isFirst: boolean): void {
    this.base.setInfo(isFirst);
    // There are no ticks if the time has already passed.
    if (personList.cdtime < 0) refresh('ACTIVE_PERSON_INFO');
  }

  private buy(): void {
    // The price is read once when the dialog opens, so the amount shown is also the amount checked
    // on confirming. If the diamonds do not suffice, the && stops before the request.
    const { money } = personList;
    const confirm = () => currencyEnough('diamond', money) && send('ACTIVE_RESET');
    showAlert(t('花费钻石购买单人次数', [money]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }
}

export default class SingleModule extends ModeModule {
  override readonly graphWorkers = [new SingleGraphWorker(new SinglePanel())] as const;

  override start(): void {
    super.start();
    DotEnum.addDot(DotEnum.SINGLE_FIGHT);
  }
}
