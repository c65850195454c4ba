import { CellGrid, costButton, LineTitle, selectionCover, tray } from '../../../common';
import { button, label, markup, Node, picture, type Row, scroll } from '../../../engine';
import type { IndividuationList } from '../../../model';
import { MoneyType } from '../../../protocol';
import { DataBase, type SkinVo, t } from '../../../tables';
import { ownedText } from './faceTree';

/** The `channel` of a skin that this page sells. */
const soldHere = 0;
const listTop = 440;
const gridOptions = { cell: { width: 120, height: 120 }, columns: 5, spaceX: 12, spaceY: 16, x: 36 };

export enum SkinAction {
  use = 1,
  buy = 2,
  find = 3,
}

interface SkinState {
  skin: SkinVo;
  isNew: boolean;
  isUsed: boolean;
  isSelected: boolean;
}

/** The cell of one skin, owned or missing. */
class SkinElement extends Node implements Row<SkinState> {
  private readonly bg = picture(this, { src: 'library/item_bg.png', slice: '13,13,13,13', width: 120, height: 120 });
  private readonly icon = picture(this, { x: 8, y: 6, width: 104, height: 104, fit: 'inside' });
  private readonly cover = selectionCover(this, 120, 120);
  private readonly frame = picture(this, {
    src: 'library/selected_bg.png',
    slice: '25,25,25,25',
    x: -4,
    y: -4,
    width: 128,
    height: 128,
  });
  private readonly badge = picture(this, { src: 'diceres/new.png', right: -12, top: -10, scale: 0.8, touchable: false });

  constructor(parent: Node, isOwned: boolean) {
    super(parent, { width: 120, height: 120 });
    this.icon.grey = !isOwned;
    this.bg.grey = !isOwned && 'dark';
  }

  show({ skin, isNew, isUsed, isSelected }: SkinState): void {
    this.icon.src = DataBase.getElementById('article', skin.articleid)?.iconUrl ?? '';
    this.badge.visible = isNew && !isSelected;
    this.cover.visible = isUsed;
    this.frame.visible = isSelected;
  }
}

/** The skin page: a preview, and all skins below. Emits '.skin.select' with a skin, and '.click' with the `SkinAction` too. */
export class SkinTree extends Node {
  private readonly frame = picture(this, {
    src: 'library/panelbg_b.png',
    slice: '20,20,25,20',
    x: 15,
    y: 12,
    width: 690,
    height: 410,
  });
  private readonly banner = picture(this.frame, { x: 16, y: 16, width: 658, height: 290, fit: 'fill' });
  private readonly nameTxt;
  private readonly unowned = picture(this.frame, { src: 'diceres/is_get.png', x: 28, y: 28 });
  private readonly btnUse = button(this.frame, { look: 'yellow', centerX: 0, y: 318, visible: false });
  private readonly btnBuy = costButton(this.frame, { look: 'yellow', text: t('购买'), centerX: 0, y: 318, visible: false });
  private readonly area = scroll(this, { y: listTop, width: this.width, height: this.height - listTop });
  private readonly countTxt = markup(this.area.content, { look: 'amount', y: 10, width: this.width, align: 'center' });
  private readonly skins = this.grid(this.area.content, true);
  private readonly missing = new Node(this.area.content);
  private readonly unskins = this.grid(this.missing, false);
  private model: IndividuationList | undefined;
  private vo: SkinVo | undefined;
  private action = SkinAction.use;

  constructor(width: number, height: number) {
    super(null, { width, height });
    const plate = picture(this.frame, {
      src: 'library/info_griry_bg.png',
      slice: '15,15,15,15',
      width: 250,
      height: 44,
      right: 26,
      top: 26,
    });
    this.nameTxt = label(plate, {
      look: 'value',
      width: 230,
      x: 10,
      height: 40,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });
    tray(this, listTop - 8, height);
    new LineTitle(this.missing, { title: t('未获得'), width });
    for (const one of [this.btnUse, this.btnBuy]) one.on('tap', () => this.emit('.click', this.vo, this.action));
  }

  setInfo(model: IndividuationList): void {
    this.model = model;
    const { skinList, unSkinList, totalSkin, useSkin } = model;
    this.countTxt.text = ownedText(skinList.length, totalSkin);
    this.select(useSkin);
    this.missing.visible = unSkinList.length > 0;
    this.missing.y = this.skins.y + this.skins.height + 20;
    this.missing.height = this.unskins.y + this.unskins.height + 20;
  }

  /** Previews a skin, with the button that suits it. */
  select(id: number): void {
    const { model, btnUse, btnBuy } = this;
    if (!model) return;
    const { skinList, unSkinList, skinnew, useSkin } = model;
    const stateOf = (skin: SkinVo) => ({
      skin,
      isNew: skinnew.includes(skin.id),
      isUsed: skin.id === useSkin,
      isSelected: skin.id === id,
    });
    this.skins.show(skinList.map(stateOf));
    this.unskins.show(unSkinList.map(stateOf));
    const vo = [...skinList, ...unSkinList].find((skin) => skin.id === id);
    if (!vo) return;
    this.vo = vo;
    const isOwned = skinList.includes(vo);
    const isUsed = useSkin === id;
    this.banner.src = vo.banner;
    this.nameTxt.text = vo.name;
    this.unowned.visible = !isOwned;
    this.action = isOwned ? SkinAction.use : vo.channel === soldHere ? SkinAction.buy : SkinAction.find;
    btnBuy.visible = this.action === SkinAction.buy;
    btnUse.visible = !btnBuy.visible;
    btnUse.disabled = isUsed;
    btnUse.text = isUsed ? t('使用中') : isOwned ? t('使用') : t('获取途径');
    btnBuy.currency = vo.type === MoneyType.gold ? 'gold' : 'diamond';
    btnBuy.price = vo.num;
  }

  private grid(parent: Node, isOwned: boolean): CellGrid<SkinState, SkinElement> {
    const skins = new CellGrid<SkinState, SkinElement>(parent, {
      ...gridOptions,
      y: 54,
      make: (cells) => new SkinElement(cells, isOwned),
    });
    return skins.on('pick', ({ skin }: SkinState) => this.emit('.skin.select', skin));
  }
}
