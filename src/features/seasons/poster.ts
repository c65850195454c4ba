/*
 * Opens the season poster once for each time it becomes due. Messages from the server and the
 * check after log-in set `isDue`, and `showInfo` clears it when it opens the poster. If a battle
 * or the tutorial is in the way, the flag stays set and the next 'return.Scene' event tries again.
 */
import { changeTimeToDateFormat, ImgHintBasePanel, onAccepted } from '../../common';
import { label } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import { runState, send, userInfo } from '../../model';
import { isInTutorial, t } from '../../tables';

/** Announces a new season. */
class SeasonImgHintPanel extends ImgHintBasePanel {
  constructor(closed: (isTicked: boolean) => void) {
    super(`season_bg_${userInfo.rankseason}.png`, closed);
    this.checkBox.text = t('本赛季不再提醒');
  }

  protected override setInfo(): void {
    const date = changeTimeToDateFormat(userInfo.rankendtime, 'YYYY/MM/dd');
    label(this.body, { look: 'caption', text: t('活动截止日期', [date]), centerX: 0, bottom: 50 });
  }
}

/** Shows the poster when it is due, but never over a battle or during the tutorial. */
export class PosterPushGraphWorker extends GraphWorker<undefined> {
  private isDue = false;

  constructor() {
    super('PosterPushGraphWorker', undefined);
    onAccepted(this, 'SEASON_RANK_POSTER_PUSH', ({ type, index, endtime }) => {
      // Stored first, because the poster takes its picture number and its end date from
      // `userInfo`.
      Object.assign(userInfo, { rankseason: index, rankendtime: endtime });
      this.isDue = type === 0;
      this.showInfo();
    });
    onAccepted(this, 'SEASON_RANK_POSTER_CAHGNE', ({ type }) => {
      this.isDue = type === 0;
    });
    this.on('return.Scene', () => this.showInfo());
  }

  /** One of the notices after the log-in. */
  seasonStartHint(): void {
    this.isDue = userInfo.posterstatus === 0;
    this.showInfo();
  }

  private showInfo(): void {
    if (!this.isDue || runState.isFighting || isInTutorial()) return;
    this.isDue = false;
    new SeasonImgHintPanel((isTicked) => {
      // The next step is announced with or without a tick, so the notices can go on; the server
      // hears only of a tick.
      factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
      if (isTicked) send('SEASON_RANK_POSTER_CAHGNE', { type: 1 });
    }).startup();
  }
}
