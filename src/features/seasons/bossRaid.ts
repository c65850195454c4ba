/*
 * Runs an event with two reward ladders, one for the kills of the whole server and one for the
 * player's own, plus a ranking of players by kills. The main worker passes replies to the panel
 * and turns a tapped rung into a claim, after checking the player's own kills for the shared
 * ladder. The rank button only sends a request; a separate side worker reacts to its reply and
 * opens the ranking window. Rungs are identified by their index in the reply's lists, so ladder
 * and list must stay in step.
 */
import {
  changeTimeToDateFormat,
  claimOrExplain,
  MusicPlayer,
  OneWindow,
  onAccepted,
  RankingPanel,
  rankRows,
  richText,
  StageClosePanel,
  showAlert,
} from '../../common';
import { ActivityGraphWorker, activityModule, paragraphs, RewardLadder, type Step } from '../../common/eventWindow';
import { button, label, picture, row } from '../../engine';
import { app, GraphWorker } from '../../framework';
import { latest, send } from '../../model';
import { BossLadder, type Message, type Reply } from '../../protocol';
import { AppConfig, ColorEnum, isInTutorial, t } from '../../tables';

type Rung = Message<'CommonRewardInfo'>;

const rules = [
  '1.活动期间，个人在对战竞技和协同模式中击退的Boss数量，累计到一定值，即可领取个人击退奖励。（协同模式只计算己方场上的Boss）',
  '2.全服奖励的领取规则与个人相同，只是需要计算全服玩家的击退Boss数量',
  '3.个人击退数较多的前100名还将纳入个人击退排行榜',
];

/**
 * Takes the first article of a rung and ignores further ones. `press` also uses `articlelist[0]`,
 * so the reward explained there is the one drawn here.
 */
const stepOf = ({ num, articlelist: [item], status }: Rung): Step => ({ needed: num, item, state: status });
/**
 * A shared rung carries two thresholds: `num` counts towards the ladder, while `num2` is the
 * number of own kills shown in the note and checked in `press`.
 */
const sharedStepOf = (rung: Rung): Step => ({
  ...stepOf(rung),
  note: richText('需个人击退', rung.num2, ColorEnum.COLOR_YELLOW_TEXT),
});
const killsOf = (kills: number) => [{ caption: t('击退'), text: kills }];
const spacing = { side: 130, interval: 160 };
const ladder = { x: 24, width: 632, marker: 'always' } as const;

