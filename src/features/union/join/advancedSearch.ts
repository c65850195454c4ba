/*
 * Collects search criteria for unions in a form of four lines and hands them to the search
 * callback once confirmed. The choices for level and activity come from an earlier search answer,
 * and the chosen level caps the member count.
 */
import { button } from '../../../engine';
import type { Reply } from '../../../protocol';
import { t } from '../../../tables';
import { radioButtons, Stepper, stepThrough } from '../cells';
import { FormPanel } from '../formPanel';

const memberStep = 5;

export interface SearchCriteria {
  /** 0 for only those unions that the player can join. */
  type: number;
  membernum: number;
  activity: number;
  level: number;
}

/** Searches for unions by size, level and activity. */
export class AdvancedSearch extends FormPanel {
  /** `info` is the last answer to a search: it also tells what can be searched for. */
  constructor(info: Reply<'SEARCH_UNION'> | undefined, search: (wanted: SearchCriteria) => void) {
    super({ title: t('高级搜索'), lines: 4 });
    const { level: levels = [], playernum = [], activity: activities = [] } = info ?? {};
    // levels and playernum run in parallel. An unknown level falls back to the first entry, and no
    // data at all gives 0. Must not run before level is declared below.
    const most = () => playernum[Math.max(0, levels.indexOf(level.value))] ?? 0;
    // With a cap of 30, 26 steps up to 30, not 31; going down, 5 becomes 0 but 3 stays 3.
    const countMembers = (value: number, direction: number) => {
      if (direction < 0) return value >= memberStep ? value - memberStep : value;
      return value < most() ? Math.min(value + memberStep, most()) : value;
    };
    const members = new Stepper(this.addLine('军团人数'), { centerY: 0, value: 1, step: countMembers });
    const level = new Stepper(this.addLine('军团等级'), { centerY: 0, value: 1, step: stepThrough(levels, true) });
    level.on('change', (direction: number) => {
      // A lower level may allow fewer members. Without level data the cap would be 0 and wipe the
      // count, hence the second test.
      if (direction < 0 && levels.length) members.value = Math.min(members.value, most());
    });
    const active = new Stepper(this.addLine('活跃度'), { centerY: 0, value: 0, step: stepThrough(activities, true) });
    const joinable = radioButtons(this.addLine('只显示可加入军团'), [t('开着'), t('关着')], { centerY: 0 });
    const confirm = () => {
      search({ type: joinable.index, membernum: members.value, activity: active.value, level: level.value });
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('搜索'), centerX: 0, bottom: 42, onTap: confirm });
  }
}
