import {
  changeTimeToDateFormat,
  getArticle,
  hear,
  MusicPlayer,
  openRanking,
  PanelModule,
  StageClosePanel,
  showAlert,
} from '../../common';
import { RewardLadder } from '../../common/rewardLadder';
import { button, label, Node, picture } from '../../engine';
import { GraphWorker } from '../../framework';
import { latest, send } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { showRules } from './rules';

type Rung = Message<'CommonRewardInfo'>;

const shape = { side: 130, interval: 160, beyond: 130 / 3 };
const rules = [
  '1.活动期间，个人在对战竞技和协同模式中击退的Boss数量，累计到一定值，即可领取个人击退奖励。（协同模式只计算己方场上的Boss）',
  '2.全服奖励的领取规则与个人相同，只是需要计算全服玩家的击退Boss数量',
  '3.个人击退数较多的前100名还将纳入个人击退排行榜',
];

/** Rewards for beaten bosses, and how many there are. */
class KillLadder extends Node {
  readonly ladder = new RewardLadder(this, { x: 16, y: 74, width: 616, shape, hasCursor: true });
  private readonly needTxt;

  constructor(parent: Node, y: number, title: string) {
    super(parent, { centerX: 0, y, width: 648, height: 276 });
    picture(this, { under: true, src: 'active/title_bg.png', slice: '54,20,20,20', width: 648, height: 276 });
    const line = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(this, { look: 'value', text: t(title), x: 80, width: 488, height: 52, ...line });
    this.needTxt = label(this, { look: 'emphasis', size: 20, y: 236, width: 648, height: 28, ...line });
  }

  setInfo(rungs: Rung[], kills: number, scrolls: boolean): void {
    const steps = rungs.map(({ num, articlelist: [item], status }) => ({ at: num, item: item && { ...item, state: status } }));
    this.ladder.setInfo(steps, kills, scrolls);
    const needed = rungs.map(({ num2 }) => num2);
    this.needTxt.text = needed.some(Boolean) ? t('需个人击退', [needed.join(' / ')]) : '';
  }
}

class ChristmasRewardPanel extends StageClosePanel {
  readonly all = new KillLadder(this.body, 270, '全服击退');
  readonly own = new KillLadder(this.body, 580, '个人击退');
  readonly btnRank = button(this.own, { skin: 'active/royale_rank.png', width: 58, height: 58, right: 10, y: -8 });
  readonly helpbtn = button(this.body, { skin: 'library/btn_help.png', right: 22, y: 24 });
  private readonly timeTxt = label(this.body, { look: 'amount', centerX: 0, bottom: 60 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}caristmas_boss_bg.png` });
  }

  setInfo(event: Reply<'CARISTMAS_BOSS_INFO'>, scrolls: boolean): void {
    this.all.setInfo(event.rewardlist2, event.allkill, scrolls);
    this.own.setInfo(event.rewardlist1, event.personalkill, scrolls);
    const [from, to] = [event.begintime, event.endtime].map((time) => changeTimeToDateFormat(time, 'MM/dd'));
    this.timeTxt.text = t('活动时间x', [`${from}-${to}`]);
  }
}

class CaristmasRewardGraphWorker extends GraphWorker<ChristmasRewardPanel> {
  private scroll = true;

  constructor(panel: ChristmasRewardPanel) {
    super('CaristmasRewardGraphWorker', panel);
    hear(this, 'CARISTMAS_BOSS_INFO', (event) => {
      panel.setInfo(event, this.scroll);
      this.scroll = false;
    });
    hear(this, 'CARISTMAS_BOSS_GET_REWARD', ({ articlelist }) => {
      send('CARISTMAS_BOSS_INFO');
      getArticle(articlelist);
    });
    panel.own.ladder.on('.select', (id: number) => this.claim(id, 0));
    panel.all.ladder.on('.select', (id: number) => this.claim(id, 1));
    panel.btnRank.on('tap', () => send('CARISTMAS_BOSS_REWARD_INFO'));
    panel.helpbtn.on('tap', () => showRules('活动说明', rules));
  }

  /** What all have done together pays only those who had a hand in it. */
  private claim(id: number, type: 0 | 1): void {
    MusicPlayer.playSound('click');
    const { personalkill = 0, rewardlist2 = [] } = latest('CARISTMAS_BOSS_INFO') ?? {};
    const needed = type === 1 ? (rewardlist2[id]?.num2 ?? 0) : 0;
    if (personalkill >= needed) send('CARISTMAS_BOSS_GET_REWARD', { id, type });
    else showAlert(t('领取该奖励需要个人击退boss', [personalkill, needed]));
  }
}

class CaristmasRewardRankGraphWorker extends GraphWorker<undefined> {
  constructor() {
    super('CaristmasRewardRankGraphWorker', undefined);
    hear(this, 'CARISTMAS_BOSS_REWARD_INFO', ({ rankinfo, killranging, killnum }) => {
      const figures = (kills: number) => [{ text: `${t('击退')} ${kills}` }];
      const rows = rankinfo.map((one) => ({ ...one, place: one.killranging, figures: figures(one.killnum) }));
      openRanking(rows, killranging, figures(killnum), { title: t('个人击退排行榜'), hasLineUp: true });
    });
  }
}

/** Bosses that players beat back, each alone and all together. */
export default class CaristmasRewardModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}caristmas_boss_bg.png`, kind: 'picture' as const }];
  readonly panel = new ChristmasRewardPanel();
  override readonly graphWorkers = [new CaristmasRewardGraphWorker(this.panel), new CaristmasRewardRankGraphWorker()];

  override start(): void {
    super.start();
    send('CARISTMAS_BOSS_INFO');
  }
}
