import { movie, Node, type NodeOptions, picture } from '../../engine';
import type { ExpressionVo } from '../../tables';

/** An emote on its ground; the face looks out over the upper edge. */
export class FaceCell extends Node {
  vo: ExpressionVo | undefined;
  protected readonly bg;
  protected readonly face;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { ...options, width: 122, height: 95 });
    this.bg = picture(this, { src: 'diceres/face_bg.png', slice: '30,30,30,30', width: 122, height: 95 });
    this.face = movie(this, { x: -13, y: -52, playing: false, touchable: false });
  }

  setInfo(vo?: ExpressionVo): void {
    this.vo = vo;
    this.face.visible = !!vo;
    if (!vo) return;
    this.face.atlas = vo.aniUrl;
    this.face.interval = vo.time;
    this.rest();
  }

  protected rest(): void {
    this.face.stop(this.vo?.icon1 ?? 0);
  }
}

/** An emote that somebody sent: it plays for as long as it is seen. */
export class UseFaceElement extends FaceCell {
  constructor(parent: Node, face: ExpressionVo, options: NodeOptions) {
    super(parent, { scale: 0.9, touchable: false, ...options });
    this.setInfo(face);
    this.face.play();
  }
}
