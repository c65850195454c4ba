/*
 * Draws one card of the survival player list and animates a wave leaving it. The card is reused:
 * setInfo refills it with the latest message, keeps that message for the tap handler, and hides
 * the card when there is none. A new wave is a ball flying from the avatar, followed by an effect
 * at the target.
 */
import { label, Node, picture, row, tween } from '../../../../engine';
import type { Message } from '../../../../protocol';
import { startingLives } from '../../../../protocol';
import { AppConfig, ColorEnum, DataBase, t } from '../../../../tables';
import { angleTo } from '../../geometry';
import { effectUrl, pinnedPicture, playOnce } from '../../view/effects';
import { FightHeart } from '../../view/hudParts';

const avatarSize = 94;
const lostColor = ColorEnum.COLOR_GRAY_TEXT;

/** One of the players, with their lives and the number of monsters on their path. */
export class MultiplyPlayerElement extends Node {
  vo: Message<'Manypeople'> | undefined;
  private readonly photo = picture(this, { width: avatarSize, height: avatarSize, fit: 'inside' });
  private readonly nameTxt = label(this, { look: 'amount', x: avatarSize + 4, y: 3, width: 152, overflow: 'shrink' });
  private readonly hearts: FightHeart[];
  private readonly countTxt = label(this, { look: 'small', x: avatarSize + 4, y: 70, width: 152, overflow: 'shrink' });
  private readonly outCover: Node;

  constructor(parent: Node, pressed: (player: Message<'Manypeople'>) => void) {
    super(parent, { width: 250, height: avatarSize, visible: false });
    // The field initialisers have already added the photo and the labels by now, so the plate has
    // to go under them.
    picture(this, { src: 'fight/name_bg.png', slice: '15,15,15,15', x: 40, width: 210, height: avatarSize, under: true });
    const line = row(this, { x: avatarSize + 4, y: 35, space: 3 });
    this.hearts = Array.from({ length: startingLives }, (_, i) => new FightHeart(line, i));
    this.outCover = picture(this, { src: 'fight/obsolete_bg.png', slice: '25,25,25,25', width: 250, height: avatarSize });
    picture(this.outCover, { src: 'fight/obsolete_icon.png', centerX: 0, centerY: 0 });
    this.on('tap', () => this.vo && pressed(this.vo));
  }

  setInfo(vo: Message<'Manypeople'> | undefined): void {
    this.vo = vo;
    this.visible = !!vo;
    if (!vo) return;
    const isOut = vo.blood <= 0;
    const isOwn = vo.serveruid === AppConfig.SERVERUID;
    // Zero lives or fewer count as out; the cover and the grey photo change together, so a
    // refilled card also loses both again.
    this.outCover.visible = this.photo.grey = isOut;
    this.photo.src = DataBase.getElementById('photo', vo.avatar)?.iconUrl ?? '';
    this.nameTxt.text = vo.playername;
    this.nameTxt.color = isOut ? lostColor : isOwn ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    // Each heart gets the whole number of lives, not a share of it; which heart it is was fixed by
    // its index in the constructor.
    for (const heart of this.hearts) heart.heart = vo.blood;
    this.countTxt.text = t('剩余怪量x', [vo.monsternum]);
  }

  /** This player was faster than the others: the next wave flies from their avatar to a place on the stage. */
  addNewMonster(stageX: number, stageY: number, done: () => void): void {
    const start = { x: avatarSize / 2, y: avatarSize / 2 };
    // The ball and the effect are children of this card, so the stage position must first be
    // turned into the card's own coordinates.
    const target = this.fromStage(stageX, stageY);
    const ball = pinnedPicture(this, { src: 'fight/fire_ball.png', ...start, anchorY: 0.3, angle: angleTo(start, target) });
    tween(ball)
      .to({ ...target }, 500)
      .call(() => {
        ball.destroy();
        // The callback goes to the effect and is not called when the ball lands. The panel lowers
        // its count of flying waves there, so in round 5 with one wave under way the label still
        // says 4.
        playOnce(this, effectUrl('round_add'), { ...target, interval: 100 }, done);
      });
  }
}
