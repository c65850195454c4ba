import { changeTimeToDateFormat, hear, openRanking, rankRows, StageClosePanel, showAlert } from '../../common';
import { ActivityGraphWorker, activityModule, paragraphs, RewardLadder, type Step } from '../../common/activity';
import { button, label } from '../../engine';
import { latest, send } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';

const rules = [
  '1.活动期间，个人在对战竞技和协同模式中击退的Boss数量，累计到一定值，即可领取个人击退奖励。（协同模式只计算己方场上的Boss）',
  '2.全服奖励的领取规则与个人相同，只是需要计算全服玩家的击退Boss数量',
  '3.个人击退数较多的前100名还将纳入个人击退排行榜',
];

/** The ladders, by the numbers that claim from them. */
enum Hunt {
  own,
  all,
}

const stepOf = ({ num, articlelist: [item], status, num2 }: Message<'CommonRewardInfo'>): Step => {
  return { needed: num, item, state: status, note: num2 ? t('需个人击退', [num2]) : undefined };
};
const killsOf = (kills: number) => [{ caption: t('击退'), text: kills }];
const line = { width: 680, align: 'center' } as const;
const shape = { side: 130, interval: 160 };
const ladder = { x: 24, width: 632, marker: 'always' } as const;

class ChristmasRewardPanel extends StageClosePanel {
  private readonly timeTxt = label(this.body, { ...line, look: 'caption', y: 258 });
  readonly all = new RewardLadder(this.body, { ...ladder, y: 326, height: 184, shape: { ...shape, beyond: shape.side / 3 } });
  readonly own = new RewardLadder(this.body, { ...ladder, y: 536, shape });
  readonly btnRank = button(this.body, { look: 'blue', text: t('查看排名'), width: 260, centerX: 0, y: 696 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}caristmas_boss_bg.png` });
    this.setHelpInfo(t('活动说明'), paragraphs(...rules));
    label(this.body, { ...line, look: 'value', text: t('全服击退'), y: 296 });
    label(this.body, { ...line, look: 'value', text: t('个人击退'), y: 508 });
  }

  setInfo(event: Reply<'CARISTMAS_BOSS_INFO'>): void {
    this.all.setInfo(event.rewardlist2.map(stepOf), event.allkill, !this.manager);
    this.own.setInfo(event.rewardlist1.map(stepOf), event.personalkill, !this.manager);
    const [from, to] = [event.begintime, event.endtime].map((time) => changeTimeToDateFormat(time, 'MM/dd'));
    this.timeTxt.text = t('活动时间x', [`${from} - ${to}`]);
  }
}

function showRanking({ rankinfo, killranging, killnum }: Reply<'CARISTMAS_BOSS_REWARD_INFO'>): void {
  const rows = rankinfo.map((one) => ({ ...one, place: one.killranging, figures: killsOf(one.killnum) }));
  const row = rankRows({ badges: ['league'], hasLineUp: true });
  openRanking(rows, { place: killranging, figures: killsOf(killnum) }, { title: t('个人击退排行榜'), row });
}

class CaristmasRewardGraphWorker extends ActivityGraphWorker<ChristmasRewardPanel, 'CARISTMAS_BOSS_INFO'> {
  constructor(panel: ChristmasRewardPanel) {
    super('CaristmasRewardGraphWorker', panel, 'CARISTMAS_BOSS_INFO');
    this.onInfo((event) => panel.setInfo(event));
    this.onClaim('CARISTMAS_BOSS_GET_REWARD');
    hear(this, 'CARISTMAS_BOSS_REWARD_INFO', showRanking);
    panel.own.on('.select', (id: number) => this.press(id, Hunt.own));
    panel.all.on('.select', (id: number) => this.press(id, Hunt.all));
    panel.btnRank.on('tap', () => send('CARISTMAS_BOSS_REWARD_INFO'));
  }

  /** What all have done together pays only those who had a hand in it. */
  private press(id: number, type: Hunt): void {
    const { personalkill, rewardlist1, rewardlist2 } = latest('CARISTMAS_BOSS_INFO')!;
    const { status, articlelist, num2: needed } = (type === Hunt.all ? rewardlist2 : rewardlist1)[id];
    this.claimOrExplain(status, articlelist[0], () => {
      if (personalkill >= needed) send('CARISTMAS_BOSS_GET_REWARD', { id, type });
      else showAlert(t('领取该奖励需要个人击退boss', [personalkill, needed]));
    });
  }
}

/** Bosses that players beat back, each alone and all together. */
export default activityModule({
  pictures: ['caristmas_boss_bg.png'],
  panel: () => new ChristmasRewardPanel(),
  worker: (panel) => new CaristmasRewardGraphWorker(panel),
  opens: 'withReply',
});
