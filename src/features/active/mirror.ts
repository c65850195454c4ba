/*
 * Sells a ticket for a mirror battle, starts the match and shows what a win pays. The panel only
 * draws the reply it is given; the worker reads the latest reply, chooses on a tap between
 * matching and buying, and goes on to the match once the purchase is answered. After a battle the
 * worker remembers the result it has handled, so a diamond reward is animated once.
 */
import { Alert, currencyEnough, showAlert, showCurrencyEffect } from '../../common';
import { type Asset, button, type Label, label, type Node, picture, row } from '../../engine';
import { app } from '../../framework';
import { latest, send } from '../../model';
import type { Reply } from '../../protocol';
import { AppConfig, ConstCollection, DataBase, parseRewards, t } from '../../tables';
import { ModeGraphWorker, ModeModule, ModePanel } from './frame';
import { ActiveType } from './modes';

type Info = Reply<'ACTIVE_MIRROR'>;

/**
 * As a function it reads BG_URL at the time of use, not when the module is loaded.
 */
const banner = () => `${AppConfig.BG_URL}mirror_banner.png`;
/** The only ticket on sale here. */
const normal = 0;

/** A price or a reward with its name. */
class MirrorText {
  private readonly line;
  private readonly name: Label;
  private readonly icon;
  private readonly value: Label;

  constructor(parent: Node, y: number) {
    this.line = row(parent, { centerX: 0, y, height: 40, space: 8, align: 'middle' });
    this.name = label(this.line, { look: 'value' });
    this.icon = picture(this.line, { width: 38, height: 38, fit: 'inside' });
    this.value = label(this.line, { look: 'value' });
  }

  setInfo(name: string, id: number, num: number): void {
    this.name.text = name;
    this.icon.src = DataBase.getElementById('article', id)?.iconUrl ?? '';
    this.value.text = num;
  }

  set visible(value: boolean) {
    this.line.visible = value;
  }
}

class MirrorPanel extends ModePanel {
  private readonly banner = picture(this.container, { src: banner(), x: 15, y: this.changeScenePos(220) });
  private readonly stateTxt = label(this.container, {
    look: 'value',
    y: this.changeScenePos(810),
    width: this.width,
    height: 40,
    align: 'center',
  });
  readonly btnEnter = button(this.container, {
    look: 'yellow',
    centerX: 0,
    y: this.changeScenePos(870),
    width: 260,
    visible: false,
  });
  private readonly price = new MirrorText(this.container, this.changeScenePos(960));
  private readonly award = new MirrorText(this.container, this.changeScenePos(1010));

  constructor() {
    super(t('随机镜像匹配'));
    this.banner.touchable = false;
  }

  setInfo({ type, type2, ticketdiamond, award, award2 }: Info): void {
    const hasTicket = type !== 0 || type2 !== 0;
    // A `type` of 1 takes precedence: with type 1 and type2 1 the normal label and `award` are
    // shown, with type 0 and type2 1 the elite label and `award2`. Without any ticket the normal
    // side is shown, which is also the one on sale.
    const isElite = type !== 1 && type2 === 1;
    // Only the first reward is shown. An empty list falls back to id 0 and num 0 instead of
    // failing in the destructuring.
    const [{ id = 0, num = 0 } = {}] = parseRewards(isElite ? award2 : award);
    this.stateTxt.text = t(hasTicket ? '请进入战场战斗' : '请选择你要进入的战场');
    this.btnEnter.visible = true;
    this.btnEnter.text = t(isElite ? '精英场' : '普通场');
    this.price.visible = !hasTicket;
    this.price.setInfo(t('门票'), ConstCollection.diamond_id, ticketdiamond);
    this.award.setInfo(t('获胜奖励'), id, num);
  }
}

class MirrorGraphWorker extends ModeGraphWorker<MirrorPanel> {
  /** The battle whose reward has flown to its counter. */
  private celebrated: Reply<'CROSS_PVP_RESULT'> | undefined;

  constructor(panel: MirrorPanel) {
    super('MirrorGraphWorker', panel, ActiveType.mirror);
    // A bought ticket is used at once: the match follows the reply without a second tap.
    this.hear('ACTIVE_MIRROR_BUY', () => {
      this.ask();
      this.match();
    });
    panel.btnEnter.on('tap', () => this.enter());
  }

  protected override showInfo(): void {
    const info = latest('ACTIVE_MIRROR');
    if (info) this.base.setInfo(info);
  }

  private enter(): void {
    // The defaults stand for a missing reply. The button stays hidden until setInfo has run with
    // one.
    const { type = 0, type2 = 0, ticketdiamond = 0 } = latest('ACTIVE_MIRROR') ?? {};
    if (type || type2) {
      this.match();
      return;
    }
    // The balance is checked on confirming, not on opening the dialog, and a false result keeps
    // the purchase from being sent.
    const confirm = () => currencyEnough('diamond', ticketdiamond) && send('ACTIVE_MIRROR_BUY', { type: normal });
    showAlert(t('花费钻石进入镜像模式', [ticketdiamond]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  protected override fightEnd(): void {
    const result = latest('CROSS_PVP_RESULT');
    // Results are told apart by identity, not by content, so a second call with the same stored
    // object doesn't repeat the effect. The result is remembered even if it was lost or held no
    // diamonds.
    const isNew = result !== this.celebrated;
    this.celebrated = result;
    // Gold and crowns fly by themselves after every battle.
    if (isNew && result && result.life > 0 && result.award.some(({ id }) => id === ConstCollection.diamond_id)) {
      showCurrencyEffect({ x: app.StageWidth / 2, y: app.StageHeight / 2 }, 'diamond');
    }
    super.fightEnd();
  }
}

export default class MirrorModule extends ModeModule {
  static assets = (): Asset[] => [{ url: banner(), kind: 'picture' }];

  override readonly graphWorkers = [new MirrorGraphWorker(new MirrorPanel())] as const;
}
