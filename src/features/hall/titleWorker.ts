/*
 * Connects the hall's title bar to the player's data and turns taps on it into sounds, pages and
 * shop sections. Replies and hall actions refresh the bar through showTitle and showTip, which
 * read the shared userInfo and redDots afresh at each call. The worker keeps no copy of them, so
 * the model must be up to date before a refresh.
 */
import { addMsg, DotEnum, getArticle, gotoRecharge, MusicPlayer, openRecharge, ShopEnum } from '../../common';
import type { Touch } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { onReply, redDots, userInfo } from '../../model';
import { t } from '../../tables';
import { FCollection } from './functions';
import type { HallTitle } from './hallTitle';

const levelTab = 1;

export class HallTitleGraphWorker extends GraphWorker<HallTitle> {
  constructor(title: HallTitle) {
    super('HallTitleGraphWorker', title);
    this.on('.hall.start', () => {
      this.showTitle();
      this.showTip();
    });
    this.on('.hide.hall.title', (isHidden: boolean) => {
      // The action carries whether to hide the bar, hence the negation.
      title.visible = !isHidden;
    });
    onReply(this, 'USER_LOGIN', () => this.showTitle());
    onReply(this, 'USER_INFO_SYN', () => this.showTitle());
    onReply(this, 'NEW_TIP', () => this.showTip());
    onReply(this, 'GIFT_BAG_PUSH', (push) => getArticle(push.articlelist));
    onReply(this, 'FRIEND_APPLY', ({ status, info }) => addMsg(status === 0 ? t('已发送好友申请') : info));
    title.level.on('tap', () => this.showRoleInfo(levelTab));
    title.roleHead.on('tap', () => {
      DotEnum.addDot(DotEnum.USER_INFO);
      // The level tab opens only if a level award is the sole reason for the dot. With PHOTO_TIP
      // set as well, tab 0 wins.
      this.showRoleInfo(redDots.has('Level_Award_Tip') && !redDots.has('PHOTO_TIP') ? levelTab : 0);
    });
    title.goldGrid.on('tap', () => this.goToShop(ShopEnum.GOLD_SHOP));
    // openRecharge decides first: a falsy result ends the tap without a sound or a visit to the
    // shop.
    title.diamondGrid.on('tap', () => openRecharge() && this.goToShop(ShopEnum.RECHARGE_DIAMOND));
    title.btnMenu.on('tap', (touch: Touch) => {
      touch.stop();
      MusicPlayer.playSound('btnclick');
      factories.get('SceneFactory').dispatchAction('.show.menu');
    });
  }

  private showTitle(): void {
    this.base.setInfo(userInfo);
  }

  private showTip(): void {
    this.base.setTip(redDots.has('Level_Award_Tip', 'PHOTO_TIP'), FCollection.getMenuTip());
  }

  private showRoleInfo(tab: number): void {
    MusicPlayer.playSound('click');
    factories.get('UserFactory').startFactory(tab);
  }

  private goToShop(section: number): void {
    MusicPlayer.playSound('click');
    gotoRecharge(section);
  }
}
