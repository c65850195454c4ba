/*
 * Connects the line-up tab to the model, the server and the other windows. Player actions open
 * windows or send requests, and the reply handlers redraw the tab from diceList. Swap mode links
 * the two halves: the information window starts it, and a tapped or dropped-on slot ends it
 * through changeTo, which sends the whole new line-up. Listeners are set up once in the
 * constructor, except the stage listener that closes the hints, which lives from onSelect to
 * onLeave.
 */
import {
  ActiveComboSkillPanel,
  Alert,
  addMsg,
  checkNewDice,
  currencyEnough,
  DotEnum,
  gotoRecharge,
  InfoMode,
  MusicPlayer,
  ShopEnum,
  setComponentRed,
  showAlert,
  showDiceInfo,
  TabGraphWorker,
} from '../../../common';
import { stage, type Touch } from '../../../engine';
import { factories } from '../../../framework';
import {
  awakeMaterials,
  type DiceEntity,
  diceList,
  isAwaited,
  latest,
  type RecommendVo,
  redDots,
  send,
  userInfo,
} from '../../../model';
import { UnionChatType } from '../../../protocol';
import { isInTutorial, t } from '../../../tables';
import { InfoChoice } from '../info/choices';
import { placeOrSwap } from '../placeOrSwap';
import { DiceAwakeAniPanel } from '../results/awakeAniPanel';
import { DiceLevelUpPanel } from '../results/levelUpPanel';
import { ChangeGroupNameAlert, DiceChangeInfoAlert, DiceGroupOpenPanel } from './alerts';
import type { FightDiceTabContainer } from './fightDiceTab';
import { DiceAwakeMaterialPanel } from './materialPanel';
import { byQuality, initialSort, sorts } from './sorts';

declare module '../../../framework/actionCollection' {
  interface ActionCollection {
    '.recommend.use': { vo: RecommendVo };
  }
}

/** The `type` of a line-up change: where the new dice come from. */
const LineUpChange = { byHand: 0, recommended: 1 };

/** Controls the tab of the line-ups and the collection. */
export class FightDiceGraphWorker extends TabGraphWorker<FightDiceTabContainer> {
  /**
   * Kept here rather than in the sort menu, so each redraw of the owned dice uses the last choice.
   */
  private order = sorts[initialSort].order;
  /** Whether the next chat message that the server accepts is a line-up from here, not a line written just before. */
  private isSharing = false;

  constructor(tab: FightDiceTabContainer) {
    super('FightDiceGraphWorker', tab, '.unselect.dice');
    this.listenToServer();
    this.listenToLineUps();
    const { sortView } = tab;
    tab.on('.normal.dice.select', (die: DiceEntity) => {
      this.showOwned(die);
      // The cell drops its own badge on a tap; this brings the model and the server in line.
      clearNewMark(die);
    });
    tab.on('.dice.check', (die: DiceEntity) => {
      const confirm = (choice?: number) => choice === InfoChoice.guide && this.showGuide(die);
      showDiceInfo(die, InfoMode.viewOnly, { offersGuide: true, confirm });
    });
    tab.btnCrit.on('tap', (touch: Touch) => {
      // Without the stop, the tap would reach the stage, whose listener closes the hints, and the
      // tip would vanish as soon as it appeared.
      touch.stop();
      MusicPlayer.playSound('btnclick');
      tab.showCritDes();
    });
    tab.btnSort.on('tap', (touch: Touch) => {
      touch.stop();
      MusicPlayer.playSound('btnclick');
      sortView.visible = !sortView.visible;
    });
    tab.btnExchange.on('tap', () => factories.get('ExchangeMallFactory').startFactory());
    sortView.on('.sort', (index: number) => {
      this.order = sorts[index].order;
      this.showDices();
    });
  }

