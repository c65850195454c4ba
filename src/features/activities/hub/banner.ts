/*
 * Shows an activity that consists of a picture, a description, its dates and perhaps a progress
 * bar. The module asks for the activities, waits for the reply and the picture, and only then
 * builds the panel, so its worker has none. The first reply after a start settles what is shown.
 * Closing the panel saves the ticked box and ends the module, and ending the module from elsewhere
 * closes the panel.
 */
import { CloseType, hear, ItemGrid, progressBar, StageClosePanel } from '../../../common';
import { assets, check, label } from '../../../engine';
import { app, GraphWorker, Module } from '../../../framework';
import { type ActivityVo, activityList, send, sock } from '../../../model';
import { t } from '../../../tables';

const middle = { centerX: 0, align: 'center' } as const;

/** "2021-6-18" in the words of the language. */
const inWords = (date: string): string => {
  // Both separators are accepted, and the parts are taken over as they are: '2021/6/18' keeps its
  // 6 without a leading zero.
  const [year, month, day] = date.split(/[-/]/);
  return `${year}${t('年')}${month}${t('月')}${day}${t('日')}`;
};

/** What an activity without a screen of its own is about. */
class ActivityBannerPanel extends StageClosePanel {
  private readonly descTxt = label(this.body, { look: 'paper', size: 26, wrap: true, leading: 4, ...middle });
  private readonly timeTxt = label(this.body, { look: 'paper', ...middle });
  readonly selected = check(this.body, { text: t('本次活动不再提示'), centerX: 0, bottom: -70 });
  private readonly hasProgress: boolean;

  constructor({ activity, num, timestr, tip }: ActivityVo) {
    super({ picture: activity?.bgUrl, closeType: CloseType.shade });
    // Just the first '{0}' is filled in, with the number the activity has reached.
    this.descTxt.text = activity?.desc.replace('{0}', `${num}`) ?? '';
    // `timestr` holds dates divided by commas. The set drops repeated ones, so
    // '2021-6-18,2021-6-18' is shown as a single day and not as a span.
    this.timeTxt.text = t('活动时间x', [[...new Set(timestr.split(','))].map(inWords).join(' - ')]);
    // Has to be known before `layOut` runs at the end of the constructor, as the bar takes room
    // from the text. A `content` of 0 means no bar, which also keeps `showProgress` from dividing
    // by zero.
    this.hasProgress = !!activity?.content;
    if (activity?.content) this.showProgress(num, activity);
    this.selected.checked = tip === 1;
    this.on('resize', this.layOut, this);
    this.layOut();
  }

  /** What it has brought today, of as much as it can bring. */
  private showProgress(num: number, { content, rewardVo }: NonNullable<ActivityVo['activity']>): void {
    const bar = progressBar(this.body, { x: 130, y: 446, width: 400, height: 36 });
    bar.value = num / content;
    bar.text = `${num}/${content}`;
    new ItemGrid(this.body, { x: 76, y: 424, width: 76, height: 76 }).setInfo(rewardVo);
  }

  private layOut(): void {
    const { descTxt, timeTxt, width, height } = this;
    // The width comes first, because the text wraps by it and `textHeight` below depends on the
    // wrapping.
    descTxt.width = timeTxt.width = width - 100;
    timeTxt.y = height - 90;
    // Keeps the middle of the text at a fixed distance from the bottom, however many lines it has.
    // At a height of 800 with a bar and a text 60 high, y is 800 - 276 - 30 = 494.
    descTxt.y = height - (this.hasProgress ? 276 : 226) - descTxt.textHeight / 2;
  }
}

export default class ActivityBannerModule extends Module {
  override readonly dataWorkers = [sock];
  private readonly worker = new GraphWorker('ActivityBannerGraphWorker', undefined);
  override readonly graphWorkers = [this.worker];
  private id = 0;
  private isShown = false;
  private panel: ActivityBannerPanel | undefined;

  constructor(factory: Module['factory']) {
    super(factory);
    hear(this.worker, 'ACTIVITY_MAIN', () => this.show());
  }

  override start(id: number): void {
    this.id = id;
    // The module object can be started again, so each start lets one reply through anew.
    this.isShown = false;
    send('ACTIVITY_MAIN');
  }

  override dispose(): void {
    this.panel?.closePanel();
  }

  /** Of the answers that come while the banner is open only the first one counts: the player may have ticked the box. */
  private async show(): Promise<void> {
    if (this.isShown) return;
    // Set before the picture is loaded: a second reply during the wait would otherwise open a
    // second banner.
    this.isShown = true;
    const vo = activityList.getActiveById(this.id);
    if (vo?.activity) await assets.load([{ url: vo.activity.bgUrl, kind: 'picture' }]);
    // The module may have been ended while the picture was loading, and then nothing may open.
    if (!this.factory.isStart) return;
    if (vo) this.open(vo);
    else this.factory.disposeFactory();
  }

  private open(vo: ActivityVo): void {
    const panel = new ActivityBannerPanel(vo);
    this.panel = panel;
    panel.on('.panel.close', () => {
      // Forgotten before the module is ended, so that `dispose` does not close a panel that is
      // already closing.
      this.panel = undefined;
      // Sent just when the box was clear at the opening and is ticked now. Taking the tick away
      // sends nothing.
      if (vo.tip === 0 && panel.selected.checked) send('ACTIVITY_TIPS', { id: vo.id, type: 1 });
      this.factory.disposeFactory();
    });
    app.popUpManager.addPopUp(panel, { destroy: true });
  }
}
