import { getArticle, ItemGrid, progressBar, setComponentRed, showArticleTip, TabGraphWorker } from '../../../common';
import { buttonOf, showButton, word } from '../../../common/activity';
import { button, label, list, movie, Node, picture, type Row, row, tween } from '../../../engine';
import { type HonorState, honorList, onReply, send } from '../../../model';
import { RewardState } from '../../../protocol';
import { AppConfig, t } from '../../../tables';

const width = 296;
const height = 366;
const lightPlace = { x: width / 2, y: 132, width: 240, height: 240, pivotX: 120, pivotY: 120 };
const iconPlace = { x: width / 2 - 66, y: 66, width: 132, height: 132 };

/** A badge of honour: how far the player is, and what it brings. */
class HonorElement extends Node implements Row<HonorState> {
  private readonly nameTxt = label(this, {
    look: 'caption',
    x: 14,
    y: 14,
    width: width - 28,
    height: 54,
    align: 'center',
    valign: 'middle',
    wrap: true,
    overflow: 'shrink',
  });
  private readonly light = picture(this, { src: `${AppConfig.BG_URL}reveal_light.png`, ...lightPlace, visible: false });
  private readonly icon = picture(this, { ...iconPlace, fit: 'inside' });
  private readonly reward = row(this, { centerX: 0, y: 202, space: 6, align: 'middle' });
  private readonly bar = progressBar(this, { x: 20, y: 254, width: width - 40, height: 30 });
  private readonly btn = button(this, { look: 'yellow-small', width: 160, height: 52, centerX: 0, y: 296 });
  private state: HonorState | undefined;

  constructor(parent: Node, owner: Node) {
    super(parent, { width, height });
    picture(this, { under: true, src: 'library/panelbg_b.png', slice: '20,20,25,20', width, height });
    this.btn.on('tap', () => owner.emit('.honor.get.reward', this.state));
    this.reward.on('tap', () => owner.emit('.honor.show.reward', this.state));
  }

  show(state: HonorState): void {
    this.state = state;
    const { honor, status, hasnum } = state;
    if (!honor) return;
    this.nameTxt.text = honor.name;
    this.icon.src = honor.iconUrl;
    this.icon.grey = status !== RewardState.claimed;
    this.reward.clear();
    label(this.reward, { look: 'caption', text: t('奖励：') });
    if (honor.rewardVo.num > 1) label(this.reward, { look: 'amount', text: honor.rewardVo.num });
    new ItemGrid(this.reward, { width: 44, height: 44, touchable: false }).setInfo(honor.rewardVo);
    const isReached = status !== RewardState.waiting;
    this.bar.value = isReached ? 1 : hasnum / honor.num;
    this.bar.text = isReached ? t('已完成') : `${hasnum}/${honor.num}`;
    showButton(this.btn, buttonOf(status, word('未达成')));
    setComponentRed(this.btn, status === RewardState.ready, 0.8);
  }

  /** The badge breaks out of its grey. */
  addAni(id: number): void {
    const { state } = this;
    if (state?.id !== id) return;
    this.icon.visible = false;
    const burst = movie(this, { atlas: `${AppConfig.RES_URL}effect/honor_open.atlas`, interval: 200, loop: false });
    burst.set({ x: width / 2 - 75, y: 16 });
    burst.once('end', () => {
      burst.destroy();
      state.status = RewardState.claimed;
      this.icon.visible = true;
      this.show(state);
      this.light.set({ visible: true, angle: 0 });
      tween(this.light)
        .to({ angle: 720 }, 2000)
        .call(() => {
          this.light.visible = false;
        });
    });
  }
}

export class HonorTabContainer extends Node {
  private readonly rows;

  constructor(size: { width: number; height: number }) {
    super(null, size);
    this.rows = list<HonorState>(this, {
      x: (size.width - 2 * width - 24) / 2,
      y: 20,
      width: 2 * width + 24,
      height: size.height - 40,
      columns: 2,
      spaceX: 24,
      space: 20,
      row: (parent) => new HonorElement(parent, this),
    });
  }

  setInfo(honors: HonorState[]): void {
    this.rows.items = honors;
  }

  startAni({ id }: HonorState): void {
    this.rows.items.forEach((_, index) => {
      (this.rows.rowOf(index) as HonorElement | undefined)?.addAni(id);
    });
  }
}

export class HonorTCGraphWorker extends TabGraphWorker<HonorTabContainer> {
  private claimed: HonorState | undefined;

  constructor(tab: HonorTabContainer) {
    super('HonorTCGraphWoker', tab);
    onReply(this, 'HONOR_LIST', () => this.isShown && tab.setInfo(honorList.list));
    this.hearWhileShown('HONOR_GET', ({ reward }) => {
      getArticle(reward);
      if (this.claimed) tab.startAni(this.claimed);
    });
    tab.on('.honor.get.reward', (state: HonorState) => {
      if (state.status !== RewardState.ready) return;
      this.claimed = state;
      send('HONOR_GET', { id: state.id });
    });
    tab.on('.honor.show.reward', ({ honor }: HonorState) => honor && showArticleTip(honor.rewardVo));
  }

  protected override onSelect(): void {
    send('HONOR_LIST');
  }
}
