import {
  Alert,
  addMsg,
  CloseType,
  currencyEnough,
  DotEnum,
  getHelpContent,
  gotoRecharge,
  MusicPlayer,
  ShopEnum,
  showAlert,
  showHtmlAlert,
  TabGraphWorker,
} from '../../../common';
import { stage } from '../../../engine';
import { individuation, latest, send } from '../../../model';
import { FaceSource, MoneyType } from '../../../protocol';
import { type ExpressionVo, type SkinVo, t } from '../../../tables';
import { placeOrSwap } from '../placeOrSwap';
import type { IndividuationTabContainer } from './individuationTab';
import { SkinAction } from './skinTree';

/** Asks before something is bought for gold or diamonds. */
function confirmPurchase(key: string, { type, num }: SkinVo | ExpressionVo, buy: () => void): void {
  const text = t(key, [num, type === MoneyType.gold ? t('金币') : t('钻石')]);
  const confirm = () => currencyEnough(type === MoneyType.gold ? 'gold' : 'diamond', num) && buy();
  showAlert(text, { flag: Alert.CONFIRM_CANCEL, confirm, single: false });
}

/** Tells where a skin that is not for sale here comes from. */
function showSource({ describe }: SkinVo): void {
  const hasMall = !!latest('SHOP_INFO')?.shopinfolist.length;
  showHtmlAlert(getHelpContent(t('点击【前往获取】，跳转至【商城】-【高级商城】', [describe])), {
    title: t('获取途径'),
    closeType: CloseType.both,
    names: [hasMall ? t('前往获取') : t('确定')],
    confirm: () => (hasMall ? gotoRecharge(ShopEnum.HIGH_MALL_SHOP) : addMsg(t('高级商城未开启'))),
  });
}

export class IndividuationGraphWorker extends TabGraphWorker<IndividuationTabContainer> {
  constructor(page: IndividuationTabContainer) {
    super('IndividuationGraphWorker', page, '.unselect.dice');
    const ask = () => send('USER_INDIVIDUATION');
    const { skinTree, tab } = page;
    this.onAcceptedWhileShown('USER_INDIVIDUATION', () => page.setInfo(individuation));
    this.onAcceptedWhileShown('USER_BUY_SKIN', ask);
    this.onAcceptedWhileShown('USER_BUY_FACE', ask);
    this.onAcceptedWhileShown('USER_USE_FACE', () => send('USER_INDIVIDUATION', undefined, true));
    this.onAcceptedWhileShown('USER_USE_SKIN', ({ useskin }) => {
      individuation.useSkin = useskin;
      individuation.skinnew = individuation.skinnew.filter((id) => id !== useskin);
      skinTree.select(useskin);
    });
    tab.on('.select', () => this.isShown && ask());
    skinTree.on('.skin.select', ({ id }: SkinVo) => {
      skinTree.select(id);
      if (!individuation.skinnew.includes(id)) return;
      individuation.skinnew = individuation.skinnew.filter((one) => one !== id);
      send('USER_SKIN_NEW', { id });
    });
    skinTree.on('.click', (skin: SkinVo, action: SkinAction) => this.act(skin, action));
    this.listenToFaces();
  }

  private listenToFaces(): void {
    const { base: page } = this;
    const { faceTree } = page;
    faceTree.on('.face.select', (face: ExpressionVo) => {
      MusicPlayer.playSound('click');
      faceTree.selectFace(face);
      if (!individuation.facenew.includes(face.id)) return;
      individuation.facenew = individuation.facenew.filter((id) => id !== face.id);
      send('REMOVE_FACE_NEW', { id: face.id });
    });
    faceTree.on('.face.change', (face: ExpressionVo) => {
      MusicPlayer.playSound('btnclick');
      this.deselect();
      page.changeMode(face);
    });
    faceTree.btnCancel.on('tap', () => {
      MusicPlayer.playSound('btnclick');
      page.changeMode();
    });
    faceTree.on('.use.face', (face?: ExpressionVo) => page.changeFace && this.replace(page.changeFace, face));
    faceTree.on('.stop.move.scene', (isStopped: boolean) => this.dispatchAction('.stop.move.scene', isStopped));
    faceTree.on('.buy.face', (face: ExpressionVo) => {
      const buy = () => send('USER_BUY_FACE', { id: face.id });
      if (face.isdefault === FaceSource.sold && face.num) confirmPurchase('你是否花费货币购买表情', face, buy);
      else if (face.isdefault === FaceSource.league) addMsg(face.describe);
    });
  }

  protected override onSelect(): void {
    const { tab } = this.base;
    stage.on('tap', this.deselect, this);
    if (tab.selectIndex !== 0) tab.selectIndex = 0;
    DotEnum.addDot(DotEnum.DICE_FACE);
  }

  protected override ask(): void {
    send('USER_INDIVIDUATION');
  }

  protected override onLeave(): void {
    stage.off('tap', this.deselect, this);
  }

  private deselect(): void {
    this.base.faceTree.selectFace();
  }

  private act(skin: SkinVo, action: SkinAction): void {
    const { id } = skin;
    if (action === SkinAction.use) {
      if (individuation.useSkin !== id) send('USER_USE_SKIN', { id });
    } else if (action === SkinAction.buy) confirmPurchase('你是否花费货币购买皮肤', skin, () => send('USER_BUY_SKIN', { id }));
    else showSource(skin);
  }

  private replace(chosen: ExpressionVo, other?: ExpressionVo): void {
    const { useFace } = individuation;
    const place = useFace.indexOf(other);
    if (place >= 0) send('USER_USE_FACE', { intlist: placeOrSwap(useFace, place, chosen).map((face) => face?.id ?? 0) }, true);
    this.deselect();
    this.base.changeMode();
  }
}
