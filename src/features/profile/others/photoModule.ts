/*
 * Shows the avatars in a grid and lets the player change the one in use. A PHOTO_INFO request goes
 * out on opening, after a purchase and on a new connection, and its reply puts the list of the
 * shared `photoList` on the panel. A tap on a cell either tells how to get the avatar or asks the
 * server to use it. Once that is accepted, the player's record is fetched again and the window
 * closes.
 */
import { Alert, addMsg, onAccepted, PanelModule, TitleBasePanel } from '../../../common';
import { label, list, Node, picture, type Row } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { onReconnection, onReply, type PhotosVo, photoList, send } from '../../../model';
import { t } from '../../../tables';

const size = 132;
/** Room around an avatar for the frame of the one in use, and for the dot of a new one. */
const rim = 10;
/**
 * 132 + 2 * 10 = 152 pixels, so four columns make a list 608 wide. The columns need no gap, since
 * two rims already keep the avatars 20 apart.
 */
const cell = size + 2 * rim;
const columns = 4;

/** An avatar; what the player does not own yet lies under a mask that says where it comes from. */
class PhotoElement extends Node implements Row<PhotosVo> {
  private readonly image = picture(this, { x: rim, y: rim, width: size, height: size, fit: 'grow' });
  /**
   * The frame runs from 4 to 148 and the avatar from 10 to 142, so it stands out by 6 on each side
   * and still fits in the cell of 152.
   */
  private readonly frame = picture(this, {
    src: 'library/selected_bg.png',
    slice: '20,20,20,20',
    x: 4,
    y: 4,
    width: size + 12,
    height: size + 12,
  });
  /**
   * The text is a child of the veil, so hiding the veil for an owned avatar hides the text with
   * it.
   */
  private readonly veil = picture(this.image, { src: 'library/photo_mask.png', width: size, height: size });
  private readonly wordTxt = label(this.veil, {
    look: 'caption',
    x: 6,
    width: size - 12,
    height: size,
    align: 'center',
    valign: 'middle',
  });
  private readonly dot = picture(this, { src: 'hall/newtips.png', right: 0, top: 0 });

  constructor(parent: Node) {
    super(parent, { width: cell, height: cell });
    this.wordTxt.overflow = 'shrink';
  }

  /**
   * Sets each property whatever the state, so a row shown again with another avatar keeps nothing
   * of the one before.
   */
  show({ photo, ishas, isuse, isred }: PhotosVo): void {
    this.image.src = photo?.iconUrl ?? '';
    this.wordTxt.text = photo?.word ?? '';
    this.veil.visible = ishas === 0;
    this.frame.visible = isuse === 1;
    this.dot.visible = isred === 1;
  }
}

export class PhotoPanel extends TitleBasePanel {
  readonly photos = list<PhotosVo>(this.body, {
    x: 24,
    y: 34,
    width: columns * cell,
    height: 490,
    columns,
    space: 10,
    spaceX: 0,
    row: (parent) => new PhotoElement(parent),
  });

  constructor() {
    super({ height: 550, title: t('更换头像') });
  }
}

/** Confirms the purchase of an avatar. No avatar is on sale, so nothing opens it. */
export class GetPhotoAlert extends Alert {
  constructor(price: number, confirm: () => void) {
    super(t('购买头像', [price]), { title: t('提示'), flag: Alert.SINGLE_CONFIRM, confirm });
  }
}

class PhotoGraphWorker extends GraphWorker<PhotoPanel> {
  constructor(panel: PhotoPanel) {
    super('PhotoGraphWorker', panel);
    // Takes the list from the model and not from the reply, so the model has to be up to date
    // before this handler runs.
    onReply(this, 'PHOTO_INFO', () => {
      panel.photos.items = photoList.photolist;
    });
    onAccepted(this, 'USE_PHOTO', () => {
      // The profile card takes its avatar from the ROLR_INFO reply, so it needs a new one to show
      // the change.
      send('ROLR_INFO');
      panel.closePanel();
    });
    onAccepted(this, 'BUY_PHOTO', () => this.startup());
    onReconnection(this, () => this.startup());
    panel.photos.on('pick', ({ id, ishas, isuse, photo }: PhotosVo) => {
      // The avatar in use matches neither branch, so a tap on it does nothing.
      if (ishas === 0) addMsg(photo?.describe ?? '');
      else if (isuse === 0) send('USE_PHOTO', { id });
    });
  }

  startup(): void {
    send('PHOTO_INFO');
  }
}

export default class PhotoModule extends PanelModule {
  readonly panel = new PhotoPanel();
  private readonly worker = new PhotoGraphWorker(this.panel);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    super.start();
    this.worker.startup();
  }
}
