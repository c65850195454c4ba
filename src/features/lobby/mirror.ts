/*
 * Shows the terms for entering the mirror mode and leads the player through the ticket purchase
 * into a match. The worker reads the latest ACTIVE_MIRROR reply both to fill the panel and to
 * decide what a tap does: a ticket holder is matched at once, anyone else must first confirm the
 * price. An accepted purchase goes on to the match without a second tap.
 */
import { Alert, currencyEnough, onAccepted, showAlert, showCurrencyEffect } from '../../common';
import { type Asset, button, label, type Node, picture, row } from '../../engine';
import { app } from '../../framework';
import { latest, send } from '../../model';
import type { Reply } from '../../protocol';
import { Currency } from '../../protocol';
import { AppConfig, DataBase, parseRewards, t } from '../../tables';
import { addPoster, Section } from './blocks';
import { ModeModule } from './modeModule';
import { ModePanel } from './modePanel';
import { ActiveType } from './modes';
import { ModeGraphWorker } from './modeWorker';

type Info = Reply<'ACTIVE_MIRROR'>;

/**
 * A function, so BG_URL is read at each call and not when the module loads.
 */
const banner = () => `${AppConfig.BG_URL}mirror_banner.png`;
/** The only ticket on sale here. */
const normalTicket = 0;

/** A price or a reward with its name. */
function addAmount(parent: Node, name: string, { id, num }: { id: number; num: number }): void {
  const line = row(parent, { space: 8, align: 'middle' });
  label(line, { look: 'value', text: t(name) });
  picture(line, { src: DataBase.getElementById('article', id)?.iconUrl, width: 48, height: 48, fit: 'inside' });
  label(line, { look: 'emphasis', size: 28, text: num });
}

class MirrorPanel extends ModePanel {
  private readonly terms = new Section(this.main, { height: 250 });
  /**
   * Hidden until the first setInfo, because its text depends on the reply.
   */
  readonly btnEnter = button(this.terms, { look: 'yellow', centerX: 0, y: 76, width: 260, visible: false });
  private readonly amounts = row(this.terms, { centerX: 0, y: 168, space: 70, align: 'middle' });

  constructor() {
    super(t('随机镜像匹配'), ActiveType.mirror);
    this.stack([addPoster(this.main, banner()), this.terms], false);
  }

  setInfo({ type, type2, ticketdiamond, award, award2 }: Info): void {
    const { amounts } = this;
    const hasTicket = type !== 0 || type2 !== 0;
    // The normal ticket wins when both are held: type 1 with type2 1 gives the normal field and
    // award, while type 0 with type2 1 gives the elite field and award2. With both at 0 the normal
    // field is offered at its price.
    const isElite = type !== 1 && type2 === 1;
    const [prize] = parseRewards(isElite ? award2 : award);
    this.terms.title = t(hasTicket ? '请进入战场战斗' : '请选择你要进入的战场');
    this.btnEnter.visible = true;
    this.btnEnter.text = t(isElite ? '精英场' : '普通场');
    amounts.clear();
    if (hasTicket) label(amounts, { look: 'good', text: t('你已购买该门票') });
    else addAmount(amounts, '门票', { id: Currency.diamond, num: ticketdiamond });
    if (prize) addAmount(amounts, '获胜奖励', prize);
  }
}

class MirrorGraphWorker extends ModeGraphWorker<MirrorPanel> {
  /** The battle whose reward has flown to its counter. */
  private celebrated: Reply<'CROSS_PVP_RESULT'> | undefined;

  constructor(panel: MirrorPanel) {
    super('MirrorGraphWorker', panel, ActiveType.mirror, { anyLogInCounts: true });
    onAccepted(this, 'ACTIVE_MIRROR_BUY', () => {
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
    const { type = 0, type2 = 0, ticketdiamond = 0 } = latest('ACTIVE_MIRROR') ?? {};
    if (type || type2) {
      this.match();
      return;
    }
    // Nothing is sent unless currencyEnough accepts the price that was read at the tap.
    const confirm = () => currencyEnough('diamond', ticketdiamond) && send('ACTIVE_MIRROR_BUY', { type: normalTicket });
    showAlert(t('花费钻石进入镜像模式', [ticketdiamond]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  protected override fightEnd(): void {
    const result = latest('CROSS_PVP_RESULT');
    // Results are compared by identity, so a second call with the same reply object shows no
    // second effect. A lost battle is remembered too, but only a result with life above 0 is
    // celebrated.
    const isNew = result !== this.celebrated;
    this.celebrated = result;
    if (isNew && result && result.life > 0) {
      showCurrencyEffect({ x: app.StageWidth / 2, y: app.StageHeight / 2 }, 'diamond');
    }
    super.fightEnd();
  }
}

export default class MirrorModule extends ModeModule {
  static assets = (): Asset[] => [{ url: banner(), kind: 'picture' }];

  /**
   * The first worker's panel is what ModeModule lays over the list.
   */
  override readonly graphWorkers = [new MirrorGraphWorker(new MirrorPanel())] as const;
}
