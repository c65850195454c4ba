/*
 * Builds two dialogs of the settings, one for a new name and one for the language. Neither changes
 * anything itself: each closes first and then hands the answer to the callback it was given.
 */
import { Alert, addMsg, CloseType, costButton, paper, richText, StageClosePanel, showHtmlAlert, textField } from '../../common';
import { button, column, label } from '../../engine';
import { longestNickname, renamePrice } from '../../protocol';
import { ColorEnum, DataBase, type LangPackVo, t } from '../../tables';

/** Asks for a new name. */
export class ChangeNamePanel extends Alert {
  private readonly nameTxt = textField(
    this.body,
    { centerX: 0, y: 220, width: 492, height: 58 },
    { ground: 'dark', size: 25, align: 'center', weightedLimit: longestNickname },
  );

  constructor(isFree: boolean, rename: (name: string) => void) {
    super(t('请输入新名称!'), { title: t('更改昵称'), flag: Alert.BUTTON_NONE, closeType: CloseType.button });
    this.fitHeight(80);
    const { nameTxt } = this;
    // An empty field shows the prompt and leaves the dialog open. A name closes it before `rename`
    // runs, so the dialog does not wait for the server's answer.
    const confirm = () => {
      if (!nameTxt.text) {
        addMsg(t('请输入新名称!'));
        return;
      }
      this.closePanel();
      rename(nameTxt.text);
    };
    // Shared by the free and the paid button, so that both keep the same place and handler.
    const place = { look: 'yellow', text: t('确定'), centerX: 0, bottom: 84, onTap: confirm } as const;
    if (isFree) {
      label(this.body, { look: 'paper', text: t('首次更改昵称免费'), width: this.width, y: 294, align: 'center' });
      button(this.body, place);
    } else costButton(this.body, { ...place, currency: 'diamond', price: renamePrice });
  }
}

/** Offers the language packs. */
export class ChangeLanguagePanel extends StageClosePanel {
  constructor(chosen: LangPackVo | undefined, change: (pack: LangPackVo) => void) {
    super({ height: 526, title: t('切换语言'), closeType: CloseType.both });
    const ground = paper(this, { y: 90, insetX: 24, insetY: 126 });
    const packs = column(ground, { space: 30, centerX: 0, centerY: 0 });
    for (const pack of DataBase.getTableByName('langpack').filter(({ shenhe }) => !shenhe)) {
      // Without a chosen pack no type matches, so all the buttons are red and can be tapped.
      const isUsed = pack.type === chosen?.type;
      button(packs, {
        look: isUsed ? 'green-small' : 'red-small',
        text: pack.langname,
        width: 250,
        height: 60,
        onTap: () => !isUsed && this.ask(pack, change),
      });
    }
  }

  /**
   * The chooser stays open behind the question and is closed only in `apply`, so whoever keeps the
   * language is back at the list.
   */
  private ask(pack: LangPackVo, change: (pack: LangPackVo) => void): void {
    const question = richText('确定切换X语言', pack.langname, ColorEnum.COLOR_GREEN_STROKE);
    const apply = () => {
      this.closePanel();
      change(pack);
    };
    // The suggested answer is to keep the language, so the blue button, which usually cancels, switches it.
    showHtmlAlert(question, { flag: Alert.CANCEL_CONFIRM, closeType: CloseType.both, cancel: apply });
  }
}
