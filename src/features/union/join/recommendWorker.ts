/*
 * Connects the recommendation panel to the server: its events become requests, and answers are
 * handled while it is shown. Name search, advanced search and the plain request in ask share the
 * one SEARCH_UNION handler. Founding takes two steps: the button asks for TOTEMS_INFO, and only
 * its answer opens the form.
 */
import { addMsg, currencyEnough, showAlert, TabGraphWorker } from '../../../common';
import { latest, send } from '../../../model';
import { TotemsUse, UnionSearch } from '../../../protocol';
import { t } from '../../../tables';
import { totems, type UnionVo } from '../model/unions';
import { AdvancedSearch } from './advancedSearch';
import { CreateLegion } from './createLegion';
import type { UnionRecommendPanel } from './recommendPanel';

export class UnionRecommendGraphWorker extends TabGraphWorker<UnionRecommendPanel> {
  constructor(panel: UnionRecommendPanel) {
    super('UnionRecommendGraphWorker', panel, '.unselect.union');
    this.onReplyWhileShown('SEARCH_UNION', (reply) => {
      // On failure the panel keeps the list it had.
      if (reply.status !== 0) {
        addMsg(t('没有搜索到你查找的军团'));
        return;
      }
      panel.setInfo(reply);
      // The server says this only once, so it is shown even while the alert of a lost connection is still closing.
      if (reply.kickout === 1) showAlert(t('你已经被踢出军团'), { single: false });
    });
    // The answer carries the use it was asked for, so one meant for anything but founding opens no
    // form here.
    this.onAcceptedWhileShown('TOTEMS_INFO', ({ type }) => type === TotemsUse.founding && this.create());
    panel.btnCreate.on('tap', () => send('TOTEMS_INFO'));
    panel.on('.click', ({ unionid }: UnionVo) => this.dispatchAction('.union.show.detail', unionid));
    panel.on('.union.search', (unionname: string) => send('SEARCH_UNION', { searchtype: UnionSearch.byName, unionname }));
    panel.on('.union.senior', () => {
      // SearchCriteria uses the message's field names, so it can be spread into the request.
      const search = new AdvancedSearch(latest('SEARCH_UNION'), (wanted) =>
        send('SEARCH_UNION', { searchtype: UnionSearch.advanced, ...wanted }),
      );
      search.openAlert();
    });
  }

  protected override ask(): void {
    send('SEARCH_UNION');
  }

  private create(): void {
    const panel = new CreateLegion(totems, (union, price) => {
      // An empty name is rejected before the diamonds are looked at; the request goes out only
      // when both checks pass.
      if (!union.name) addMsg(t('军团名不能为空！'));
      else if (currencyEnough('diamond', price)) send('CREATE_LEGION_INFO', union);
    });
    panel.openAlone();
  }
}
