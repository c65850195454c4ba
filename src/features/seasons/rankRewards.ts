import { getArticle, hear, PanelModule, RechargeManager, RechargeType, RewardState, StageClosePanel } from '../../common';
import { buttonOf, showButton } from '../../common/activity';
import { button, label, list, Node, picture, type Row } from '../../engine';
import { GraphWorker } from '../../framework';
import { onReply, type RankLevelRewardVo, rankLevelRewards, send } from '../../model';
import { AppConfig, ColorEnum, t } from '../../tables';

const width = 608;
const rowHeight = 116;

/** What reaching a league pays. */
class RankLevelRewardElement extends Node implements Row<RankLevelRewardVo> {
  private readonly icon;
  private readonly count;
  private readonly text = label(this, {
    look: 'paper',
    size: 25,
    x: 150,
    width: 290,
    height: rowHeight,
    valign: 'middle',
    overflow: 'shrink',
  });
  private readonly btn = button(this, { look: 'yellow-small', width: 132, height: 50, right: 20, centerY: 0 });
  private vo: RankLevelRewardVo | undefined;

  constructor(parent: Node, choose: (reward: RankLevelRewardVo) => void) {
    super(parent, { width, height: rowHeight });
    const slice = '18,18,18,18';
    picture(this, { src: 'rankreward/rank_reward_item_bg.png', slice, width, height: rowHeight, under: true });
    const base = picture(this, { src: 'rankreward/item_bottom.png', x: 16, y: 12 });
    this.icon = picture(base, { x: 20, y: 2, width: 70, height: 62, fit: 'inside' });
    this.count = label(base, { look: 'caption', y: 56, width: 110, align: 'center' });
    this.btn.on('tap', () => this.vo && choose(this.vo));
  }

  show(vo: RankLevelRewardVo): void {
    this.vo = vo;
    const { article, num } = vo.reward;
    this.icon.src = article?.iconUrl ?? '';
    this.count.text = num;
    this.count.color = article?.isdiamond
      ? ColorEnum.COLOR_GREEN_TEXT
      : article?.isgold
        ? ColorEnum.COLOR_YELLOW_TEXT
        : ColorEnum.COLOR_WHITE;
    this.text.text = t('升级段位可以领取', [vo.rank?.name ?? '']);
    showButton(this.btn, buttonOf(vo.type, '未达成'));
  }
}

class RankLevelRewardPanel extends StageClosePanel {
  private readonly rows;
  readonly btnConfirm = button(this.body, { look: 'yellow', width: 240, centerX: 0, bottom: 62 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}rankrewardbg.png` });
    this.rows = list<RankLevelRewardVo>(this.body, {
      x: 24,
      y: 262,
      width,
      height: 590,
      space: 12,
      row: (parent) => new RankLevelRewardElement(parent, (vo) => this.emit('.select', vo)),
    });
    label(this.body, { look: 'caption', text: t('充值算入累充'), centerX: 0, bottom: 28 });
  }

  setInfo({ type, showprice, ranklist }: typeof rankLevelRewards): void {
    this.rows.items = ranklist;
    this.btnConfirm.text = type ? t('已购买') : t('x元', [showprice]);
    this.btnConfirm.grey = type !== 0;
  }
}

class RankLevelRewardGraphWorker extends GraphWorker<RankLevelRewardPanel> {
  constructor(panel: RankLevelRewardPanel) {
    super('RankLevelRewardGraphWorker', panel);
    onReply(this, 'USER_RANK_GROW_REWARD', () => panel.setInfo(rankLevelRewards));
    hear(this, 'USER_RANK_GROW_REWARD_GET', ({ articlelist }) => {
      getArticle(articlelist);
      // The shop marks the offer while there is something to claim.
      send('SHOP_INFO');
      send('USER_RANK_GROW_REWARD');
    });
    onReply(this, 'RECHARGE_PUSH', () => send('USER_RANK_GROW_REWARD'));
    panel.btnConfirm.on('tap', () => this.buy());
    panel.on('.select', ({ id, type }: RankLevelRewardVo) => {
      if (rankLevelRewards.type === 0) this.buy();
      else if (type === RewardState.ready) send('USER_RANK_GROW_REWARD_GET', { id });
    });
  }

  private buy(): void {
    const { type, price } = rankLevelRewards;
    if (type === 0) RechargeManager.startRecharge(price, RechargeType.rankRewards);
  }
}

/** Sold once: a reward for every third league that the player reaches. */
export default class RankLevelRewardModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}rankrewardbg.png`, kind: 'picture' as const }];
  readonly panel = new RankLevelRewardPanel();
  override readonly graphWorkers = [new RankLevelRewardGraphWorker(this.panel)];

  override start(): void {
    super.start();
    send('USER_RANK_GROW_REWARD');
  }
}
