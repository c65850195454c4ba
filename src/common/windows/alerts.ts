import { assets, type Button, button, type CheckBox, checkBox, type Label, label, markup, row, scroll } from '../../engine';
import { app } from '../../framework';
import { runState } from '../../model';
import { AppConfig, t } from '../../tables';
import { type Item, PackageGrid } from '../items/itemCells';
import { MusicPlayer } from '../platform/musicPlayer';
import { CloseType, paper, StageClosePanel } from './windows';

export interface AlertOptions {
  /** One of the button layouts of `Alert`. */
  flag?: number;
  /** The first name is for the right-hand or only button. */
  names?: string[];
  confirm?: () => void;
  cancel?: () => void;
  closeType?: CloseType;
  title?: string;
  /** Keeps a markup text in the middle however long it is. */
  center?: boolean;
  /** Stays in sight when a battle begins. */
  isUrgent?: boolean;
}

type Role = 'confirm' | 'cancel';
type ButtonSpec = [role: Role, look: 'yellow' | 'blue' | 'red'];

const confirm: ButtonSpec = ['confirm', 'yellow'];
const cancel: ButtonSpec = ['cancel', 'blue'];
const forbid: ButtonSpec = ['cancel', 'red'];
/** Right-hand or only button, then the left-hand one; in the order of the constants. */
const layouts: ButtonSpec[][] = [
  [confirm],
  [cancel],
  [confirm, cancel],
  [cancel, confirm],
  [],
  [forbid],
  [confirm, forbid],
  [forbid, confirm],
];

const textTop = 160;
const textWidth = 550;

/** A message with up to two buttons. Forms with a few fields are alerts too. */
export class Alert extends StageClosePanel {
  static readonly SINGLE_CONFIRM = 0;
  static readonly SINGLE_CANCEL = 1;
  static readonly CONFIRM_CANCEL = 2;
  static readonly CANCEL_CONFIRM = 3;
  static readonly BUTTON_NONE = 4;
  static readonly SINGLE_FORBID = 5;
  static readonly CONFIRM_FORBID = 6;
  static readonly FORBID_CONFIRM = 7;

  readonly message: Label;
  readonly buttons: Partial<Record<Role, Button>> = {};
  private answered = false;

  constructor(
    text: string,
    private readonly options: AlertOptions = {},
    { isMarkup = false, raised = 0 } = {},
  ) {
    super({ height: 500, closeType: options.closeType ?? CloseType.none, title: options.title || t('提示') });
    const { flag = Alert.SINGLE_CONFIRM, names = [t('确定'), t('取消')], center, isUrgent = false } = options;
    this.isUrgent = isUrgent;
    const buttonSpecs = layouts[flag] ?? [];
    paper(this, { y: 100, insetX: 56, insetY: buttonSpecs.length ? 270 + raised : 160 });
    const make = isMarkup ? markup : label;
    this.message = make(this.body, {
      text,
      look: 'paper',
      size: isMarkup ? 30 : 31,
      leading: 10,
      wrap: true,
      width: textWidth,
      centerX: 0,
      y: textTop,
    });
    this.message.align = center || this.message.lineCount < 2 ? 'center' : 'left';
    buttonSpecs.forEach(([role, look], i) => {
      const one = button(this.body, { look, text: names[i], bottom: 70 + raised, onTap: () => this.answer(role) });
      if (buttonSpecs.length === 1) one.centerX = 0;
      else if (i === 0) one.left = this.width / 2 + 50;
      else one.right = this.width / 2 + 50;
      this.buttons[role] = one;
    });
    this.isOffer = buttonSpecs.length > 1;
    this.fitHeight(0);
  }

  /** Fits the window to its text and `more` pixels below it. */
  protected fitHeight(more: number): void {
    this.height = this.message.textHeight + 400 + more;
  }

  private answer(role: Role): void {
    if (this.answered) return;
    this.answered = true;
    this.options[role]?.();
    this.closePanel();
    MusicPlayer.playSound('click');
  }
}

