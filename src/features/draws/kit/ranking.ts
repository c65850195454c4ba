import {
  avatarIcon,
  CloseType,
  CommonRankingRewardAlert,
  cardBadge,
  getNameColor,
  type Item,
  levelBadge,
  rankIcon,
  StageClosePanel,
} from '../../../common';
import { Rewards } from '../../../common/activity';
import { label, list, markup, Node, picture, type Row } from '../../../engine';
import { ColorEnum, t } from '../../../tables';
import { rich } from './rich';

export interface Ranked {
  ranking: number;
  serveruid: number;
  playername: string;
  photo: number;
  level: number;
  score: number;
  /** Of the trophies. */
  rank?: number;
  monthlycard?: number;
  monthlycardbig?: number;
}

export interface Ranking {
  rankinfo: Ranked[];
  /** The player's own; a place of 0 or less is none. */
  ranking: number;
  score: number;
}

const centred = { align: 'center', valign: 'middle' } as const;
const medals = 4;
const rowWidth = 606;

export function medal(parent: Node, place: number, size: number): void {
  const face = picture(parent, { src: `library/medal_${Math.min(place, medals)}.png`, width: size, height: size });
  label(face, { look: 'value', size: size * 0.37, text: place, width: size, height: size * 0.92, ...centred });
}

/** A player with the number of his draws. */
class RankRow extends Node implements Row<Ranked> {
  constructor(
    parent: Node,
    private readonly unit: string,
  ) {
    super(parent, { width: rowWidth, height: 104 });
  }

  show(one: Ranked, index: number): void {
    this.clear();
    const { height, unit } = this;
    picture(this, { src: `union/legion_bg_${1 + (index % 2)}.png`, slice: '20,20,20,20', width: rowWidth, height });
    medal(new Node(this, { x: 14, y: 14 }), one.ranking, 76);
    picture(this, { src: avatarIcon(one.photo), x: 102, y: 12, width: 80, height: 80, fit: 'grow' });
    const color = getNameColor(one.serveruid);
    const name = { text: one.playername, x: 196, y: 14, width: 220, height: 36, overflow: 'shrink' } as const;
    const nameTxt = label(this, { ...name, look: 'value', valign: 'middle', color });
    const badges = nameTxt.x + Math.min(nameTxt.width, nameTxt.textWidth) + 8;
    levelBadge(this, { x: badges, y: 10, size: 44 }).text = one.level;
    picture(this, { src: rankIcon(one.rank ?? 0), x: badges + 48, y: 8, width: 48, height: 48, fit: 'inside' });
    const card = cardBadge(one.monthlycard ?? 0, one.monthlycardbig ?? 0);
    picture(this, { src: card, x: badges + 100, y: 14, width: 37, height: 35, fit: 'inside' });
    markup(this, { look: 'amount', size: 20, text: rich(unit, one.score), x: 196, y: 60 });
  }
}

/** Who drew most. `unit` is the text that says how often. */
export class RankingPanel extends StageClosePanel {
  private readonly rows;
  private readonly nothing;
  private readonly placeTxt = markup(this.body, { look: 'value', size: 28, x: 30, bottom: 28 });
  private readonly scoreTxt = markup(this.body, { look: 'value', size: 28, right: 30, bottom: 28, align: 'right' });

  /** `showPrizes` makes the help button tell what the places earn. */
  constructor(
    private readonly unit: string,
    showPrizes?: () => void,
  ) {
    super({ height: 950, closeType: CloseType.both, title: t('fun_name_102') });
    const frame = { slice: '20,20,20,20', centerX: 0, y: 80, width: 630, height: 790 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', ...frame });
    const size = { x: 12, y: 12, width: rowWidth, height: ground.height - 24, space: 8 };
    this.rows = list<Ranked>(ground, { ...size, row: (parent) => new RankRow(parent, unit) });
    this.nothing = label(ground, { look: 'heading', text: t('暂无排行'), centerX: 0, centerY: 0 });
    if (!showPrizes) return;
    this.btnHelp.visible = true;
    this.btnHelp.on('tap', showPrizes);
  }

  setInfo({ rankinfo, ranking, score }: Ranking): void {
    this.rows.items = rankinfo;
    this.nothing.visible = !rankinfo.length;
    this.placeTxt.text = rich('我的排名', ranking > 0 ? ranking : t('未上榜'));
    this.scoreTxt.text = rich(this.unit, score);
  }
}

export interface Prizes {
  /** A place, or the first and the last one of several: "4,10". */
  rank: string;
  articlelist: Item[];
}

const takingPart = '-1';
const placesOf = ({ rank }: Prizes) => (rank === takingPart ? t('参与奖励') : t('第x名', [rank.replace(',', '-')]));

/** What the places of a ranking earn, or whatever `name` calls them. */
export function openPrizes(prizes: Prizes[], name = placesOf, hint?: string): void {
  const addRows = (parent: Node) => {
    for (const [index, prize] of prizes.entries()) {
      const line = new Node(parent, { width: rowWidth, height: 88 });
      if (index % 2 === 0) picture(line, { src: 'active/blank_bg.png', slice: '3,7,3,7', width: rowWidth, height: 88 });
      label(line, { look: 'paperTitle', text: name(prize), width: 240, height: 88, ...centred, overflow: 'shrink' });
      const items = new Rewards(line, { y: 8, size: 72, space: 8 });
      items.setItems(prize.articlelist);
      items.x = 430 - items.width / 2;
    }
  };
  new CommonRankingRewardAlert(addRows, hint).openAlert();
}

/** The best three, for a corner of a window. */
export class BestThree extends Node {
  constructor(
    parent: Node,
    private readonly unit: string,
    options: { x: number; y: number; width: number },
  ) {
    super(parent, { ...options, height: 132 });
  }

  setInfo(ranked: Ranked[]): void {
    this.clear();
    for (const [index, one] of ranked.slice(0, 3).entries()) {
      const line = new Node(this, { y: index * 44, width: this.width, height: 42 });
      const color = getNameColor(one.serveruid);
      const size = { height: 42, valign: 'middle' } as const;
      medal(line, one.ranking, 42);
      label(line, { ...size, look: 'amount', text: one.playername, color, x: 56, width: 190, overflow: 'shrink' });
      const text = rich(this.unit, one.score, ColorEnum.COLOR_YELLOW_TEXT);
      markup(line, { ...size, look: 'amount', text, right: 0, width: 200, align: 'right' });
    }
  }
}
