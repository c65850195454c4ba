import { norTabs, setComponentRed } from '../../../common';
import { Node } from '../../../engine';
import type { IndividuationList } from '../../../model';
import { type ExpressionVo, t } from '../../../tables';
import { FaceTree } from './faceTree';
import { SkinTree } from './skinTree';

const pageTop = 76;

/** The player's own style: battlefields and emotes. */
export class IndividuationTabContainer extends Node {
  readonly tab = norTabs(this, { width: this.width, tabY: 14, buttonWidth: 296, buttonHeight: 53, space: 25 });
  readonly skinTree = new SkinTree(this.width, this.height - pageTop);
  readonly faceTree = new FaceTree(this.width, this.height - pageTop);
  /** The emote chosen in replace mode. */
  changeFace: ExpressionVo | undefined;

  constructor(width: number, height: number) {
    super(null, { width, height });
    this.tab.container.y = pageTop;
    this.tab.addTab(t('战场皮肤'), this.skinTree);
    this.tab.addTab(t('表情'), this.faceTree);
  }

  setTip(hasNewSkin: boolean, hasNewFace: boolean): void {
    [hasNewSkin, hasNewFace].forEach((isRed, i) => {
      const button = this.tab.getBtn(i);
      if (button) setComponentRed(button, isRed, 0.8);
    });
  }

  setInfo(model: IndividuationList): void {
    this.faceTree.setInfo(model);
    this.skinTree.setInfo(model);
    this.changeMode(this.changeFace);
  }

  changeMode(face?: ExpressionVo): void {
    this.changeFace = face;
    this.faceTree.changeMode(face);
  }
}
