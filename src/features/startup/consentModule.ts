/*
 * Puts the consent panel on the top layer and, once the module is disposed of, lets StartFactory
 * go on with '.lang.pack.over'. Started without open, it disposes of itself at once, so the start
 * continues along the same path as after an agreement.
 */
import { documentFiles } from '../../common';
import type { Asset } from '../../engine';
import { app, factories, Module } from '../../framework';
import { sdk } from '../../framework/data';
import { PrivacyPolicyPanel } from './consent';
import { PrivacyPolicyGraphWorker } from './consentWorker';
import { showTitle } from './titleScene';

/** Asks for the player's consent once. The documents can be read again in the settings. */
export class PrivacyPolicyModule extends Module {
  static assets = (): Asset[] => documentFiles();

  private readonly panel = new PrivacyPolicyPanel();
  override readonly dataWorkers = [sdk];
  override readonly graphWorkers = [new PrivacyPolicyGraphWorker(this.panel)];

  override start(open = false): void {
    app.topLayer.add(this.panel);
    if (open) showTitle();
    else this.factory.disposeFactory();
  }

  override dispose(): void {
    this.panel.remove();
    factories.get('StartFactory').dispatchAction('.lang.pack.over');
  }
}
