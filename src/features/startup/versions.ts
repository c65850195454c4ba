import { hostPage } from '../../common';
import { type Asset, assets, files } from '../../engine';
import { AppConfig } from '../../tables';

let versions = new Map<string, string>();

/** Whether the page's resources carry versions: those of the app and of a developer's page do not, unless asked for. */
const hasVersions = () => !AppConfig.isApp && (!hostPage.localdebug || !!AppConfig.ADDRESSURL || !!hostPage.$useversion);

/**
 * Requests resources with their version, if it is known, so that browsers may keep them forever. Two tables list the versions:
 * the lines of one have a path after a leading character, those of the other its version as the second field.
 */
export const CacheResManager = {
  /** Never rejects. Without the tables no address changes. */
  async loadConfig(): Promise<void> {
    if (!hasVersions()) return;
    const table = (name: string): Asset => ({
      url: `${AppConfig.ADDRESSURL}update/${name}.txt?time=${Date.now()}`,
      kind: 'text',
    });
    const tables = [table('allfiles'), table('filetable1')];
    await assets.load(tables);
    const [names, words] = tables.map(({ url }) => (assets.text(url) ?? '').trim().split('\n'));
    assets.release(tables);
    const known = names.map((line, i) => [line.trim().slice(1), words[i]?.trim().split(' ')[1]]);
    versions = new Map(known.filter((pair): pair is [string, string] => !!pair[0] && !!pair[1]));
    const { read } = files;
    files.read = (address) => read(CacheResManager.getUrl(address));
  },

  getUrl(address: string): string {
    const { ADDRESSURL: root } = AppConfig;
    const path = root && address.startsWith(root) ? address.slice(root.length) : address;
    const version = versions.get(path);
    return version ? `${root}${path}?${version}` : address;
  },
};
