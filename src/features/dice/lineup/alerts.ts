/*
 * Three small dialogs that ask the player something about line-ups: a new name, whether to pay for
 * another one, and which one to overwrite. Each takes a callback from its opener, calls it when
 * the player agrees and then closes itself. They send no messages and change no model data, so the
 * opener must act on the answer.
 */
import { addMsg, CloseType, MusicPlayer, StageClosePanel, showArticleTip, textField } from '../../../common';
import { button, column, label } from '../../../engine';
import type { LevelupItem, RecommendVo } from '../../../model';
import { t } from '../../../tables';
import { CostElement } from '../costElement';

const longestName = 8;

/** Asks for a line-up's new name. */
export class ChangeGroupNameAlert extends StageClosePanel {
  private readonly field;

  constructor(private readonly rename: (name: string) => void) {
    super({ height: 430, title: t('骰组名称'), closeType: CloseType.button });
    label(this.body, { look: 'value', text: t('请输入新名称！'), centerX: 0, y: 85 });
    const place = { width: 440, height: 76, centerX: 0, y: 165 };
    const writing = { size: 30, align: 'center', prompt: t('请输入昵称'), weightedLimit: longestName } as const;
    this.field = textField(this.body, place, writing);
    button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 55, onTap: () => this.confirm() });
  }

  /**
   * An empty name gives a message and leaves the window open, so the player can try again.
   */
  private confirm(): void {
    const { text } = this.field;
    MusicPlayer.playSound('btnclick');
    if (!text) {
      addMsg(t('请输入组名'));
      return;
    }
    this.rename(text);
    this.closePanel();
  }
}

/** Offers the next line-up for an item. */
export class DiceGroupOpenPanel extends StageClosePanel {
  constructor(cost: LevelupItem, open: () => void) {
    super({ height: 500, title: t('提示'), closeType: CloseType.both });
    const place = { width: 540, centerX: 0, y: 90, align: 'center', wrap: true } as const;
    label(this.body, { look: 'value', text: t('是否消耗以下道具开启该阵容位？'), ...place });
    const item = new CostElement(this.body, { centerX: 0, y: 180 });
    item.show(cost);
    item.on('tap', () => showArticleTip(cost));
    button(this.body, { look: 'blue', text: t('取消'), centerX: -130, bottom: 50, onTap: () => this.closePanel() });
    // Closes whether or not the opener could go through with it; a shortage of the item is the
    // callback's business.
    const confirm = () => {
      open();
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('开启'), centerX: 130, bottom: 50, onTap: confirm });
  }
}

const choiceHeight = 75;
const choiceGap = 30;

/** Asks which line-up is replaced by a recommended one. */
export class DiceChangeInfoAlert extends StageClosePanel {
  constructor(names: string[], entry: RecommendVo, confirm: (entry: RecommendVo, group: number) => void) {
    // Three names give 3 * (75 + 30) + 150 = 465, so the window grows with the list.
    const height = names.length * (choiceHeight + choiceGap) + 150;
    super({ height, title: t('使用骰组'), closeType: CloseType.both });
    const choices = column(this.body, { centerX: 0, y: 90, space: choiceGap });
    // The position in names is handed back as the group, so the list must be in the order of the
    // line-up ids.
    names.forEach((name, group) => {
      const choose = () => {
        confirm(entry, group);
        this.closePanel();
      };
      const text = t('替换当前骰组', [name]);
      button(choices, { look: 'yellow', text, width: 490, height: choiceHeight, onTap: choose });
    });
  }
}
