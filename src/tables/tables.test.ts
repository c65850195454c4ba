/*
 * Feeds small XML texts to `DataBase`, `AppConfig` and `Locale` and checks what they make of them.
 * Their state outlives a test, so the hook below sets the host and the language pack anew, while a
 * table stays until it is parsed again. Within a test, tables that others look up are parsed
 * first, such as awakenings before dice.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig, DataBase, type HostGlobals, Locale, t } from './index';

const LANG_PACKS = `<bs gametype="4">
  <b id="1" type="1" langpack="cn/" langname="简体中文" langsign="zh" field="language" default="1" letter="0"/>
  <b id="2" type="2" langpack="tw/" langname="繁體中文" langsign="zh_ft" field="ftlanguage" default="0" letter="0"/>
  <b id="3" type="3" langpack="en/" langname="English" langsign="en" field="yylanguage" default="0" letter="1"/>
</bs>`;

const table = (name: string, ...rows: string[]) => `<${name}s>${rows.map((row) => `<${name} ${row}/>`).join('\n')}</${name}s>`;

beforeEach(() => {
  AppConfig.app_res({});
  DataBase.parseLangPack(LANG_PACKS);
  AppConfig.getLangPack();
});

describe('language packs', () => {
  // A pack set by the host wins over the language, an unknown one such as 999 is passed over, and
  // a language without a pack of its own, such as `fr`, gets the English one.
  it.each([
    [{}, '', 'cn/'],
    [{}, 'zh-CN', 'cn/'],
    [{}, 'zh-Hant-HK', 'tw/'],
    [{}, 'en-GB', 'en/'],
    [{}, 'fr', 'en/'],
    [{ $lang_pack: 2 }, 'en', 'tw/'],
    [{ $lang_pack: 999 }, '', 'cn/'],
  ])('host %j with the language "%s" plays in %s', (host, language, pack) => {
    AppConfig.app_res(host, { language });
    AppConfig.getLangPack();
    // The second call shows that choosing again does not add the pack's folder twice.
    AppConfig.getLangPack();
    expect(AppConfig.ICON_URL).toBe(`${pack}icon/`);
  });

  it('prefers what the host’s start hook sets to what the browser remembers', () => {
    // The token is set while `app_res` runs the hook, so the globals have to be read after it. The
    // name comes from the remembered values, since the hook sets none.
    const host: HostGlobals = { initApp: () => Object.assign(host, { $token: 'fresh' }) };
    AppConfig.app_res(host, {}, { $token: 'old', $username: 'Ann' });
    expect([AppConfig.TOKEN, AppConfig.USERNAME]).toEqual(['fresh', 'Ann']);
  });

  it('prefixes resource paths with an address only inside mini-game hosts', () => {
    AppConfig.app_res({ $address: 'https://cdn/' });
    AppConfig.getLangPack();
    expect([AppConfig.BG_URL, AppConfig.ADDRESSURL]).toEqual(['cn/bg/', 'https://cdn/']);
    AppConfig.app_res({ $address: 'https://cdn/' }, { miniGame: true });
    AppConfig.getLangPack();
    expect(AppConfig.BG_URL).toBe('https://cdn/cn/bg/');
  });
});

it('keeps the review edition free of agreement and language buttons', () => {
  AppConfig.setServerEntry({ privacy_policy: 1, change_lang: 1, gifts: 1, shenhe: 1, url: 'ws://a' });
  expect([AppConfig.User_Policy, AppConfig.LangChange, AppConfig.PrivilegeGift]).toEqual([false, false, true]);
});

describe('tables', () => {
  it('takes a text from the language table and falls back on the plain attribute', () => {
    // Text 8 is empty, which counts as missing, so article 2 keeps its plain name; article 3
    // refers to no text at all.
    DataBase.parse('language', table('language', 'id="7" language="火"', 'id="8" language=""'));
    DataBase.parse(
      'article',
      table('article', 'id="1" language1="7" name="a"', 'id="2" language1="8" name="b"', 'id="3" name="&lt;c&gt;"'),
    );
    expect(DataBase.getTableByName('article').map((row) => row.name)).toEqual(['火', 'b', '<c>']);
  });

  it('skips rows in comments and refuses half a file', () => {
    DataBase.parse('article', '<a><!-- <article id="1"/> --><article id="2"/></a>');
    expect(DataBase.getTableByName('article').map((row) => row.id)).toEqual([2]);
    // The first text breaks off inside a quoted value, the second has no element at all.
    expect(() => DataBase.parse('article', '<a><article id="1"/><article id="2')).toThrow();
    expect(() => DataBase.parse('article', '404 not found')).toThrow();
  });

  it('collects awakenings by level, and none for a kind that cannot awaken', () => {
    DataBase.parse(
      'diceawaken',
      table('diceawaken', 'id="11" level="3" consume="5:1"', 'id="12" level="1"', 'id="13" level="2"'),
    );
    // Awakenings 11, 12 and 13 have the levels 3, 1 and 2, hence the order 12, 13, 11. The line
    // break in `bulletid` must not spoil the number after it. Row 1002 names an awakening but
    // lacks `whetherawaken`.
    DataBase.parse(
      'dice',
      table('dice', 'id="1001" whetherawaken="1" awaken="11,12,13" bulletid="4,\n5"', 'id="1002" awaken="11"'),
    );
    const [first, second] = DataBase.getTableByName('dice');
    expect(first.awakenArr.map((row) => row.id)).toEqual([12, 13, 11]);
    expect(first.bulletArr).toEqual([4, 5]);
    expect(second.awakenArr).toEqual([]);
  });

  it('recognises the kind of goods in an offer', () => {
    DataBase.parse(
      'article',
      table(
        'article',
        'id="1000001" articleType="1" subType="1"',
        'id="20" articleType="5" subType="1"',
        'id="21" articleType="2" subType="1"',
        'id="22" articleType="8" subType="1" ids="20:1,21:30,1000001:5" secondid="4"',
        'id="23" articleType="36" subType="1"',
      ),
    );
    // Article 22 bundles three goods: its `boxid` is 21, an article inside the bundle rather than
    // 22 itself, and its `secondid` of 4 becomes `_formatid`.
    const offers = ['1000001:1000', '20:1', '21:1', '22:1', '23:1'];
    DataBase.parse('shop', table('shop', ...offers.map((item, id) => `id="${id}" articleid="${item}"`)));
    expect(
      DataBase.getTableByName('shop').map((row) => [row.articleType, row.boxid, row.giftList.length, row._formatid]),
    ).toEqual([
      [0, 0, 0, -1],
      [1, 20, 1, -1],
      [2, 21, 1, -1],
      [2, 21, 3, 4],
      [3, 23, 1, -1],
    ]);
  });

  it('lists the dice of a chest by quality, for the player’s level', () => {
    DataBase.parse(
      'treasure',
      table(
        'treasure',
        'id="1" treasureid="6" level="1" displaynum="4:2"',
        'id="2" treasureid="6" level="7" displaynum="1:0,2:1" whitenum="9" whitearticle="1000104:170,"',
        'id="3" treasureid="7" displaynum="1:0"',
      ),
    );
    // Each pair in `displaynum` is a quality and a display type. The comma at the end of
    // `whitearticle` adds no second entry, and quality 2 has no dice listed.
    const chest = DataBase.getTreasureByArticleId(6, 7)!;
    expect(chest.diceList.map((band) => [band.quality, band.displaytype, band.diceList.length])).toEqual([
      [1, 0, 1],
      [2, 1, 0],
    ]);
    // Chest 7 has no level and so serves level 30, while chest 6 has rows for 1 and 7 only and
    // finds nothing for 8.
    expect(DataBase.getTreasureByArticleId(7, 30)?.id).toBe(3);
    expect(DataBase.getTreasureByArticleId(6, 8)).toBeUndefined();
  });

  it('fills in the missing back and next steps of a tutorial step', () => {
    DataBase.parse('tutor', table('tutor', 'id="38"', 'id="59" nextStep="999" backid="1"'));
    expect(DataBase.getTableByName('tutor').map((row) => [row.backid, row.nextStep, row.direct])).toEqual([
      [38, 39, 0],
      [1, 999, 0],
    ]);
  });
});

describe('Locale', () => {
  beforeEach(() =>
    Locale.parseXML(`<bs>
      <b key="x天x小时" value="{0}天{1}小时"/><b key="twice" value="{0} and {0}"/>
      <b key="bold" value="|@span color='{0}'@|{1}|@/span@|"/>
      <b key="tip_0" value="a"/><b key="tip_1" value="b"/><b key="tip_3" value="d"/>
    </bs>`),
  );

  it('inserts parameters literally', () => {
    // Neither the `{1}` nor the `$&` inside the first parameter is expanded, though both mean
    // something to a plain replacement.
    expect(t('x天x小时', ['{1}$&', 5])).toBe('{1}$&天5小时');
    expect(t('twice', ['a'])).toBe('a and {0}');
    expect(t('x天x小时')).toBe('{0}天{1}小时');
    expect(Locale.getString('missing')).toBeUndefined();
  });

  it('never takes markup from a parameter', () => {
    // `|@` and `@|` become angle brackets in the table's own text; in a parameter they stay as
    // they are, and real brackets are escaped.
    expect(Locale.getHtmlString('bold', ['#fff', '|@b@|<i>'])).toBe("<span color='#fff'>|@b@|&lt;i&gt;</span>");
  });

  // `tip_2` is missing, so `tip_3` is not reached.
  it('ends a numbered series of texts at its first gap', () => {
    expect(Locale.getSerialString('tip_')).toEqual(['a', 'b']);
  });
});
