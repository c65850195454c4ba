/*
 * Draws the cards of season champions and the panel that lists past seasons. A card is built from
 * one `Fame` record: `show` clears the content node and rebuilds it, so the same card can take
 * another record later. The subclass lets the base class draw first and then adds the history and
 * worship buttons, whose taps are emitted on the owner, not on the card, and carry the record. A
 * `num` of 0 stands for a season without a champion, and both classes then draw less.
 */
import { avatarIcon, changeSecondToHourString, getNameColor, richText, setComponentRed, TitleBasePanel } from '../../../common';
import { button, label, list, markup, Node, picture, type Row } from '../../../engine';
import { userInfo } from '../../../model';
import { FameTitle, type Message } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';

export type Fame = Message<'HalloffameInfo'>;
type Champion = Message<'HalloffameUser'>;

const pictures = ['', 'bg_liansai', 'bg_huangg', 'bg_xietong', 'bg_chiji', 'bg_worldboss'];
const width = 296;
const line = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/**
 * Royale scores are divided by 1000 and rounded up before they are formatted as a time, so 61001
 * is formatted as 62. Other types show the score as it comes.
 */
const scoreOf = ({ type, score }: Fame) =>
  type === FameTitle.royale ? changeSecondToHourString(Math.ceil(score / 1000)) : score;

/** A champion, or the free place of one. */
function addChampion(parent: Node, champion: Champion | undefined, x: number, room: number): void {
  // The player's own picture and name are taken from `userInfo`, not from the record.
  const isMine = champion?.serveruids === userInfo.serveruid;
  const face = champion ? avatarIcon(isMine ? userInfo.photo : champion.avatar) : 'library/photo_blank.png';
  // A lone champion has a room of 296 - 40 = 256 and gets a face of 120, at x 20 + (256 - 120) / 2
  // = 88. Each of a pair has 140 and gets a face of 100.
  const size = room > 200 ? 120 : 100;
  picture(parent, { src: face, x: x + (room - size) / 2, y: 86, width: size, height: size, fit: 'grow' });
  const plate = { x: x + 6, y: 218, width: room - 12, height: 42 };
  picture(parent, { ...plate, src: 'scene/cup_count_bg.png', slice: '12,12,12,12' });
  const name = champion ? (isMine ? userInfo.playername : champion.name) : t('虚位以待');
  const color = champion && getNameColor(champion.serveruids, champion.isfriends === 1);
  label(parent, { ...line, ...plate, look: 'caption', text: name, color });
}

/** The champions of a season. */
export class HallFameHistoryElement extends Node implements Row<Fame> {
  protected readonly content: Node;

  constructor(parent: Node, height = 474) {
    super(parent, { width, height });
    this.content = new Node(this, { width, height });
  }

  show(fame: Fame): void {
    const { content } = this;
    content.clear();
    const { type, num, worship } = fame;
    // Without a season the record's users are ignored, so the places below are drawn as free.
    const user = num ? fame.user : [];
    picture(content, { src: `hallfame/${pictures[type]}.png`, width, height: this.height });
    label(content, { ...line, look: 'heading', text: this.titleOf(fame), x: 16, y: 22, width: width - 32, height: 44 });
    // The two places start at 8 and 148 and end at 288, inside the width of 296. If the record
    // holds one user, the second place is drawn as free.
    if (type === FameTitle.coopRounds) for (const i of [0, 1]) addChampion(content, user[i], 8 + i * 140, 140);
    else addChampion(content, user[0], 20, width - 40);
    if (!num) {
      label(content, { ...line, look: 'value', text: t('想要名扬四海'), x: 16, y: 290, width: width - 32, height: 40 });
      const hint = { look: 'caption', text: t('快去赢取属于你的荣耀'), wrap: true } as const;
      label(content, { ...line, ...hint, x: 24, y: 334, width: width - 48, height: 64 });
      return;
    }
    const score = t(`名人堂排行${type}`, [scoreOf(fame)]);
    label(content, { ...line, look: 'emphasis', size: 25, text: score, x: 16, y: 290, width: width - 32, height: 40 });
    markup(content, {
      ...line,
      look: 'caption',
      text: richText('已有X人膜拜', worship, ColorEnum.COLOR_YELLOW_TEXT),
      y: 346,
      width,
      height: 34,
    });
  }

  protected titleOf({ num }: Fame): string {
    return t('第X届', [num]);
  }
}

/** The present champion, to be admired once. Emits '.hallfame.mobai.click' and '.hallfame.history.click'. */
export class HallFameElement extends HallFameHistoryElement {
  constructor(
    parent: Node,
    private readonly owner: Node,
  ) {
    super(parent, 513);
  }

  override show(fame: Fame): void {
    // This clears the content, so it has to come before the buttons are added.
    super.show(fame);
    const { content, owner } = this;
    const { num, isworship } = fame;
    const tell = (event: string) => () => owner.emit(event, fame);
    const history = { skin: 'hallfame/history.png', right: 20, bottom: 42, grey: !num };
    button(content, { ...history, onTap: tell('.hallfame.history.click') });
    picture(content, { name: 'gift', src: 'hallfame/gift.png', right: 14, y: 76, visible: false });
    // The early return in the base `show` ends only that method, so the check is needed again
    // here. The history button stays, greyed.
    if (!num) return;
    const text = t(isworship ? '已膜拜' : '膜拜');
    const worship = { look: 'green', width: 186, x: 24, bottom: 30, text, grey: isworship === 1 } as const;
    setComponentRed(button(content, { ...worship, onTap: tell('.hallfame.mobai.click') }), isworship === 0);
  }

  protected override titleOf({ type }: Fame): string {
    return t('上届') + t(`名人堂标题${type}`);
  }
}

/** The champions of all seasons. */
export class HallFameHistoryPanel extends TitleBasePanel {
  private readonly rows = list<Fame>(this.body, {
    x: 24,
    y: 40,
    width: 608,
    height: 900,
    columns: 2,
    spaceX: 16,
    space: 16,
    row: (parent) => new HallFameHistoryElement(parent),
  });

  constructor(readonly type: number) {
    super({ height: 970, title: t('历届') + t(`名人堂标题${type}`) });
  }

  setInfo(all: Fame[]): void {
    // One or two records fit in a single row of 474, which makes the panel 544 high. From three on
    // the list takes 900 and the panel 970. A single record also narrows the list to one card and
    // moves it to x 180.
    const height = all.length > 2 ? 900 : 474;
    this.rows.set({ x: all.length === 1 ? 180 : 24, width: all.length === 1 ? width : 608, height });
    this.height = height + 70;
    this.manager?.centerPanel();
    // Sorts a copy, so the caller's array keeps its order; the highest season number comes first.
    this.rows.items = [...all].sort((a, b) => b.num - a.num);
  }
}
