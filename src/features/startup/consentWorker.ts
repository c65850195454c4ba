/*
 * Connects the consent panel's taps to their effects: agreeing ends the module and reports the
 * state '1' to the native layer, refusing opens a second dialog while the module stays, and the
 * links open the documents.
 */
import { PolicyPanel, PrivacyPanel } from '../../common';
import { factories, GraphWorker } from '../../framework';
import { sdk } from '../../framework/data';
import { PrivacyPolicyClosePanel, type PrivacyPolicyPanel } from './consent';

export class PrivacyPolicyGraphWorker extends GraphWorker<PrivacyPolicyPanel> {
  constructor(panel: PrivacyPolicyPanel) {
    super('PrivacyPolicyGraphWorker', panel);
    panel.btnAgree.on('tap', () => this.agree());
    panel.btnRefuse.on('tap', () => new PrivacyPolicyClosePanel({ confirm: () => console.info('退出游戏') }).openPanel());
    panel.txtPolicy.on('tap', () => new PolicyPanel().openPanel());
    panel.txtPrivacy.on('tap', () => new PrivacyPanel().openPanel());
  }

  private agree(): void {
    factories.get('PrivacyPolicyFactory').disposeFactory();
    sdk.send('sdkSetXieyiState', '1');
  }
}