class ChristmasRewardPanel extends StageClosePanel {
  readonly all = new RewardLadder(this.body, {
    ...ladder,
    y: 316,
    height: 190,
    spacing: { ...spacing, beyond: spacing.side / 3 },
  });
  readonly btnRank = button(this.body, { skin: 'active/royale_rank.png', right: 30, y: 506, width: 62, height: 62 });
  readonly own = new RewardLadder(this.body, { ...ladder, y: 566, spacing });
  private readonly timeTxt = label(this.body, { look: 'caption', width: 680, align: 'center', y: 738 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}caristmas_boss_bg.png` });
    this.setHelpInfo(t('活动说明'), paragraphs(...rules));
    this.btnHelp.x = 590;
    this.addHeading('bossraid/all.png', '全服击退', 264);
    this.addHeading('bossraid/own.png', '个人击退', 514);
  }

  setInfo(event: Reply<'CARISTMAS_BOSS_INFO'>, scrolls: boolean): void {
    // `rewardlist2` belongs with the server's kills and `rewardlist1` with the player's own.
    // `press` picks its list by the same pairing, so a change here has to be made there too.
    this.all.setInfo(event.rewardlist2.map(sharedStepOf), event.allkill, scrolls);
    this.own.setInfo(event.rewardlist1.map(stepOf), event.personalkill);
    // Month and day alone are shown: an event from 20 December to 2 January reads 12/20-01/02.
    const [from, to] = [event.begintime, event.endtime].map((time) => changeTimeToDateFormat(time, 'MM/dd'));
    this.timeTxt.text = t('活动时间x', [`${from}-${to}`]);
  }

  private addHeading(src: string, text: string, y: number): void {
    const line = row(this.body, { x: 32, y, space: 10, align: 'middle' });
    picture(line, { src, width: 48, height: 48 });
    label(line, { look: 'value', text: t(text) });
  }
}

class ChristmasRewardGraphWorker extends ActivityGraphWorker<ChristmasRewardPanel, 'CARISTMAS_BOSS_INFO'> {
  /** Whether the next reply scrolls: only the first of a run does. */
  private scrolls = true;

  constructor(panel: ChristmasRewardPanel) {
    super('CaristmasRewardGraphWorker', panel, 'CARISTMAS_BOSS_INFO', { refusal: 'told' });
    this.onInfo((event) => {
      panel.setInfo(event, this.scrolls && !isInTutorial());
      // Cleared even if the tutorial held the scrolling back, so a refresh after a claim does not
      // move the ladder under the player's finger.
      this.scrolls = false;
    });
    this.onClaim('CARISTMAS_BOSS_GET_REWARD');
    // The id is the index of the rung in its list, and it is also what the claim sends.
    panel.own.on('.select', (id: number) => this.press(id, BossLadder.own));
    panel.all.on('.select', (id: number) => this.press(id, BossLadder.everybody));
    panel.btnRank.on('tap', () => send('CARISTMAS_BOSS_REWARD_INFO'));
  }

  /** The server-wide rewards also need some kills of the player's own. */
  private press(id: number, type: number): void {
    // Needs an earlier reply: the assertion covers the case that none has come, and destructuring
    // would then throw.
    const { personalkill, rewardlist1, rewardlist2 } = latest('CARISTMAS_BOSS_INFO')!;
    const { status, articlelist, num2: needed } = (type === BossLadder.everybody ? rewardlist2 : rewardlist1)[id];
    // Runs only if `claimOrExplain` calls it. With 5 own kills and a `num2` of 8, a shared rung
    // sends nothing and the alert shows both numbers. A rung of the player's own ladder is sent
    // without looking at `num2`.
    const claim = () => {
      if (type === BossLadder.own || personalkill >= needed) send('CARISTMAS_BOSS_GET_REWARD', { id, type });
      else showAlert(t('领取该奖励需要个人击退boss', [personalkill, needed]));
    };
    MusicPlayer.playSound('click');
    claimOrExplain(status, articlelist[0], claim);
  }
}

/**
 * Has no panel of its own, hence the undefined base. It waits for the reply to the request made by
 * the rank button, and the window is opened when that reply is accepted.
 */
class ChristmasRewardRankGraphWorker extends GraphWorker<undefined> {
  private readonly window = new OneWindow(
    () => new RankingPanel({ title: t('个人击退排行榜'), row: rankRows({ badges: ['league'], hasLineUp: true }) }),
    app.popUpManager,
  );

  constructor() {
    super('CaristmasRewardRankGraphWorker', undefined);
    onAccepted(this, 'CARISTMAS_BOSS_REWARD_INFO', ({ rankinfo, killranging, killnum }) => {
      // The added `place` and `figures` are the names the ranking rows work with. The player's own
      // line below is built with the same `killsOf`, so both show kills alike.
      const rows = rankinfo.map((one) => ({ ...one, place: one.killranging, figures: killsOf(one.killnum) }));
      this.window.open().setInfo(rows, { place: killranging, figures: killsOf(killnum) });
    });
  }
}

/** Rewards for beating back bosses: for the player's own kills, and for those of everybody. */
export default activityModule({
  pictures: ['caristmas_boss_bg.png'],
  panel: () => new ChristmasRewardPanel(),
  worker: (panel) => new ChristmasRewardGraphWorker(panel),
  sideWorkers: () => [new ChristmasRewardRankGraphWorker()],
});
