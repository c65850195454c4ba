/*
 * Shows the running battles as rows with both names, the kind of battle and a button to watch. The
 * battles given to setInfo go into a list, which creates its rows through a factory function. A
 * tap passes the row's battle through a callback to the panel, which emits it for the worker to
 * act on.
 */
import { CloseType, StageClosePanel } from '../../../../common';
import { button, label, list, Node, picture } from '../../../../engine';
import { FightTypeEnum, type Message } from '../../../../protocol';
import { t } from '../../../../tables';

type Watching = Message<'Watching'>;

/** A running battle. */
class WatchFightElement extends Node {
  private vo: Watching | undefined;
  private readonly txt = label(this, {
    look: 'paper',
    size: 25,
    x: 10,
    width: 375,
    height: 60,
    valign: 'middle',
    overflow: 'shrink',
  });
  private readonly txt1 = label(this, { look: 'paper', size: 25, x: 400, height: 60, valign: 'middle' });

  constructor(parent: Node, watch: (vo: Watching) => void) {
    super(parent, { width: 600, height: 60 });
    button(this, {
      look: 'yellow-small',
      text: t('观战'),
      right: 10,
      centerY: 0,
      width: 100,
      // Reads the battle at the moment of the tap, since show may have given the row another one
      // after the button was made.
      onTap: () => this.vo && watch(this.vo),
    });
  }

  show(vo: Watching): void {
    this.vo = vo;
    this.txt.text = `${vo.rivalname}  VS  ${vo.servicename}`;
    // Only PVE_FIGHT is labelled as cooperative; any other status reads as a duel.
    this.txt1.text = t(vo.status === FightTypeEnum.PVE_FIGHT ? '协同' : '对战');
  }
}

/** Emits '.select' with the battle to watch. */
export class WatchFightPanel extends StageClosePanel {
  private readonly list;

  constructor() {
    super({ height: 800, title: t('观战列表'), closeType: CloseType.shade });
    const ground = picture(this.body, { src: 'library/centerbg.png', slice: '20,20,20,20', width: 626, height: 650, y: 100 });
    ground.centerX = 0;
    const watch = (vo: Watching) => this.emit('.select', vo);
    const row = (parent: Node) => new WatchFightElement(parent, watch);
    this.list = list<Watching>(ground, { x: 13, y: 20, width: 600, height: 530, space: 20, row });
  }

  setInfo(battles: readonly Watching[]): void {
    // Copied, so that the list does not share the caller's read-only array.
    this.list.items = [...battles];
  }
}
