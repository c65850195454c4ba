import { type Movie, movie, Node, type Picture, picture } from '../../engine';
import { AppConfig } from '../../tables';

/** How the hand is mirrored: 1 not at all, 2 horizontally, 3 vertically, 4 both ways; -1 shows only the ring. */
export type PointerDirection = -1 | 1 | 2 | 3 | 4;

/** A pulsing ring with a hand that shows the player where to tap. Its origin is that place. */
export class TutorEffect extends Node {
  private readonly round: Movie;
  private readonly arrow: Picture;

  constructor(parent?: Node | null, direct: PointerDirection = -1) {
    super(parent, { touchable: false });
    this.round = movie(this, {
      atlas: `${AppConfig.RES_URL}effect/tutor_round.atlas`,
      interval: 200,
      anchorX: 0.5,
      anchorY: 0.5,
    });
    this.arrow = picture(this, { src: 'library/tutor_point.png', visible: direct > 0 });
    this.arrow.set({ scaleX: direct === 2 || direct === 4 ? -1 : 1, scaleY: direct === 3 || direct === 4 ? -1 : 1 });
  }

  get show(): boolean {
    return this.visible;
  }
  set show(value: boolean) {
    this.visible = value;
    if (value) this.round.play();
    else this.round.stop();
  }
}
