import { CloseType, CommodityEnum, HotEnum, openRecharge, StageClosePanel } from '../../common';
import { factories, type GraphWorker, type ModuleName } from '../../framework';
import { userInfo } from '../../model';
import { noLetter } from '../../protocol';
import { AppConfig } from '../../tables';

interface PosterWorker extends GraphWorker {
  seasonStartHint(): void;
}

export const anniversaryPicture = () => `${AppConfig.BG_URL}anniversary_bg.png`;

/** Marks the game's anniversary; any tap closes it. */
export class AnniversaryPanel extends StageClosePanel {
  constructor(callback: () => void) {
    super({ picture: anniversaryPicture(), closeType: CloseType.anywhere });
    this.on('.remove', callback);
  }
}

const seasonPoster = () => factories.get('SceneFactory').graphWorker<PosterWorker>('PosterPushGraphWorker');

type Open = (name: ModuleName, ...args: unknown[]) => void;

interface Notice {
  isDue(): boolean;
  /** Opens a window that sends '.next.step.event' when it closes. */
  show(open: Open, shown: () => void): void;
}

/** The notices that a player sees after the log-in, one after the other. */
export const notices: Notice[] = [
  { isDue: () => userInfo.issignin === 1, show: (open) => open('SignFactory') },
  {
    isDue: () => userInfo.posterstatus === 0 && !!seasonPoster(),
    show(_open, shown) {
      shown();
      seasonPoster()?.seasonStartHint();
    },
  },
  { isDue: () => userInfo.upactivityshopid > 0, show: (open) => open('FragmentFactory') },
  { isDue: () => userInfo.theplayerlet !== noLetter, show: (open) => open('letterFactory', userInfo.theplayerlet) },
  { isDue: () => AppConfig.weixin_down, show: (open) => open('DownLoadFactory') },
  { isDue: openRecharge, show: offer },
];

/** Shows the gifts for a first purchase once, otherwise a random offer that the player does not have yet. */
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
