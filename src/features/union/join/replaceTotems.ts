/*
 * Shows the emblems of a union as a scrolling grid and lets the player choose one. Emblems not
 * owned lie under a mask with a word on it; a tap on one explains it and leaves the window open,
 * while an owned one is passed to choose and the window closes.
 */
import { addMsg, CloseType, paper, StageClosePanel } from '../../../common';
import { grid, label, Node, picture, scroll } from '../../../engine';
import { DataBase, t } from '../../../tables';
import { emblem } from '../cells';
import type { TotemsInfo, TotemsVo } from '../model/unions';

const size = 120;

class TotemsElement extends Node {
  constructor(parent: Node, { totemsid, ishas }: TotemsVo) {
    super(parent, { width: size, height: size });
    emblem(this, { x: 0, y: 0, size, iconid: totemsid });
    if (ishas) return;
    // Not touchable, so that a tap reaches the element below, where the handler sits.
    const mask = picture(this, { src: 'union/mask_sp.png', slice: '15,15,15,15', width: size, height: size, touchable: false });
    const word = DataBase.getElementById('legionphoto', totemsid)?.word;
    label(mask, {
      look: 'caption',
      text: word,
      x: 12,
      width: size - 24,
      height: size,
      align: 'center',
      valign: 'middle',
      wrap: true,
    });
  }
}

/** Chooses the emblem of a union. */
export class ReplaceTotems extends StageClosePanel {
  constructor({ listtotems }: TotemsInfo, choose: (emblem: TotemsVo) => void) {
    super({ height: 450, title: t('更换图腾'), closeType: CloseType.button });
    const ground = paper(this, { y: 76, insetX: 56, insetY: 116 });
    const area = scroll(ground, { x: 36, y: 24, width: 528, height: 296 });
    // Four cells of 120 and three gaps of 16 make 528, the width of the scroll area.
    const cells = grid(area.content, { columns: 4, spaceX: 16, spaceY: 36 });
    for (const totem of listtotems) {
      new TotemsElement(cells, totem).on('tap', () => {
        if (!totem.ishas) {
          addMsg(DataBase.getElementById('legionphoto', totem.totemsid)?.describe ?? '');
          return;
        }
        choose(totem);
        this.closePanel();
      });
    }
  }
}
