import { CloseType, CommodityEnum, HotEnum, openRecharge, StageClosePanel, whenQuiet } from '../../common';
import { factories, GraphWorker, type ModuleName } from '../../framework';
import { userInfo } from '../../model';
import { AppConfig } from '../../tables';

interface PosterWorker extends GraphWorker {
  seasonStartHint(): void;
}

export const anniversaryPicture = () => `${AppConfig.BG_URL}anniversary_bg.png`;

/** Marks the game's anniversary; any tap closes it. */
class AnniversaryPanel extends StageClosePanel {
  constructor(callback: () => void) {
    super({ picture: anniversaryPicture(), closeType: CloseType.anywhere });
    this.on('.remove', callback);
  }
}

const seasonPoster = () => factories.get('SceneFactory').graphWorker<PosterWorker>('PosterPushGraphWorker');

/** What a player is shown after the log-in, one after the other. Each says whether it opened; what opens reports its closing. */
const notices: (() => boolean)[] = [
  () => userInfo.issignin === 1 && open('SignFactoty'),
  () => {
    const poster = userInfo.posterstatus === 0 ? seasonPoster() : undefined;
    poster?.seasonStartHint();
    return !!poster;
  },
  () => userInfo.upactivityshopid > 0 && open('FragmentFactory'),
  () => userInfo.theplayerlet !== -1 && open('letterFactory', userInfo.theplayerlet),
  () => AppConfig.weixin_down && open('DownLoadFactory'),
  () => openRecharge() && offer(),
];

function open(name: ModuleName, ...args: unknown[]): boolean {
  const module = factories.get(name);
  const start = () => module.startFactory(...args);
  if (module.isReady) start();
  // The player may have gone on while it was fetched.
  else module.prepare().then(() => whenQuiet(module, start));
  return true;
}

/** Newcomers see the gift packs, the others one of what they do not have yet. */
function offer(): boolean {
  const { ischarge, showrecharge, rankvip, monthcard } = userInfo;
  if (ischarge === 1 && showrecharge === 0) {
    HotEnum.HOT_EVENTS = false;
    return open('GiftBagFactory');
  }
  const kinds = [CommodityEnum.COMMODITY_JUMP_0];
  if (rankvip !== 1) kinds.push(CommodityEnum.LEAGUE_BUY);
  if (monthcard !== 1) kinds.push(CommodityEnum.MONTHLY_CARD);
  CommodityEnum.createJumpPage(kinds[Math.floor(Math.random() * kinds.length)], open);
  return true;
}

export class LoginNotifyGraphWorker extends GraphWorker {
  private currentIndex = 0;
  /** Every reconnection brings the account's word on the poster anew. */
  private hasGreeted = false;

  constructor() {
    super('LoginNotifyGraphWorker', undefined);
    this.on('.next.step.event', () => {
      // Some of the windows can be opened from the menu too, long after.
      if (this.currentIndex === notices.length) return;
      this.currentIndex++;
      this.showPanel();
    });
  }

  showPanel(): void {
    whenQuiet(this, this.showNext);
  }

  private showNext(): void {
    if (userInfo.activitytip === 0 && !this.hasGreeted) {
      this.hasGreeted = true;
      new AnniversaryPanel(() => this.showPanel()).openAlert();
      return;
    }
    while (this.currentIndex < notices.length && !notices[this.currentIndex]()) this.currentIndex++;
    factories.get('SceneFactory').dispatchAction('.login.notify.end');
  }
}
