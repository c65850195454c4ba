/*
 * Pops up the banner of a single activity. `start` stores the id and requests the activities; the
 * reply leads through `load`, which finds the activity and fetches its picture, to `show`. Later
 * replies take the same path and refresh the open panel instead of adding another. Closing the
 * panel reports a newly ticked box and disposes of the factory.
 */
import { CloseType, StageClosePanel } from '../../../common';
import { assets, checkBox, label } from '../../../engine';
import { app, factories, GraphWorker, Module } from '../../../framework';
import { type ActivityVo, activityList, onReply, send, sock } from '../../../model';
import { t } from '../../../tables';

const middle = { centerX: 0, align: 'center' } as const;
/** The `tip` of an activity whose banner the player does not want to see again. */
const muted = 1;

/** Writes a date such as "2021-6-18" with the words of the language. */
const dateInWords = (date: string): string => {
  // Both "2021-6-18" and "2021/6/18" split into 2021, 6 and 18; the parts are used as written,
  // without padding.
  const [year, month, day] = date.split(/[-/]/);
  return `${year}${t('年')}${month}${t('月')}${day}${t('日')}`;
};

/** The picture, dates and description of an activity that has no screen of its own. */
class ActivityBannerPanel extends StageClosePanel {
  private readonly descTxt = label(this.body, { look: 'paper', size: 26, wrap: true, leading: 10, ...middle });
  private readonly timeTxt = label(this.body, { look: 'paper', ...middle });
  readonly selected = checkBox(this.body, { text: t('本次活动不再提示'), centerX: 0, bottom: -70 });

  constructor(src: string | undefined) {
    super({ picture: src, closeType: CloseType.shade });
    // The texts are placed from the panel's width and height, so a change of size has to repeat
    // the layout.
    this.on('resize', this.layOut, this);
  }

  setInfo({ activity, num, timestr }: ActivityVo): void {
    // With a string pattern `replace` fills only the first `{0}`.
    this.descTxt.text = activity?.desc.replace('{0}', `${num}`) ?? '';
    // "2021-6-18,2021-6-25" becomes two worded dates joined by " - "; a single date stays alone.
    this.timeTxt.text = t('活动时间x', [timestr.split(',').map(dateInWords).join(' - ')]);
    this.layOut();
  }

  /**
   * The width is set first because wrapping decides `textHeight`. The description's middle is kept
   * 160 above the bottom: with height 900 and text 200 high, it starts at 640 and the dates at
   * 570.
   */
  private layOut(): void {
    const { descTxt, timeTxt, width, height } = this;
    descTxt.width = timeTxt.width = width - 100;
    descTxt.y = height - 160 - descTxt.textHeight / 2;
    timeTxt.y = descTxt.y - 70;
  }
}

class ActivityBannerGraphWorker extends GraphWorker {
  private id = 0;
  private active: ActivityVo | undefined;
  private panel: ActivityBannerPanel | undefined;

  constructor() {
    super('ActivityBannerGraphWorker', undefined);
    onReply(this, 'ACTIVITY_MAIN', () => this.load());
  }

  startup(id: number): void {
    this.id = id;
    send('ACTIVITY_MAIN');
  }

  override onRemove(): void {
    this.panel?.closePanel();
  }

  private load(): void {
    const vo = activityList.getActiveById(this.id);
    if (!vo?.activity) {
      // Without a panel there is nothing left to wait for. A banner that is already open stays,
      // even if a later reply no longer has its activity.
      if (!this.panel) this.factory?.disposeFactory();
      return;
    }
    const picture = { url: vo.activity.bgUrl, kind: 'picture' } as const;
    factories.get('FacLoadingFactory').startFactory(
      () => assets.load([picture]),
      () => this.factory?.isStart && this.show(vo),
    );
  }

  private show(vo: ActivityVo): void {
    // Set before `open`, which reads it for the state of the check box.
    this.active = vo;
    this.panel ??= this.open(new ActivityBannerPanel(vo.activity?.bgUrl));
    this.panel.setInfo(vo);
  }

  private open(panel: ActivityBannerPanel): ActivityBannerPanel {
    panel.selected.checked = this.active?.tip === muted;
    panel.on('.remove', () => {
      this.panel = undefined;
      // Sent only when the box is ticked and the activity was not muted before; clearing the box
      // sends nothing. `active` is read at closing time, so the newest reply counts.
      if (this.active?.tip !== muted && panel.selected.checked) send('ACTIVITY_TIPS', { id: this.id, type: muted });
      this.factory?.disposeFactory();
    });
    app.popUpManager.addPopUp(panel, { destroy: true });
    return panel;
  }
}

export default class ActivityBannerModule extends Module {
  override readonly dataWorkers = [sock];
  /**
   * Declared before `graphWorkers`, whose initialiser reads it.
   */
  private readonly worker = new ActivityBannerGraphWorker();
  override readonly graphWorkers = [this.worker];

  override start(id: number): void {
    this.worker.startup(id);
  }
}
