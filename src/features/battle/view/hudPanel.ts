/*
 * Builds and refreshes the fixed parts of a battle screen, from names and lives to SP and chat,
 * around a container that is centred on taller screens. The `create...` methods make the parts and
 * are left for a subclass to call, in the order in which the parts should overlap. After that,
 * `setBaseInfo` fills in what stays the same, while `setInfo`, `setHp` and `showCount` copy the
 * changing values from the fight data. Modes may leave parts out, so methods check for the
 * optional ones before using them.
 */
import { changeSecondToMinuteString, MusicPlayer } from '../../../common';
import {
  type Button,
  button,
  type Digits,
  digits,
  type Label,
  label,
  Node,
  type Picture,
  type Point,
  picture,
  row,
} from '../../../engine';
import { app } from '../../../framework';
import { FightTypeEnum, lineUpSize, Owner, startingLives } from '../../../protocol';
import { AppConfig, ColorEnum, DataBase, t } from '../../../tables';
import { pointIn } from '../geometry';
import type { PVPFightData } from '../model/fightData';
import type { FightScienceVo } from '../model/fightScience';
import type { SideNumber } from '../viewInterfaces';
import { ChatGrid, ChatPicker, WordChatGrid } from './chat';
import type { Field } from './field';
import { playAlarm } from './fieldEffects';
import { DiceScienceElement, DiceScienceOppoElement, Direction, FightHeart, RankDisplayView } from './hudParts';

const talkMargin = 20;
/**
 * Wider than `talkMargin`, as chat bubbles need more room at the right edge.
 */
const bubbleMargin = 30;
const ranksPerLeague = 5;

/** The places of the parts in a ranked battle; other modes override some. */
export const fieldPlaces = {
  bg: { y: -200 },
  bg1: { y: 430 },
  selfScience: { x: 27, y: 1184, space: 24 },
  oppoScience: { x: 315, y: 6, space: 10 },
  selfName: { x: 540, y: 1112 },
  oppoName: { x: 136, y: 9 },
  selfHeart: { x: 577, y: 1150 },
  oppoHeart: { x: 170, y: 45 },
  btnChatSelf: { x: 607, y: 1200 },
  btnChatOppo: { x: 579, y: 8 },
  bossIcon: { x: 205, y: 512 },
  countTxt: { x: 280, y: 511 },
  btnBuy: { x: 307, y: 1060 },
  spCounter: { x: 53, y: 1116 },
  btnGiveUp: { x: 609, y: 503 },
  btnCombo: { x: 180, y: 1100 },
};

/** A kind of a line-up. */
export interface ScienceView {
  /**
   * `vo` is undefined where the line-up has no die. `sp` is what the player can spend; the
   * opponent's elements are given 0.
   */
  setInfo(vo: FightScienceVo | undefined, sp: number): void;
  /** Shows what a power-up has brought. */
  lvlup?(): void;
}