  private listenToServer(): void {
    this.onAcceptedWhileShown('DICE_LEVEL_UP', ({ diceinfo }) => {
      this.showAll();
      // The result screen needs both states; if the die is not in the map or not in the list, only
      // the redraw happens.
      const [before, now] = takeChange(diceList.upgradeDic, diceinfo?.diceid);
      if (before && now) new DiceLevelUpPanel(onResultClosed).setInfo(before, now, diceList.criticalstrike);
    });
    this.onAcceptedWhileShown('DICE_AWAKE', ({ diceinfo }) => {
      this.showAll();
      const [before, now] = takeChange(diceList.awakeDic, diceinfo?.diceid);
      if (before && now) new DiceAwakeAniPanel(onResultClosed).setInfo(before, now);
    });
    this.onAcceptedWhileShown('DICE_GROUP_CHANGE', () => {
      this.showGroup();
      addMsg(t('切换阵容成功'));
      MusicPlayer.playSound('change_format');
    });
    this.onAcceptedWhileShown('DICE_GROUP_NAME_CHANGE', ({ lineup, name }) => {
      const group = diceList.getGroupById(lineup);
      // The name goes into the model here, on the server's word, and not when the player confirms
      // it.
      if (group) group.groupname = name;
      this.showGroup();
    });
    this.onAcceptedWhileShown('DICE_GROUP_OPEN', () => {
      addMsg(t('已成功解锁新的阵容位'));
      this.showHeader();
    });
    this.onAcceptedWhileShown('UNION_CHAT_SEND', () => {
      // Ordinary chat messages get the same reply, so only a share started here leads on to the
      // union page.
      if (this.isSharing) factories.get('HallFactory').dispatchAction('.go.to.union', 0);
    });
    this.onReplyWhileShown('DICE_LIST', () => this.showAll());
    this.onReplyWhileShown('DICE_CHANGE', ({ status }) => {
      if (status) return;
      this.showHeader();
      this.showDices();
    });
    this.onReplyWhileShown('NEW_TIP', () => this.showTips());
  }

  private listenToLineUps(): void {
    const { base: tab } = this;
    const { formation } = tab;
    formation.tab.on('.select', () => this.showGroup());
    formation.tab.on('.cancel', () => new DiceGroupOpenPanel(diceList.openarticle, openGroup).openAlert());
    formation.nameBg.on('tap', () => this.rename());
    formation.btnShare.on('tap', () => this.share());
    formation.btnRecommend.on('tap', () => factories.get('RecommendDiceFactory').startFactory());
    formation.btnBag.on('tap', showMaterials);
    formation.on('.combo.skill.show', () => {
      if (this.group) new ActiveComboSkillPanel().setInfo(this.group.comboskillList).openAlert();
    });
    tab.on('.formation.dice.select', (die?: DiceEntity) => {
      // In swap mode a tapped slot is the target, even an empty one; otherwise it opens the die's
      // window, and an empty slot does nothing.
      if (tab.changeDice) this.changeTo(die);
      else if (die) this.showOwned(die);
    });
    tab.on('.replace', (die?: DiceEntity) => this.changeTo(die));
    tab.on('.stop.move.scene', (isStopped: boolean) => this.dispatchAction('.stop.move.scene', isStopped));
    tab.btnCancel.on('tap', () => {
      tab.changeMode();
      MusicPlayer.playSound('btnclick');
    });
    this.on('.recommend.use', ({ vo }: { vo: RecommendVo }) => {
      const replace = ({ id, recommenddice }: RecommendVo, lineup: number) =>
        send('DICE_GROUP_CHANGE', { type: LineUpChange.recommended, id, lineup, diceidlist: recommenddice.diceids });
      new DiceChangeInfoAlert(diceList.getGroupName(), vo, replace).openAlert();
    });
  }

  /** Fills the tab early: a swipe shows the page before it is selected. */
  override onRegister(): void {
    this.showAll();
  }

  protected override onSelect(): void {
    // A share left unanswered on an earlier visit must not pull the player to the union page now.
    this.isSharing = false;
    stage.on('tap', this.closeHints, this);
    this.showAll();
    DotEnum.addDot(DotEnum.DICE_INFO);
  }

  /** Nothing to request: the server pushes the dice, also after a lost connection. */
  protected override ask(): void {}

  protected override onLeave(): void {
    stage.off('tap', this.closeHints, this);
    this.closeHints();
    // Ends swap mode, so the tab does not come back with a die still waiting for its place.
    this.base.changeMode();
  }

  private closeHints(): void {
    this.base.sortView.visible = false;
    this.base.hideCritDes();
  }

  private get group() {
    // Undefined while the model has no line-up for the chosen tab, so the callers check it.
    return diceList.groupArr[this.base.formation.tab.selectIndex];
  }

  private showAll(): void {
    this.showGroup();
    this.showHeader();
    this.showDices();
  }

  private showGroup(): void {
    if (this.group) this.base.setGroup(this.group);
  }

  private showHeader(): void {
    this.base.setInfo(diceList);
    this.showTips();
  }

  private showTips(): void {
    setComponentRed(this.base.btnExchange, redDots.has('Exchange_Mall_Tip'), 0.6);
    // A line-up that is not in the model counts as locked. If just line-up 0 is open, this gives
    // [false, true, true], and the red dot can go on the second tab.
    const locked = [0, 1, 2].map((id) => !diceList.getGroupById(id)?.isUnlocked);
    this.base.formation.tab.setState(locked, redDots.has('DICE_GROUP_UNLOCK'));
  }

  private showDices(): void {
    const { diceList: owned, diceunActive: missing } = diceList;
    // The sort works in place, so copies are sorted and the model keeps its own order.
    this.base.setDices([...owned].sort(this.order), [...missing].sort(byQuality));
  }

