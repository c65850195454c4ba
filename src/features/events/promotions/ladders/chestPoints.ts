/*
 * Builds two event windows from one panel and one worker; a `Ladder` given to `moduleOf` sets
 * their commands, background and optional banner. A reply goes to `setInfo`, which writes the
 * points, the points per kind of chest and the rungs. A press on a rung returns to the worker,
 * which claims a ready rung by its index and leads to the shop for an unreached one.
 */
import { CloseType, richText, ShopEnum, StageClosePanel } from '../../../../common';
import { activityModule } from '../../../../common/eventWindow';
import { picture } from '../../../../engine';
import { factories } from '../../../../framework';
import { send } from '../../../../model';
import type { Reply } from '../../../../protocol';
import { AppConfig, ColorEnum, t } from '../../../../tables';
import { addLine, frame, LadderGraphWorker, RungList, rungView } from './rungs';

type Points = Reply<'CHEST_GIFT_INFO'>;
type Rung = Points['rewardinfo'][number];

/** A ladder on the points that royal chests bring. */
interface Ladder {
  worker: string;
  info: 'CHEST_GIFT_INFO' | 'NEW_OPENCHEST_INFO';
  claim: 'CHEST_GIFT_GETREWARD' | 'NEW_OPENCHEST_GETREWARD';
  background: string;
  /** A picture that also leads to the shop. */
  banner?: string;
}

const { COLOR_YELLOW_TEXT: yellow, COLOR_WHITE: white, COLOR_RED_TEXT: red } = ColorEnum;
/**
 * The notes fill the last 110 of the frame: the rule from 940, the warning from 994 and the points
 * per kind from 1022 to 1050. The list ends 6 above them.
 */
const notesTop = frame.bottom - 110;

const viewOf = ({ num, status, articlelist }: Rung) =>
  rungView(status, richText('X积分奖励', num, white), articlelist, '前往开箱');

class ChestPointsPanel extends StageClosePanel {
  readonly banner = picture(this.body, { x: frame.x, y: frame.top, touchable: true });
  private readonly pointsTxt;
  private readonly kindsTxt = addLine(this.body, { look: 'caption', y: notesTop + 82, height: 28 });
  readonly rungs;

  constructor({ background, banner }: Ladder) {
    super({ picture: AppConfig.BG_URL + background, closeType: CloseType.both });
    if (banner) this.banner.src = AppConfig.BG_URL + banner;
    // A banner pushes the points line from 264 to 384 and the top of the list from 308 to 428,
    // while the bottom of the list stays.
    const y = frame.top + (banner ? 120 : 0);
    this.pointsTxt = addLine(this.body, { y });
    this.rungs = new RungList<Rung>(this.body, { y: y + 44, bottom: notesTop - 6, view: viewOf });
    const rule = richText('开启任意宝箱都可获得积分', yellow, yellow);
    addLine(this.body, { look: 'caption', text: rule, y: notesTop, height: 54, wrap: true });
    addLine(this.body, {
      look: 'caption',
      text: t('消耗宝箱钥匙开启宝箱不会获得积分'),
      color: red,
      y: notesTop + 54,
      height: 28,
    });
  }

  setInfo({ rewardinfo, number, nums }: Points): void {
    // With 30 points and rungs at 10, 50 and 100, the first larger mark is 50 and 20 are missing.
    // Past the last mark the fallback is `number` itself, which gives 0 and drops the second half
    // of the line. `find` takes the first match, so the rungs have to come in ascending order.
    const missing = (rewardinfo.find(({ num }) => num > number)?.num ?? number) - number;
    this.pointsTxt.text = t('当前拥有X积分', [number]) + (missing ? ` ${richText('再获取X积分可领奖', missing, yellow)}` : '');
    // The position in `nums` is the kind of chest and completes the key of its name, such as
    // `chest_name_0`.
    this.kindsTxt.text = nums.map((points, kind) => t('X宝箱X积分', [t(`chest_name_${kind}`), points])).join('\u00a0\u00a0');
    this.rungs.items = rewardinfo;
    this.rungs.scrollToOpen(rewardinfo.map(({ status }) => status));
  }
}

class ChestPointsGraphWorker extends LadderGraphWorker<ChestPointsPanel, Ladder['info']> {
  constructor(panel: ChestPointsPanel, { worker, info, claim }: Ladder) {
    super(worker, panel, info, ShopEnum.ROYAL_CHEST, { refusal: 'told' });
    this.onInfo((reply) => panel.setInfo(reply));
    this.onClaim(claim, { showsFirst: true });
    panel.banner.on('tap', () => this.leaveForShop());
    // These claims carry the index of the rung, so the list must keep the order of the reply.
    panel.rungs.on('.click', ({ status }: Rung, id: number) => this.press(status, () => send(claim, { id })));
  }

  /**
   * Runs for the banner and, through `pressUnreached`, for unreached rungs. It closes the window
   * of 'AllActivityFactory' too, if there is one.
   */
  protected override leaveForShop(): void {
    super.leaveForShop();
    factories.find('AllActivityFactory')?.disposeFactory();
  }
}

const moduleOf = (ladder: Ladder) =>
  activityModule({
    pictures: ladder.banner ? [ladder.background, ladder.banner] : [ladder.background],
    panel: () => new ChestPointsPanel(ladder),
    worker: (panel) => new ChestPointsGraphWorker(panel, ladder),
    releasesOnClose: true,
  });

export const ChestGiftModule = moduleOf({
  worker: 'ChestGiftGraphWorker',
  info: 'CHEST_GIFT_INFO',
  claim: 'CHEST_GIFT_GETREWARD',
  background: 'chestgift_bg.png',
});

export const OpenChestModule = moduleOf({
  worker: 'OpenChestGraphWorker',
  info: 'NEW_OPENCHEST_INFO',
  claim: 'NEW_OPENCHEST_GETREWARD',
  background: 'openchest_bg.png',
  banner: 'openchest_banner.png',
});