export class HtmlAlert extends Alert {
  constructor(text: string, options?: AlertOptions) {
    super(text, options, { isMarkup: true });
  }
}

/** An alert with a row of items below the text. */
export class IconAlert extends HtmlAlert {
  constructor(text: string, items: Item[], options?: AlertOptions) {
    super(text, options);
    const icons = row(this.body, { space: 25, centerX: 0, y: textTop + this.message.textHeight + 30 });
    for (const item of items) new PackageGrid(icons).setInfo(item);
    this.fitHeight(130);
  }
}

export interface SkipHint {
  label?: string;
  /** Whether the box stands right below the text, not below the buttons. */
  isBelowText?: boolean;
  /** Runs when the alert has closed, however that came about. */
  closed?: (isTicked: boolean) => void;
}

/** An alert with a box that switches off further reminders. */
export class SkipHintAlert extends Alert {
  protected readonly checkBox: CheckBox;

  constructor(text: string, skip: SkipHint, options?: AlertOptions) {
    super(text, options, { isMarkup: true, raised: skip.isBelowText ? 0 : 70 });
    this.fitHeight(60);
    this.checkBox = checkBox(this.body, { text: skip.label ?? t('今日不再提醒'), centerX: 0 });
    if (skip.isBelowText) this.checkBox.y = textTop + this.message.textHeight + 50;
    else this.checkBox.bottom = 80;
    this.on('.remove', () => skip.closed?.(this.checkBox.checked));
  }
}

/** Asks before diamonds are spent on a draw. Confirmed with its box ticked, it does not ask again until the next start. */
export class MidTurnDiamondAlert extends SkipHintAlert {
  constructor(text: string, spend: () => void) {
    const confirm = () => {
      runState.mid_skip_alert = this.checkBox.checked;
      spend();
    };
    super(text, { label: t('本次登入不再提示') }, { flag: Alert.CONFIRM_CANCEL, confirm });
  }
}

/** Short Chinese titles are spaced out: two characters by four spaces, three by two, four by one. */
const spaceOut = (title: string) => (/\w/.test(title) ? title : [...title].join(' '.repeat([0, 0, 4, 2, 1][title.length] ?? 0)));

const [lowestHelp, highestHelp] = [300, 700];

/** Explains a screen; long texts scroll. */
export class HelpInfoAlert extends StageClosePanel {
  constructor(text: string, title = t('帮助说明')) {
    super({ height: 500, closeType: CloseType.both, title: spaceOut(title) });
    paper(this, { y: 100, insetX: 56, insetY: 260 });
    const area = scroll(this.body, { x: 60, y: 120, width: this.width - 120 });
    const leading = 10;
    const content = markup(area.content, { text, look: 'paper', size: 25, leading, wrap: true, width: area.width });
    // The cut goes through a line: between two lines, the text would seem to end there.
    const line = (content.textHeight + leading) / content.lineCount;
    const cut = (Math.round(highestHelp / line) - 0.5) * line;
    area.height = content.textHeight > highestHelp ? cut : Math.max(content.textHeight, lowestHelp);
    this.height = area.height + 300;
    button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 60, onTap: () => this.closePanel() });
  }
}

/** A poster with a box below it that keeps it from coming back. */
export class ImgHintBasePanel extends StageClosePanel {
  protected readonly checkBox = checkBox(this.body, { text: t('今日不再提醒'), centerX: 0, bottom: -50 });

  constructor(
    private readonly path: string,
    closed?: (isTicked: boolean) => void,
  ) {
    super({ picture: AppConfig.BG_URL + path });
    this.on('.remove', () => closed?.(this.checkBox.checked));
  }

  /** Opens the window as soon as the picture is there. */
  async startup(): Promise<void> {
    const pictures = [{ url: AppConfig.BG_URL + this.path, kind: 'picture' as const }];
    const open = app.whenInHall(() => {
      this.openAlert();
      this.setInfo();
    });
    await assets.load(pictures);
    this.onDestroy(() => assets.release(pictures));
    open();
  }

  /** For texts on the poster. */
  protected setInfo(): void {}
}