  private showOwned(die: DiceEntity): void {
    MusicPlayer.playSound('click');
    showDiceInfo(die, InfoMode.owned, {
      offersGuide: true,
      // A confirmation without a choice counts as an upgrade.
      confirm: (choice = InfoChoice.upgrade) => this.applyChoice(die, choice),
      // The window's use button arrives here as cancel: it starts swap mode with this die.
      cancel: () => {
        this.base.changeMode(die);
        MusicPlayer.playSound('btnclick');
      },
    });
  }

  private applyChoice(die: DiceEntity, choice: InfoChoice): void {
    const { diceid: id } = die;
    if (choice === InfoChoice.guide) this.showGuide(die);
    else if (choice === InfoChoice.awaken) send('DICE_AWAKE', { id, type: 0 }, true);
    else {
      // The price of upgrading all at once is on the die itself, that of a single upgrade in its
      // consumption data; if that is missing, the price is 0.
      const price = choice === InfoChoice.upgradeAll ? die.upgold : (die.diceConsume?.consumegold ?? 0);
      // The choice goes out as the type, so the values of upgrade and upgradeAll are part of the
      // protocol and must not be renumbered.
      if (currencyEnough('gold', price)) send('DICE_LEVEL_UP', { id, type: choice }, true);
      MusicPlayer.playSound('click');
    }
  }

  private showGuide({ diceid }: DiceEntity): void {
    factories.get('TreasureDetailFactory').startFactory(diceid, true);
  }

  /** The chosen die takes the place of another; if both stand in the line-up they swap. */
  private changeTo(other?: DiceEntity): void {
    const { group, base } = this;
    const chosen = base.changeDice;
    // Finds the slot by die id: in [5, 8, 3], die 8 gives 1. A target without a die is searched
    // for as 0, and with -1 nothing is sent.
    const place = group?.diceidlist.indexOf(other?.diceid ?? 0) ?? -1;
    if (group && chosen && place >= 0) {
      const ids = placeOrSwap(group.diceidlist, place, chosen.diceid);
      send('DICE_GROUP_CHANGE', { type: LineUpChange.byHand, id: 0, lineup: group.id, diceidlist: ids }, true);
    }
    // Swap mode ends in either case; the slots change when the server has answered.
    base.changeMode();
  }

  private rename(): void {
    MusicPlayer.playSound('click');
    const { group } = this;
    if (group) new ChangeGroupNameAlert((name) => send('DICE_GROUP_NAME_CHANGE', { name, lineup: group.id })).openAlert();
  }

  /** Chat messages may be repeated before the answer comes, but a double tap must not share a line-up twice. */
  private share(): void {
    if (userInfo.unionid <= 0) addMsg(t('你还没有军团'));
    else if (!isAwaited('UNION_CHAT_SEND')) {
      this.isSharing = true;
      send('UNION_CHAT_SEND', { type: UnionChatType.lineUp, img: this.base.formation.tab.selectIndex });
    }
  }
}

function clearNewMark(die: DiceEntity): void {
  if (die.havenew !== 1) return;
  // Cleared before the request, so another tap on the die sends nothing.
  die.havenew = 0;
  send('DICE_NEW_CHANGE', { id: die.diceid });
}

function showMaterials(): void {
  // Without shop information, or with another type, the panel gets no way to smelting.
  const canSmelt = latest('SHOP_INFO')?.awakentype === 1;
  new DiceAwakeMaterialPanel(awakeMaterials.list, canSmelt ? () => gotoRecharge(ShopEnum.AWAKE_SMELTING) : undefined).openAlert();
}

function openGroup(): void {
  // Asks the server only when the cost can be paid; otherwise the player is offered a way to get
  // the item.
  if (diceList.openarticle.enough) {
    send('DICE_GROUP_OPEN');
    return;
  }
  const confirm = () => factories.get('RecharGecourtestGraphFactory').startFactory();
  const names = [t('前往获取'), t('取消')];
  showAlert(t('道具不足，是否前往获取？'), { flag: Alert.CONFIRM_CANCEL, names, confirm, single: false });
}

/** Takes a changed die off the list and returns it as it was and as it is. Changes that arrive on another page stay listed. */
function takeChange(changes: Map<number, DiceEntity>, id = 0): [before?: DiceEntity, now?: DiceEntity] {
  const before = changes.get(id);
  // Taken out so that a later reply for this die cannot show an old state.
  changes.delete(id);
  return [before, diceList.getDiceById(id)];
}

/** During a lesson, the result screens lead on to its next step instead. */
function onResultClosed(): void {
  if (!isInTutorial()) checkNewDice();
}
