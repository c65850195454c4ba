/*
 * Turns a function's number into an action: a special handler if one exists, otherwise the start
 * of its module. The two surveys are built by one factory and differ only in their settings.
 * Opening a survey leads outside the game; its end comes back as a phone message, which requests
 * the reward, or as the reward's reply, which shows it.
 */
import { hostPage, showGiftReward } from '../../../common';
import { factories, type GraphWorker, type ModuleName, type NativeMessageType } from '../../../framework';
import { sdk } from '../../../framework/data';
import { MenuFunction, replyType, SideFunction, send } from '../../../model';
import { type CommandName, MenuPage, type Reply } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { FCollection } from '../functions';

const start = (name: ModuleName) => factories.get(name).startFactory();

interface Survey {
  addressField: 'paper1' | 'paper2';
  openMethod: 'openSurvey' | 'openSurveyProperty';
  /** The phone's message that the survey has been answered. */
  message: NativeMessageType;
  /**
   * Command that claims the reward; its reply type is also what the survey listens for.
   */
  reward: CommandName;
  /**
   * Configuration switch that is set to false once the survey is done. It also decides whether the
   * menu entry or the side buttons are updated.
   */
  flag: 'OpenPaper' | 'OpenNewPaper';
}

/** A questionnaire on a page outside the game, with a reward for answering it. */
const survey = ({ addressField, openMethod, message, reward, flag }: Survey) => ({
  // Uses the closure and not "this", so it can stand in the handler table as a bare function.
  open(): void {
    const { USERNAME, CHANNEL, OLD_SERVERID, isApp } = AppConfig;
    const address = hostPage[addressField];
    if (!isApp) hostPage[openMethod]?.(CHANNEL, USERNAME, OLD_SERVERID);
    else if (address) {
      // The parameters are joined with '&', so the address must already contain a query string.
      // URLSearchParams escapes the values.
      const player = new URLSearchParams({ username: USERNAME, channel: CHANNEL, serverid: `${OLD_SERVERID}`, closebtn: '0' });
      sdk.send('sdkOpenFullWeb', `${address}&${player}`);
    }
  },

  listen(worker: GraphWorker, removeFromMenu: () => void): void {
    // May run twice for one survey, first on the phone's message and again on the reply. The
    // second run sets the same flag and filters out an entry that is already gone.
    const finished = () => {
      AppConfig[flag] = false;
      if (flag === 'OpenPaper') removeFromMenu();
      else worker.dispatchAction('.hall.activity.change');
    };
    worker.on(`.sdk${message}`, ({ status }: { status: number }) => {
      if (status !== 0) return;
      finished();
      send(reward);
    });
    // A non-zero status ends here; a missing status counts as success, and a missing article list
    // becomes an empty one.
    worker.on(replyType(reward), ({ status, articlelist = [] }: Partial<Reply<'TROPHY_VIP_REWARD'>>) => {
      if (status) return;
      finished();
      showGiftReward(articlelist);
      if (AppConfig.isApp) sdk.send('sdkCloseFullWeb');
    });
  },
});

const menuSurvey = survey({
  addressField: 'paper1',
  openMethod: 'openSurvey',
  message: 'survey',
  reward: 'PAPER_REWARD',
  flag: 'OpenPaper',
});
const sideSurvey = survey({
  addressField: 'paper2',
  openMethod: 'openSurveyProperty',
  message: 'survey_property',
  reward: 'PAPER_NEW_REWARD',
  flag: 'OpenNewPaper',
});
export const surveys = [menuSurvey, sideSurvey];

/** Functions that do more than start a module. */
const handlers: Record<number, () => void> = {
  [MenuFunction.gazette]: () => {
    start('ReportNewsFactory');
    send('REMOVE_REPORT_TIP');
  },
  [MenuFunction.questionnaire]: menuSurvey.open,
  [MenuFunction.downloadGuide]: () => {
    send('REMOVE_REPORT_TIP', { type: MenuPage.downloadGuide });
    start('DownLoadFactory');
  },
  [SideFunction.desktopClient]: () => hostPage.download?.(AppConfig.CHANNEL),
  [SideFunction.questionnaire]: sideSurvey.open,
};

/**
 * A handler wins over the module, so the gazette also sends its tip removal although the function
 * table names a module for it. Unknown ids are only logged.
 */
export function openFunction(id: number): void {
  const module = FCollection.moduleOf(id);
  if (handlers[id]) handlers[id]();
  else if (module) start(module);
  else console.info(`未找到对应的工厂：${id}`);
}
