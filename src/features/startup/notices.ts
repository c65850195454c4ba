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

type Open = (name: ModuleName, ...args: unknown[]) => void;

interface Notice {
  isDue(): boolean;
  /** What it shows reports its closing with '.next.step.event'. */
  show(open: Open, shown: () => void): void;
}

/** What a player is shown after the log-in, one after the other. */
const notices: Notice[] = [
  { isDue: () => userInfo.issignin === 1, show: (open) => open('SignFactoty') },
  {
    isDue: () => userInfo.posterstatus === 0 && !!seasonPoster(),
    show(_open, shown) {
      shown();
      seasonPoster()?.seasonStartHint();
    },
  },
  { isDue: () => userInfo.upactivityshopid > 0, show: (open) => open('FragmentFactory') },
  { isDue: () => userInfo.theplayerlet !== -1, show: (open) => open('letterFactory', userInfo.theplayerlet) },
  { isDue: () => AppConfig.weixin_down, show: (open) => open('DownLoadFactory') },
  { isDue: openRecharge, show: offer },
];

/** Newcomers see the gift packs, the others one of what they do not have yet. */
function offer(open: Open): void {
  const { ischarge, showrecharge, rankvip, monthcard } = userInfo;
  if (ischarge === 1 && showrecharge === 0) {
    HotEnum.HOT_EVENTS = false;
    open('GiftBagFactory');
    return;
  }
  const kinds = [CommodityEnum.COMMODITY_JUMP_0];
  if (rankvip !== 1) kinds.push(CommodityEnum.LEAGUE_BUY);
  if (monthcard !== 1) kinds.push(CommodityEnum.MONTHLY_CARD);
  CommodityEnum.createJumpPage(kinds[Math.floor(Math.random() * kinds.length)], open);
}

export class LoginNotifyGraphWorker extends GraphWorker {
  private currentIndex = 0;
  /** Every reconnection brings the account's word on the poster anew. */
  private hasGreeted = false;
  /** A notice that the chain opened has not closed yet. The same windows also report when the player opened them. */
  private isShowing = false;

  constructor() {
    super('LoginNotifyGraphWorker', undefined);
    this.on('.next.step.event', () => this.closed());
  }

  private closed(): void {
    if (this.isShowing) {
      this.isShowing = false;
      this.currentIndex++;
      this.showPanel();
    } else if (this.currentIndex === notices.length) this.passOver();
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
    while (notices[this.currentIndex]?.isDue() === false) this.currentIndex++;
    notices[this.currentIndex]?.show(
      (name, ...args) => this.open(name, args),
      () => this.shown(),
    );
    this.passOver();
  }

  private open(name: ModuleName, args: unknown[]): void {
    const module = factories.get(name);
    const start = () => {
      this.shown();
      module.startFactory(...args);
    };
    if (module.isReady) start();
    // The player may have gone on while it was fetched.
    else module.prepare().then(() => whenQuiet(module, start));
  }

  private shown(): void {
    this.isShowing = true;
  }

  private passOver(): void {
    factories.get('SceneFactory').dispatchAction('.login.notify.end');
  }
}
