/*
 * Builds the cards that present a line-up: a name, a row of dice and a text whose length sets the
 * height of the card. The recommended cards add a like button, a use button and, where there is
 * one, a reward. They change no data on a tap but emit the entry on `target`, where a worker
 * decides what happens. `showLike` is the way back, called once a like has been accepted.
 */
import { CommonChoiceItemElement, progressBar, SmallDice, setComponentRed } from '../../../common';
import { button, label, Node, picture, row } from '../../../engine';
import { diceList, type RecommendVo } from '../../../model';
import { RewardState } from '../../../protocol';
import { type DicedetailGroupVo, t } from '../../../tables';
import { LikeButton } from '../likeButton';

export const cardWidth = 622;
export const tabNames = ['竞技', '协同'];
const middle = { align: 'center', valign: 'middle' } as const;

/** Dice side by side. A tap on one emits '.click' on `listener`. */
function showDice(parent: Node, ids: readonly number[], size: number, listener: Node): void {
  for (const id of ids) {
    const icon = new SmallDice(parent, { width: size, height: size });
    // The background is hidden before the die is set, leaving the icon on the card's own ground.
    icon.bg.visible = false;
    icon.setInfo(diceList.getDiceAlways(id));
    icon.on('.click', (die) => listener.emit('.click', die));
  }
}

/**
 * A recommended line-up with its win rate, as high as its review needs. Emits '.recommend.use', '.recommend.get.reward' and
 * '.recommend.like' with the entry, and '.click' with a die, all on `target`.
 */
export class RecommendGroupElement extends Node {
  private readonly like;

  constructor(
    parent: Node,
    private readonly entry: RecommendVo,
    target: Node,
    hasWinRate = true,
  ) {
    super(parent, { width: cardWidth });
    const { name, describe, diceids, win } = entry.recommenddice;
    // Returns a handler and emits nothing yet; the entry is looked at only when the tap comes.
    const tell = (event: string) => () => target.emit(event, entry);
    const ground = picture(this, { src: 'diceres/des_bg.png', slice: '30,30,30,30', width: cardWidth });
    label(this, { look: 'value', text: name, centerX: 0, y: 12, width: 360, height: 40, ...middle, overflow: 'shrink' });
    const use = { look: 'yellow-small', text: t('使用'), right: 18, y: 12, width: 104 } as const;
    // Grey is only a look here: the handler stays attached, so a tap still reaches the listener,
    // which can explain why the line-up is not usable.
    button(this, { ...use, grey: !entry.isHave, onTap: tell('.recommend.use') });
    this.like = new LikeButton(this, { x: 20, y: 10 });
    this.like.btn.on('tap', tell('.recommend.like'));
    this.like.setInfo(entry);
    showDice(row(this, { x: 28, y: 76, space: 14 }), diceids, 82, target);
    // An entry without a first reward gets no reward icon, and the optional call then skips the
    // listener.
    this.addReward()?.on('.select', tell('.recommend.get.reward'));

    const winRate = row(this, { x: 24, y: 172, space: 10, align: 'middle', visible: hasWinRate });
    label(winRate, { look: 'caption', text: t('全服总胜率') });
    const bar = progressBar(winRate, { width: 360, height: 30 });
    // `win` counts tenths of a percent: 523 fills the bar to 0.523 and reads 52.3%.
    bar.value = win / 1000;
    bar.text = `${win / 10}%`;

    // Without the win rate the line moves up by 44 into the free space, and the review follows
    // because it is placed from `line.y`.
    const line = picture(this, { src: 'comboskill/combo_line.png', centerX: 0, y: hasWinRate ? 216 : 172 });
    const text = `${t('阵容简评')}${describe}`;
    const review = label(this, { look: 'caption', size: 21, text, x: 24, y: line.y + 14, width: cardWidth - 48, wrap: true });
    // Must come last, as it needs the measured text. With the win rate the review starts at 230,
    // so a text 50 high gives 230 + 50 + 26 = 306 for card and ground alike.
    this.height = ground.height = review.y + review.textHeight + 26;
  }

  showLike(): void {
    const { entry, like } = this;
    like.setInfo(entry);
    if (entry.like) like.playEffect();
    // Clears the flag so that the effect plays once; a later call only refreshes the button.
    entry.like = false;
  }

  private addReward(): Node | undefined {
    const { entry } = this;
    if (!entry.firstReward) return undefined;
    const reward = new CommonChoiceItemElement(this, { right: 28, y: 80, width: 74, height: 74 });
    reward.setInfo(entry.firstReward, entry);
    // The same check drives the claimable look and the red mark, so the two agree.
    reward.setCanReward(entry.checkCanReward());
    reward.select = entry.type === RewardState.claimed;
    setComponentRed(reward, entry.checkCanReward(), 0.8);
    return reward;
  }
}

/** The same without the win rate. */
export class SynergiaGroupElement extends RecommendGroupElement {
  constructor(parent: Node, entry: RecommendVo, target: Node) {
    // The constructor leaves out `hasWinRate`, which lets this class stand in wherever a card is
    // built from parent, entry and target.
    super(parent, entry, target, false);
  }
}

/** A line-up that goes well with a die of the codex. Emits '.click' with a die. */
export class DiceDetailGroupElement extends Node {
  constructor(parent: Node, { groupname, diceids, groupdescribe }: DicedetailGroupVo) {
    super(parent, { width: 615 });
    const { width } = this;
    const ground = picture(this, { src: 'diceres/des_bg.png', slice: '30,30,30,30', width });
    label(this, { look: 'value', size: 26, text: groupname, y: 14, width, align: 'center' });
    showDice(row(this, { centerX: 0, y: 76, space: 25 }), diceids, 86, this);
    const text = label(this, { look: 'caption', size: 21, text: groupdescribe, x: 24, y: 190, width: width - 48, wrap: true });
    // The text starts at a fixed 190, below the dice, so only its own height varies: 60 of text
    // gives 280.
    this.height = ground.height = text.y + text.textHeight + 30;
  }
}
