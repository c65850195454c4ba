import { hostPage } from '../../common';
import { type Asset, assets } from '../../engine';
import { app, Module } from '../../framework';
import { AppConfig, Locale } from '../../tables';
import { LoadingFrame } from './loadingFrame';
import { LoadingGraphWorker } from './loadingGraphWorker';

const texts = (): Asset => ({ url: `${AppConfig.ROOT}lang.xml`, kind: 'xml' });

/** Covers the screen while everything that the hall needs is loaded. */
export default class LoadingModule extends Module {
  static assets(): Asset[] {
    const pictures = [`${AppConfig.BG_URL}fightloading1.jpg`, AppConfig.getLoadingBg(), AppConfig.getLogo()];
    return [texts(), ...pictures.filter(Boolean).map((url): Asset => ({ url, kind: 'picture' }))];
  }

  private readonly frame = new LoadingFrame();
  private readonly worker = new LoadingGraphWorker(this.frame);
  override readonly graphWorkers = [this.worker];

  override start(): void {
    hostPage.loadingON?.();
    Locale.parseXML(assets.text(texts().url) ?? '');
    app.topLayer.add(this.frame);
    this.worker.startup();
  }

  override dispose(): void {
    this.frame.remove();
  }
}
