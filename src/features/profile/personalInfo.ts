/*
 * Lays out the player's own card as a scrolling column: a profile block with the league track,
 * then union, line-up and statistics. The nodes are created once, and separate setters fill them
 * from the ROLR_INFO reply, the league figures, the dice and the mark for new avatars. The setters
 * write to different nodes, so none of them needs another to have run before.
 */
import {
  avatarIcon,
  BattleStatistics,
  cardBadge,
  DiceIcon,
  ItemViewNumGrid,
  LineTitle,
  levelBadge,
  rankIcon,
  setComponentRed,
} from '../../common';
import { box, column, label, Node, picture, scroll } from '../../engine';
import type { DiceEntity } from '../../model';
import type { Reply } from '../../protocol';
import { ColorEnum, DataBase, t } from '../../tables';
import { RoleRewardGrid } from './leagueTrack';

const width = 604;
const middle = { align: 'center', valign: 'middle' } as const;

/** The player's own card: league, union, line-up and figures. */
export class PersonalInfoContainer extends Node {
  /**
   * The fields below add their blocks to this column while they are initialised, so their order is
   * the order on the card, and `rows` must stay the first of them.
   */
  private readonly rows = column(scroll(this, { x: 26, y: 102, width, height: 1010 }).content, { space: 5 });

  private readonly card = picture(this.rows, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height: 408 });
  /**
   * The box takes the taps and carries the red mark, not the picture in it, so a new avatar image
   * leaves both untouched.
   */
  readonly photo = box(this.card, { x: 16, y: 14, width: 100, height: 100, touchable: true });
  private readonly photoImg = picture(this.photo, { width: 100, height: 100, fit: 'grow' });
  private readonly nameTxt = label(this.card, { look: 'heading', x: 134, y: 14, width: 450, overflow: 'shrink' });
  private readonly levelTxt = levelBadge(this.card, { x: 132, y: 58, size: 56 });
  private readonly rankImg = picture(this.card, { x: 204, y: 50, width: 72, height: 68, fit: 'inside' });
  private readonly badge = picture(this.card, { x: 290, y: 62, width: 70, height: 46, fit: 'inside' });
  /**
   * The `rank` table is read while the container is being built, so the tables have to be loaded
   * before that.
   */
  private readonly track = new RoleRewardGrid(this.card, DataBase.getTableByName('rank'), { x: 8, y: 128 });
  private readonly trophies = new ItemViewNumGrid(this.card, { x: 44, y: 362, width: 140 });
  private readonly crowns = new ItemViewNumGrid(this.card, { x: 444, y: 362, width: 140 });

  private readonly union = picture(this.withTitle('军团信息'), {
    src: 'library/grid_bg_1.png',
    slice: '10,10,10,10',
    width,
    height: 84,
  });
  /**
   * Groups the nodes that need a union, so one switch in `setInfo` hides them together;
   * `noUnionTxt` lies outside it.
   */
  private readonly unionCard = box(this.union, { width, height: 84 });
  private readonly unionImg = picture(this.unionCard, { x: 22, y: 7, width: 70, height: 70, fit: 'inside' });
  private readonly unionLevelTxt = levelBadge(this.unionCard, { x: 110, y: 17, size: 50 });
  private readonly unionTxt = label(this.unionCard, { look: 'value', x: 172, height: 82, valign: 'middle' });
  private readonly positionTxt = label(this.unionCard, { look: 'value', right: 24, height: 82, valign: 'middle' });
  private readonly noUnionTxt = label(this.union, {
    look: 'amount',
    alpha: 0.7,
    text: t('暂未加入军团'),
    width,
    height: 82,
    ...middle,
  });

  private readonly lineUp = box(this.withTitle('出战骰子'), { width, height: 112 });
  /**
   * Five slots in steps of 116: the first is at x 20, the last at 20 + 4 * 116 = 484.
   */
  private readonly dice = [0, 1, 2, 3, 4].map((i) => new DiceIcon(this.lineUp, { x: 20 + i * 116, y: 10 }));

  private readonly statistics = new BattleStatistics(this.withTitle('挑战模式统计'));

  constructor() {
    super();
    // Added after the avatar picture, since field initialisers run before this body. The negative
    // distances let it stick out 8 pixels over the lower right corner.
    picture(this.photo, { src: 'scene/btnchange.png', right: -8, bottom: -8, width: 36, height: 36 });
    for (const die of this.dice) die.showTip = true;
  }

  /**
   * Adds the title at once and returns the column. As the call is an argument of the block that
   * follows, the title is in the column before the block.
   */
  private withTitle(title: string): Node {
    new LineTitle(this.rows, { width, title: t(title) });
    return this.rows;
  }

  setInfo(reply: Reply<'ROLR_INFO'>): void {
    const { type, unioninfo, unionposition } = reply;
    this.statistics.setInfo(reply.infolist);
    this.nameTxt.text = reply.name;
    this.levelTxt.text = reply.level;
    this.rankImg.src = rankIcon(reply.rank);
    this.badge.src = cardBadge(reply.monthlycard, reply.monthlycardbig);
    this.photoImg.src = avatarIcon(reply.photo);
    // A missing article is replaced by an empty object, so the grid is still updated and does not
    // simply keep its old call.
    this.trophies.setInfo(reply.trophyarticle ?? {});
    this.crowns.setInfo(reply.crownarticle ?? {});
    // Both are set before the return below, so a player who has left a union gets the notice
    // instead of the old card. The return also keeps the rest from reading a missing `unioninfo`.
    this.unionCard.visible = type !== 0;
    this.noUnionTxt.visible = type === 0;
    if (type === 0 || !unioninfo) return;
    this.unionImg.src = DataBase.getElementById('legionphoto', unioninfo.iconid)?.iconUrl ?? '';
    this.unionLevelTxt.text = unioninfo.level;
    this.unionTxt.text = unioninfo.name;
    this.positionTxt.text = t(`officce_posit_${unionposition}`);
    this.positionTxt.color = ColorEnum.getColorByOfficePosit(unionposition);
  }

  setLeagueInfo(openRanks: number, trophies: number, most: number): void {
    this.track.setCup(openRanks, trophies, most);
  }

  /**
   * Runs over the five icons: a sixth die is ignored, and with three dice the last two icons get
   * undefined.
   */
  setDiceInfo(dice: DiceEntity[]): void {
    this.dice.forEach((icon, i) => {
      icon.setInfo(dice[i]);
    });
  }

  setTip(isNew: boolean): void {
    setComponentRed(this.photo, isNew);
  }
}
