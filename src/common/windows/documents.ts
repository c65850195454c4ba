import { type Asset, assets, button, label, type Markup, markup, Node, picture, scroll, shape } from '../../engine';
import { app } from '../../framework';
import { sdk } from '../../framework/data';
import { AppConfig, ColorEnum, t } from '../../tables';
import { getHelpContent } from '../format';

const paperText = { look: 'paper', wrap: true } as const;
const areaSize = { x: 20, y: 20, width: 596, height: 540 };
/** Lines this far outside the visible part are hidden. */
const margin = 100;

type DocumentName = 'policy' | 'privacy';
const fileOf = (name: DocumentName, root = AppConfig.ROOT): Asset => ({ url: `${root}${name}.txt`, kind: 'text' });
export const documentFiles = (): Asset[] => [fileOf('policy'), fileOf('privacy')];

/** The language pack's translation of a document, or else the one that all packs share. */
async function textOf(name: DocumentName): Promise<string | undefined> {
  for (const file of [fileOf(name), fileOf(name, AppConfig.BASE_ROOT)]) {
    // If the player was not asked for consent, the document is not loaded yet.
    if (assets.text(file.url) === undefined) await assets.load([file]);
    if (assets.text(file.url) !== undefined) return assets.text(file.url);
  }
  return undefined;
}

/** A title or link that names who operates the game. */
export const ofOperator = (key: string): string => t('运营方的x', [t(key)]);

/** A sheet for texts that have to be shown before the game's own windows are loaded. */
export class DocumentPanel extends Node {
  readonly frame = picture(this, {
    src: 'protocol/kuang_bg.png',
    slice: '25,25,25,25',
    width: 656,
    centerX: 0,
    centerY: 0,
  });
  readonly ribbon = picture(this.frame, { src: 'protocol/title_bg.png', centerX: 0, y: 14 });
  protected readonly sheet = picture(this.frame, {
    src: 'protocol/centerbg.png',
    slice: '40,40,40,40',
    x: 10,
    y: 110,
    width: 636,
  });

  constructor(title: string, { height = 800, isVeiled = true } = {}) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    if (isVeiled)
      shape(this, { under: true, alpha: 0.7, draw: (pen) => pen.rect(0, -200, this.width, this.height + 400, '#000000') });
    this.frame.height = height;
    this.sheet.height = height - 220;
    label(this.frame, {
      text: title,
      look: 'heading',
      stroke: ColorEnum.COLOR_YELLOW_STROKE,
      y: 20,
      width: 440,
      height: 50,
      centerX: 0,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });
  }

  openPanel(): void {
    app.topLayer.add(this);
  }

  closePanel(): void {
    this.destroy();
  }

  /** A button at the lower edge; `centerX` is its distance from the middle. */
  protected addButton(text: string, look: 'yellow' | 'blue', centerX = 0) {
    return button(this.frame, {
      skin: `protocol/button_${look}.png`,
      slice: '20,20,20,20',
      text,
      textLook: `${look}-small`,
      width: 186,
      height: 60,
      centerX,
      bottom: 30,
    });
  }
}

const urlPattern = /https?:.*$/;

/** A line of a document: headings keep their markup, and the address at a line's end becomes a link. */
const lineOf = (line: string) => {
  const text = line.replace(/\r/, '').replaceAll('&', '&amp;');
  return text ? text.replace(urlPattern, (url) => `<a href='event:${url}'><font color='#0000ff'>${url}</font></a>`) : '  ';
};

/** A long document to read, line by line. */
class ReaderPanel extends DocumentPanel {
  private readonly area = scroll(this.sheet, areaSize);
  private readonly btnRead = this.addButton(t('已读'), 'yellow');
  private lines: Markup[] = [];

  constructor(title: string, name: DocumentName) {
    super(title);
    this.btnRead.on('tap', () => this.closePanel());
    this.area.on('scroll', () => this.showLines());
    this.read(name);
  }

  private async read(name: DocumentName): Promise<void> {
    const text = (await textOf(name)) ?? t('资源加载失败，请检查网络后重试');
    if (this.destroyed) return;
    let y = 0;
    this.lines = text.split('\n').map((line) => {
      const block = markup(this.area.content, { text: lineOf(line), ...paperText, leading: 4, width: areaSize.width, y });
      block.on('link', (url: string) => sdk.send('sdkToBrowser', url));
      y += block.textHeight + 7;
      return block;
    });
    this.area.content.resize(areaSize.width, y + 30);
    this.showLines();
  }

  private showLines(): void {
    const top = this.area.offset;
    for (const line of this.lines) {
      const y = line.y - top;
      line.visible = y + line.textHeight > -margin && y < areaSize.height + margin;
    }
  }
}

export class PolicyPanel extends ReaderPanel {
  constructor() {
    super(ofOperator('用户服务协议'), 'policy');
  }
}

export class PrivacyPanel extends ReaderPanel {
  constructor() {
    super(ofOperator('隐私政策'), 'privacy');
  }
}

/** Whom the game is for, and what children may do. */
export class AgeTipPanel extends DocumentPanel {
  private readonly area = scroll(this.sheet, areaSize);
  private readonly btnBack = this.addButton(t('确定'), 'yellow');

  constructor() {
    super(t('适龄提示'), { isVeiled: false });
    const { content } = this.area;
    label(content, { text: t('适龄提示'), look: 'paper', size: 28, bold: true, y: 14, width: areaSize.width, align: 'center' });
    const text = markup(content, {
      y: 84,
      ...paperText,
      text: getHelpContent(t('适龄提示正文'), 22),
      leading: 7,
      width: areaSize.width,
    });
    content.resize(areaSize.width, text.y + text.textHeight + 30);
    this.btnBack.on('tap', () => this.closePanel());
  }
}