/** The head-up display of a battlefield: names, lives, SP, power-up bars and buttons. */
export abstract class HudPanel extends Node implements Field {
  /** The battlefield itself, in the middle of taller screens. */
  readonly container = new Node(this, { width: app.StageWidth, height: app.FormatHeight, centerY: 0 });
  /**
   * Has no parent yet: the subclass adds it to the container at the depth it needs.
   */
  readonly effectLayer = new Node(null, { touchable: false });
  readonly overlay = new Node(null, { touchable: false });
  /**
   * A subclass can replace the whole table; the `create...` methods read places from here and not
   * from `fieldPlaces`.
   */
  protected readonly places = fieldPlaces;
  protected readonly canGiveUp: boolean = true;
  bg!: Picture;
  bg1!: Picture;
  selfScienceBox!: Node;
  selfNameTxt!: Label;
  selfRankIcon!: Picture;
  btnCombo!: Button;
  fightrankIcon!: Picture;
  // Not every kind of battle has these.
  btnBuy?: Button;
  /**
   * Made together with `btnBuy` and `spNumTxt` in `createSummonButton`; `setInfo` shows prices
   * only if all three exist.
   */
  priceTxt?: Digits;
  sicon?: Node;
  spNumTxt?: Digits;
  oppoNameTxt?: Label;
  oppoRankIcon?: Picture;
  btnChatSelf?: Button;
  btnChatOppo?: Button;
  btnGiveUp?: Button;
  btnCheat?: Button;
  bossIcon!: Picture;
  countTxt!: Label;
  private selfHeart: FightHeart[] = [];
  private oppoHeart: FightHeart[] = [];
  protected selfScience: ScienceView[] = [];
  protected oppoScience: ScienceView[] = [];
  private countPlate!: Picture;
  private picker: ChatPicker | undefined;
  private showsEmotes = true;
  /**
   * Below any life count, so the first `setHp` can't be mistaken for a loss.
   */
  private lastLife = -1;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight });
    this.enableRenderGroup();
    this.on('enter', () => {
      // The overlay is moved out of this panel, so it takes over the container's offset. Without
      // it, effects on taller screens would appear too high.
      this.overlay.position.copyFrom(this.container.position);
      app.effectLayer.add(this.overlay);
    });
  }

  protected createGround(): void {
    const { container, places } = this;
    this.bg = picture(container, { ...places.bg });
    this.bg1 = picture(container, { ...places.bg1 });
  }

  protected createScience(): void {
    this.selfScienceBox = row(this.container, { ...this.places.selfScience, name: 'selfScienceBox' });
    this.selfScience = Array.from({ length: lineUpSize }, () => this.createScienceElement(this.selfScienceBox, Owner.self));
  }

  protected createScienceElement(bar: Node, type: SideNumber): ScienceView {
    return type === Owner.self ? new DiceScienceElement(bar, this) : new DiceScienceOppoElement(bar);
  }

  protected createSummonButton(): void {
    const { container, places } = this;
    this.btnBuy = button(container, { skin: 'fight/btnbuy.png', ...places.btnBuy, name: 'btnBuy' });
    picture(this.btnBuy, { src: 'fight/icon_sp.png', x: 14, y: 51, width: 33, height: 30, fit: 'inside' });
    this.priceTxt = digits(this.btnBuy, { look: 'value', x: 50, y: 51, width: 50, height: 30, align: 'center' });
    // The icon and the number are children of the plate, so their places count from its corner and
    // move with it.
    const spGrid = plate(container, places.spCounter, 110);
    this.sicon = picture(spGrid, { src: 'fight/icon_sp.png', x: -11, y: -9 });
    this.spNumTxt = digits(spGrid, { look: 'caption', x: 30, width: 80, height: 36, align: 'center' });
  }

  /** Its text is set only when it shows: laying it out fetches the Chinese font. */
  protected createCheat(): void {
    const visible = AppConfig.openCheat();
    this.btnCheat = button(this.container, { look: 'blue-small', text: visible ? '作弊' : '', centerX: 0, top: 60, visible });
  }

  protected createName(): void {
    [this.selfNameTxt, this.selfRankIcon] = namePlate(this.container, this.places.selfName);
  }

  /** The rows of both players empty towards the middle of the screen. */
  protected createHearts(): void {
    // Numbers the hearts from left to right: 0, 1, 2 with three lives. The opponent's row is
    // numbered the other way, 2, 1, 0.
    this.selfHeart = hearts(this.container, this.places.selfHeart, (i) => i);
  }

  /** The other player's name and line-up, and their lives if the player's own are shown. */
  protected createRival(): void {
    const { container, places } = this;
    const bar = row(container, places.oppoScience);
    this.oppoScience = Array.from({ length: lineUpSize }, () => this.createScienceElement(bar, Owner.oppo));
    [this.oppoNameTxt, this.oppoRankIcon] = namePlate(container, places.oppoName);
    // Needs `createHearts` to have run before; if a mode skips that, neither side has hearts.
    if (this.selfHeart.length) this.oppoHeart = hearts(container, places.oppoHeart, (i) => startingLives - 1 - i);
  }

  protected createChatButtons(): void {
    const { container, places } = this;
    this.btnChatSelf = button(container, { skin: 'fight/chat_self.png', ...places.btnChatSelf });
    this.btnChatOppo = button(container, { skin: 'fight/chat_enemy_0.png', ...places.btnChatOppo });
  }

  protected createGiveUp(): void {
    this.btnGiveUp = button(this.container, { skin: 'fight/giveup.png', ...this.places.btnGiveUp, name: 'btnGiveUp' });
    this.btnGiveUp.visible = this.canGiveUp;
  }

  protected createButtons(): void {
    const { container, places } = this;
    this.btnCombo = button(container, { skin: 'fight/btncomboskill.png', ...places.btnCombo });
  }

  protected createBossCount(): void {
    const { container, places } = this;
    this.fightrankIcon = picture(container, { centerX: 0, top: 500, touchable: false });
    // Starts with no width, because `fitCountPlate` only ever widens it.
    this.countPlate = plate(container, places.countTxt, 0).set({ visible: false });
    this.bossIcon = picture(container, { ...places.bossIcon, width: 65, height: 65, fit: 'inside', visible: false });
    this.countTxt = label(container, { ...places.countTxt, size: 21, strokeWidth: 3, height: 67, valign: 'middle' });
  }

  /** The background pictures, back to front. */
  protected groundsOf({ self, oppo }: PVPFightData): readonly (string | undefined)[] {
    // The first goes to `bg`, the second to `bg1`, which lies over it. An entry may be undefined
    // if the player has no skin.
    return [oppo.skin?.pvpbg1, self.skin?.pvpbg];
  }

  protected showsFriend({ isfriends }: PVPFightData): boolean {
    return isfriends === 1;
  }

  setBaseInfo(fight: PVPFightData): void {
    const { self, oppo, fighttype } = fight;
    const { oppoRankIcon, oppoNameTxt } = this;
    this.selfRankIcon.src = self.rankVo?.iconUrl ?? '';
    this.selfNameTxt.text = self.playername;
    if (oppoRankIcon && oppoNameTxt) {
      oppoRankIcon.src = oppo.rankVo?.iconUrl ?? '';
      oppoNameTxt.text = oppo.playername;
      oppoNameTxt.color = this.showsFriend(fight) ? ColorEnum.COLOR_YELLOW_TEXT : ColorEnum.COLOR_WHITE;
    }
    // Goes over the two pictures and not over the returned list, so a mode that names one ground
    // clears the other picture.
    [this.bg.src, this.bg1.src] = [0, 1].map((i) => this.groundsOf(fight)[i] ?? '');
    const isRanked = fighttype === FightTypeEnum.PVP_FIGHT || fighttype === FightTypeEnum.FUN_FIGHT;
    // The lower rank number decides, five ranks to a league: ranks 12 and 8 give (8 - 1) / 5 =
    // 1.4, so league 1. A rank of 0 would give -1 and is raised to 0.
    const league = Math.max(0, Math.floor((Math.min(self.rank, oppo.rank) - 1) / ranksPerLeague));
    this.fightrankIcon.src = isRanked ? `fight/rank_${league}.png` : '';
    if (!isRanked) return;
    // Moves the countdown to the left, clear of the league icon in the middle. The plate needs no
    // change here, as `fitCountPlate` places it by the text: 92 - 32 = 60.
    this.bossIcon.x = 15;
    this.countTxt.x = 92;
  }

  setInfo(fight: PVPFightData): void {
    const { self, oppo, cost } = fight;
    this.selfScience.forEach((element, i) => void element.setInfo(self.dices[i], self.sp));
    this.oppoScience.forEach((element, i) => void element.setInfo(oppo.dices[i], 0));
    const { priceTxt, spNumTxt, btnBuy } = this;
    // Modes without a summon button stop here, after both line-ups have been refreshed.
    if (!priceTxt || !spNumTxt || !btnBuy) return;
    priceTxt.text = cost;
    spNumTxt.text = self.sp;
    // Having exactly the price is enough: with 30 SP and a cost of 30 the button keeps its colour.
    btnBuy.grey = cost > self.sp;
  }

  /** Only the loss of the player's own life has a sound and a flash. */
  setHp({ self, oppo }: PVPFightData): void {
    // Every heart is given the whole life count, not its own share; its number from `hearts` tells
    // it apart.
    for (const heart of this.selfHeart) heart.heart = self.life;
    for (const heart of this.oppoHeart) heart.heart = oppo.life;
    if (self.life < this.lastLife) {
      MusicPlayer.playSound('losehp');
      this.loseHpEffect(Owner.self);
    }
    // Stored only after the comparison, and after a gain too, so that the next loss is measured
    // from the new count.
    this.lastLife = self.life;
    if (this.spNumTxt) this.spNumTxt.text = self.sp;
  }

  loseHpEffect(type: SideNumber): void {
    playAlarm(this.container, type);
  }

  /** The boss of this battle and the time until it comes. */
  showCount({ countTime, bossid }: PVPFightData, show = true): void {
    const isOn = show && countTime > 0;
    this.bossIcon.visible = this.countTxt.visible = this.countPlate.visible = isOn;
    // While hidden, the icon and text keep their old content; they are filled again before they
    // are next seen.
    if (!isOn) return;
    this.bossIcon.src = DataBase.getElementById('monster', bossid)?.thumbIcon ?? '';
    // Milliseconds are cut to whole seconds: 59999 shows as 59 seconds.
    this.countTxt.text = t('魔王降临x', [changeSecondToMinuteString(Math.floor(countTime / 1000))]);
    this.fitCountPlate();
  }

  private fitCountPlate(): void {
    const { countTxt, countPlate } = this;
    // It never shrinks: the width of the digits would make it tremble.
    const width = Math.max(countPlate.width, countTxt.textWidth + 46);
    // A text 100 wide asks for 146, but a plate that has reached 150 stays at 150. Vertically it
    // is centred on the label: (67 - 36) / 2 = 15.5 below its top.
    countPlate.set({ x: countTxt.x - 32, y: countTxt.y + (countTxt.height - countPlate.height) / 2, width });
  }

  /** For modes with rounds, in which the boss is known from the start of the round. */
  protected showRound({ bossid, round }: PVPFightData): void {
    const boss = DataBase.getElementById('monster', bossid);
    // An unknown boss leaves the previous icon in place, whereas `showCount` empties it.
    if (boss) this.bossIcon.src = boss.thumbIcon;
    this.bossIcon.visible = this.countTxt.visible = this.countPlate.visible = true;
    this.countTxt.text = t('x回合', [round]);
    this.fitCountPlate();
  }

  protected levelupScience(): void {
    for (const element of this.selfScience) element.lvlup?.();
  }

  createChat(fight: PVPFightData): void {
    const { container, btnChatSelf } = this;
    // Without a chat button there is no picker, and `showChat` and `hideChat` then do nothing.
    if (!btnChatSelf) return;
    const picker = new ChatPicker(container, this, fight);
    // Lines up the right edges of picker and button, with the picker 5 above.
    picker.position.set(btnChatSelf.x + btnChatSelf.width - picker.width, btnChatSelf.y - 5 - picker.height);
    this.picker = picker;
  }

  showChat(): void {
    this.picker?.show(true);
  }

  hideChat(): void {
    this.picker?.show(false);
  }

  /** Whether the opponent's emotes are shown. */
  get openchat(): boolean {
    return this.showsEmotes;
  }
  set openchat(value: boolean) {
    this.showsEmotes = value;
    // The skin shows the state: 0 while emotes are on, 1 while they are off.
    if (this.btnChatOppo) this.btnChatOppo.skin = `fight/chat_enemy_${value ? 0 : 1}.png`;
  }

  showFace(id: number, type: SideNumber): void {
    const vo = DataBase.getElementById('expression', id);
    const { container, btnChatSelf, btnChatOppo } = this;
    // Switching emotes off silences the opponent only; the player's own still appear.
    if (!vo || !btnChatSelf || !btnChatOppo || (type === Owner.oppo && !this.showsEmotes)) return;
    const Bubble = vo.emtype ? WordChatGrid : ChatGrid;
    const bubble = new Bubble(container, vo, type);
    // The own bubble is centred on the chat button, the opponent's on the screen.
    const middle = type === Owner.self ? btnChatSelf.x + btnChatSelf.width / 2 : container.width / 2;
    // The margin leaves a phrase room to swell.
    bubble.x = Math.min(middle - bubble.width / 2, container.width - bubble.width - bubbleMargin);
    bubble.y = type === Owner.self ? btnChatSelf.y - 15 - bubble.height : btnChatOppo.y + btnChatOppo.height + 15;
  }

  /** Shows the name of a player's rank in a bubble at their badge. Each player has one bubble at a time. */
  createTalkView(side: SideNumber, { self, oppo }: PVPFightData): void {
    const { container } = this;
    const isOwn = side === Owner.self;
    const direction = isOwn ? Direction.down : Direction.up;
    const badge = isOwn ? this.selfRankIcon : this.oppoRankIcon;
    // The direction stands for the player: down is the own bubble, up the opponent's. While one is
    // open, further calls for that player are ignored.
    if (!badge || container.children.some((child) => child instanceof RankDisplayView && child.dir === direction)) return;
    const bubble = new RankDisplayView(container, direction, (isOwn ? self : oppo).rankVo?.name ?? '');
    // The badge sits inside the name plate, so its place has to be converted to the container's
    // coordinates.
    const { x, y } = pointIn(container, badge);
    const wanted = x + (badge.width - bubble.width) / 2;
    // Keeps the bubble on the screen: at a width of 720, a bubble 200 wide that wants x 560 is
    // held at 720 - 20 - 200 = 500.
    bubble.x = Math.max(talkMargin, Math.min(wanted, this.width - talkMargin - bubble.width));
    bubble.y = isOwn ? y - bubble.height : y + badge.height;
  }

  override destroy(): void {
    if (this.destroyed) return;
    super.destroy();
    // The overlay hangs on the app's layer once the panel has entered, so destroying the panel
    // does not take it along. The effect layer may never have been given a parent.
    this.overlay.destroy();
    this.effectLayer.destroy();
  }
}

const plate = (parent: Node, place: Point, width: number) =>
  picture(parent, { src: 'fight/name_bg.png', slice: '15,15,15,15', ...place, width, height: 36 });

function namePlate(parent: Node, place: Point): [name: Label, rank: Picture] {
  const ground = plate(parent, place, 170);
  // Without a height a long name shrinks on its one line.
  const name = label(ground, { x: 30, width: 130, centerY: 0, size: 18, strokeWidth: 3, align: 'center', overflow: 'shrink' });
  // Placed from the plate's corner: for a plate at x 540 the badge begins at 506 and sticks out to
  // the left.
  return [name, picture(ground, { x: -34, y: -10, width: 60, height: 60, fit: 'inside' })];
}

function hearts(parent: Node, place: Point, order: (i: number) => number): FightHeart[] {
  const line = row(parent, { ...place, space: 3 });
  return Array.from({ length: startingLives }, (_, i) => new FightHeart(line, order(i)));
}
