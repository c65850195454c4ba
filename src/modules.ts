/*
 * Registers the program's modules with the framework at the moment this code is imported; it
 * exports nothing, so the import itself is what counts. One table pairs a registered name with a
 * way to get the module's code and with options for its factory, and a loop at the end turns the
 * rows into `Factory` objects in `factories`. Almost all code is given as a function around a
 * dynamic `import()`, so building the table fetches none of it. Small helpers build such functions
 * for files that hold several modules. The keys of the table also feed the framework's type of
 * module names.
 */
import { Factory, type FactoryOptions, factories, type ModuleClass, type ModuleLoader } from './framework';
import { FacLoadingModule } from './framework/loading';
import { runState } from './model';

/** One file for all modules on the way into the hall, since each of them leads to the next. */
const startup = (name: keyof typeof import('./features/startup')) => async () => ({
  default: (await import('./features/startup'))[name],
});

/** The pop-ups of the shop. */
const shop = (name: keyof typeof import('./features/shop/popUps')) => async () => ({
  default: (await import('./features/shop/popUps'))[name],
});

/**
 * Calling the helper only fixes the name; the `import()` runs when the returned function is
 * called. The result is wrapped as `{ default: ... }`, so a named export has the same shape as a
 * file whose module is its default export, and the table can mix both kinds. Both awakening rows
 * use this one file, and since the runtime keeps an imported file, loading the second of them
 * evaluates nothing again.
 */
const awakening = (name: keyof typeof import('./features/events/awakening/module')) => async () => ({
  default: (await import('./features/events/awakening/module'))[name],
});
/**
 * The `typeof import(...)` in the parameter is a type and is gone at run time, so it does not pull
 * the sales file into the start of the program. It does make a misspelled or renamed export fail
 * the type check, for instance at `sale('LeagueBuyModule')`. A normal import of the file at the
 * top would undo the late loading.
 */
const sale = (name: keyof typeof import('./features/seasons/sales')) => async () => ({
  default: (await import('./features/seasons/sales'))[name],
});
/**
 * `name` is not generic, so the type of `default` is the union of everything the file exports as a
 * value, not just the export that was asked for. Every value exported there therefore has to fit
 * `ModuleLoader`, or the table fails its check in the loop at the end; helpers of another type are
 * better kept in a different file. The same holds for the other helpers that index a whole file.
 */
const contest = (name: keyof typeof import('./features/seasons/wins')) => async () => ({
  default: (await import('./features/seasons/wins'))[name],
});
/**
 * Unlike its neighbours, this picks from the exported object `calendars` and not from the exports
 * of the file. The argument is thus a key of that object: `calendar('eightDays')` resolves to `{
 * default: calendars.eightDays }`. A new calendar must be added to the object before a row can
 * name it, and other exports of the file do not affect the type here.
 */
const calendar = (name: keyof typeof import('./features/events/signin/calendars').calendars) => async () => ({
  default: (await import('./features/events/signin/calendars')).calendars[name],
});

/**
 * The argument is the name of the export, while the key of the row is the registered name, and the
 * two may differ in spelling: `CaristmasRechargeFactory` loads `ChristmasRechargeModule`. Changing
 * one does not change the other. The atlas belongs to the row and not to the file, so modules from
 * this one file can share an atlas, have their own or have none.
 */
const ladder = (name: keyof typeof import('./features/events/promotions/ladders')) => async () => ({
  default: (await import('./features/events/promotions/ladders'))[name],
});
/**
 * Rows that use the same helper need not stand together. `GoodGiftFactory`, `OneGiftFactory` and
 * `SpecialGiftFactory` all load from this file but lie far apart in the table, because the place
 * of a row decides its turn in broadcasts. Do not group them by file.
 */
const gift = (name: keyof typeof import('./features/events/promotions/gifts')) => async () => ({
  default: (await import('./features/events/promotions/gifts'))[name],
});

/**
 * Both cats come from one file and name the same atlas, `fortunecat`, in their rows. Their exports
 * have no `Module` at the end, so the argument is `'NewFortuneCat'` as it stands.
 */
const cat = (name: keyof typeof import('./features/events/draws/fortuneCat')) => async () => ({
  default: (await import('./features/events/draws/fortuneCat'))[name],
});

/** Short, since a battle that was found does not wait for its players. */
const beforeBattle = 1000;

/**
 * Every module by its registered name. Broadcasts, and closing all modules, follow this order.
 * A feature adds its code, `code: () => import('./features/mail/module')`, and the name of its atlas if it has one.
 */
const list = {
  StartFactory: { code: startup('StartModule'), quiet: true },
  SDKFactory: { code: startup('SDKModule'), quiet: true },
  PrivacyPolicyFactory: { code: startup('PrivacyPolicyModule'), atlas: 'protocol', quiet: true },
  LoadingFactory: { code: startup('LoadingModule'), atlas: 'loading', quiet: true },
  LoadingFightFactory: { code: () => import('./features/battle/loadingModule'), pictureTimeout: beforeBattle },
  FacLoadingFactory: { code: FacLoadingModule },
  LoginFactory: { code: startup('LoginModule'), quiet: true },
  ServerFactory: { code: startup('ServerModule'), quiet: true },
  TutorFactory: { code: () => import('./features/tutorial/module'), quiet: true },
  SceneFactory: { code: () => import('./features/hall/pager/module') },
  HallFactory: { code: () => import('./features/hall/module') },
  MatchFactory: { code: () => import('./features/match/module') },
  RoomFactory: { code: () => import('./features/match/room/roomModule'), atlas: 'room' },
  PVPFactory: { code: () => import('./features/battle/module'), quiet: true },
  PVEFactory: { code: () => import('./features/battle/modes/coop/module'), quiet: true },
  MirrorFightFactory: { code: () => import('./features/battle/modes/duels/mirror'), quiet: true },
  ArenaFightFactory: { code: () => import('./features/battle/modes/duels/arena'), quiet: true },
  PersonFightFactory: { code: () => import('./features/battle/modes/solo/module'), quiet: true },
  RoyaleFightFactory: { code: () => import('./features/battle/modes/royale/module'), quiet: true },
  CircleFightFactory: { code: () => import('./features/battle/modes/circle/module'), quiet: true },
  MutiplyFightFactory: { code: () => import('./features/battle/modes/survival/module'), quiet: true },
  WorldBossFightFactory: { code: () => import('./features/battle/modes/worldBoss/module'), quiet: true },
  OpenfireFightFactory: { code: () => import('./features/battle/modes/duels/openFire'), quiet: true },
  BanFightFactory: { code: () => import('./features/battle/modes/duels/ban'), quiet: true },
  TutorFightFactory: { code: () => import('./features/tutorial/robot/module'), quiet: true },
  TutorFightNewFactory: { code: () => import('./features/tutorial/battle/module') },
  TaskFactory: { code: () => import('./features/tasks/module'), atlas: 'task' },
  UserFactory: { code: () => import('./features/profile/module'), atlas: 'user' },
  BattleRankFactory: { code: () => import('./features/ranking/module') },
  HierarchicalGrowthFactory: { code: () => import('./features/profile/growthModule'), atlas: 'user' },
  CombatRecordFactory: { code: () => import('./features/records/module'), atlas: 'combat' },
  MailboxFactory: { code: () => import('./features/mail/module'), atlas: 'email' },
  InstallFactory: { code: () => import('./features/service/settingsModule'), atlas: 'install' },
  UpdateDescriptionFactory: { code: () => import('./features/service/announcementModule') },
  GiftBagFactory: { code: shop('GiftBagModule'), atlas: 'giftbag' },
  LoginNotifyFactory: { code: startup('LoginNotifyModule'), quiet: true },
  CrownBoxFactory: { code: () => import('./features/seasons/crownPass'), atlas: 'crownbox' },
  AnnounceFactory: { code: () => import('./features/announce/module'), quiet: true },
  MonthlyCardFactory: { code: shop('MonthlyCardModule'), atlas: 'shop' },
  ReportNewsFactory: { code: () => import('./features/service/pages/reportModule'), atlas: 'report' },
  SignFactory: { code: calendar('sign'), atlas: 'sign' },
  PhotoFactory: { code: () => import('./features/profile/others/photoModule') },
  MemberInfoFactory: { code: () => import('./features/profile/others/module') },
  LeagueBuyFactory: { code: sale('LeagueBuyModule') },
  CommodityFactory: { code: shop('CommodityModule') },
  LoopMagicFactory: { code: () => import('./features/lobby/circlePass') },
  AuthenticationFactory: { code: () => import('./features/service/identityModule') },
  StarGameFactory: { code: () => import('./features/tiles/module'), atlas: 'stargame' },
  StarGameLoadingFactory: { code: () => import('./features/tiles/loadingModule'), atlas: 'loading', quiet: true },
  AllActivityFactory: { code: () => import('./features/events/hub/module') },
  ActivityBannerFactory: { code: () => import('./features/events/hub/banner'), quiet: true },
  LuckyCardFactory: { code: () => import('./features/events/draws/luckyCards'), atlas: 'underground' },
  FormatFactory: { code: () => import('./features/seasons/trophyRoad'), atlas: 'format' },
  GradeGrowthFactory: { code: shop('GradeGrowthModule'), atlas: 'shop' },
  DiceGrowGiftFactory: { code: shop('DiceGrowGiftModule'), atlas: 'shop' },
  DownLoadFactory: { code: () => import('./features/service/pages/downloadModule') },
  RecordFactory: { code: () => import('./features/service/recording/module'), quiet: true },
  VictoryFactory: { code: contest('VictoryModule') },
  BigMonthlyCardFactory: { code: shop('BigMonthlyCardModule'), atlas: 'shop' },
  RankLevelRewardFactory: { code: () => import('./features/seasons/rankRewards') },
  WeekendSignFactory: { code: calendar('weekend'), atlas: 'weekendsign' },
  WishFactory: { code: () => import('./features/events/draws/wish'), atlas: 'wish' },
  GoodGiftFactory: { code: gift('GoodGiftModule') },
  BinDingFactory: { code: () => import('./features/service/phoneModule'), atlas: 'banding' },
  ActivityGrowUpFactory: { code: () => import('./features/events/plan/module'), atlas: 'activity_grow' },
  CaristmasRechargeFactory: { code: ladder('ChristmasRechargeModule'), atlas: 'caristmasrecharge' },
  PointsExchangeFactory: { code: shop('PointsExchangeModule'), atlas: 'shop' },
  HalloweenMasonryFactory: { code: ladder('HalloweenMasonryModule') },
  NewLuckyCharmFactory: { code: () => import('./features/events/draws/koi/tieredRaffle'), atlas: 'newluckycharm' },
  WishingTreeFactory: { code: () => import('./features/events/collect/tree'), atlas: 'tree' },
  FortunecatFactory: { code: cat('FortuneCat'), atlas: 'fortunecat' },
  MidSignFactory: { code: calendar('eightDays'), atlas: 'mid' },
  CaristmasRoundTableFactory: { code: () => import('./features/events/draws/christmasWheel'), atlas: 'caristamsroundtable' },
  CaristmasRewardFactory: { code: () => import('./features/seasons/bossRaid'), atlas: 'bossraid' },
  LuckyCharmFactory: { code: () => import('./features/events/draws/koi/raffle'), atlas: 'lucky_charm' },
  RiXiaoFactory: { code: ladder('RiXiaoModule') },
  LeiXiaoFactory: { code: ladder('LeiXiaoModule') },
  RiChongFactory: { code: ladder('RiChongModule'), atlas: 'caristmasrecharge' },
  LeiChongFactory: { code: ladder('LeiChongModule'), atlas: 'caristmasrecharge' },
  UndergroundFactory: { code: () => import('./features/events/draws/underground'), atlas: 'underground' },
  BanDiceFactory: {
    // The module is the default export of its file, so the bare `import()` already has the right
    // shape and needs no helper. The timeout below is the same constant that `LoadingFightFactory`
    // uses, so changing it affects both.
    code: () => import('./features/battle/modes/banPick/module'),
    atlas: 'bandice',
    pictureTimeout: beforeBattle,
    // The one row with a callback. It stands here and not in the module's own file, so it can run
    // without that file having been loaded. It copies the flag both ways: true sets `ban_state`
    // and false clears it again, so the state follows the last call.
    onWanted: (isWanted: boolean) => {
      runState.ban_state = isWanted;
    },
  },
  DuelFactory: { code: contest('DuelModule') },
  GoodLuckSignFactory: { code: () => import('./features/events/collect/fortune/module'), atlas: 'goodlucksign' },
  JigsawPuzzleFactory: { code: () => import('./features/events/collect/jigsaw'), atlas: 'jigsawpuzzle' },
  FestivalFactory: { code: () => import('./features/events/promotions/kingChests'), atlas: 'festival' },
  LuckyDiceFactory: { code: () => import('./features/events/draws/luckyDice'), atlas: 'luckydice' },
  SuggestFactory: { code: () => import('./features/service/feedbackModule') },
  FriendManagerFactory: { code: () => import('./features/friends/manage/module') },
  InviteFightFactory: { code: () => import('./features/match/invitation/module'), quiet: true },
  FriendInfoFactory: { code: async () => ({ default: (await import('./features/profile/others/module')).FriendInfoModule }) },
  FragmentFactory: { code: () => import('./features/events/promotions/poster'), quiet: true },
  letterFactory: { code: () => import('./features/events/letter/module'), atlas: 'letter' },
  CollectWordsFactory: { code: () => import('./features/events/collect/words'), atlas: 'collectword' },
  StayingUpFactory: { code: () => import('./features/events/signin/vigil'), atlas: 'stayingup' },
  FormatGiftFactory: { code: shop('FormatGiftModule'), atlas: 'shop' },
  BlindBoxFactory: { code: () => import('./features/events/draws/blindBox'), atlas: 'blindbox' },
  ContinuousRechargeFactory: { code: ladder('ContinuousRechargeModule') },
  LanternFactory: { code: () => import('./features/events/collect/riddles/module'), atlas: 'lantern' },
  HallFameFactory: { code: () => import('./features/seasons/fame/module'), atlas: 'hallfame' },
  RecharGecourtestGraphFactory: { code: ladder('RechargeCourtesyModule') },
  WatchFightFactory: { code: () => import('./features/battle/modes/watching/listModule') },
  WatchRoyaleFightFactory: { code: () => import('./features/battle/modes/watching/module'), quiet: true },
  WeChatFactory: { code: () => import('./features/service/pages/desktopModule') },
  FormatChallengeFactory: { code: () => import('./features/seasons/challenge') },
  OutingFactory: { code: calendar('outing'), atlas: 'outing' },
  NewFortuneCatFactory: { code: cat('NewFortuneCat'), atlas: 'fortunecat' },
  OpenChestFactory: { code: ladder('OpenChestModule') },
  NewContinuousRechargeFactory: { code: ladder('NewContinuousRechargeModule'), atlas: 'ncontinuousrecharge' },
  HotEventsFactory: { code: () => import('./features/events/promotions/offers'), atlas: 'giftbag' },
  BoxTokenFactory: { code: sale('BoxTokenModule') },
  ExchangeMallFactory: { code: shop('ExchangeMallModule'), atlas: 'shop' },
  AdvertiseChestFactory: { code: () => import('./features/events/advert/module'), atlas: 'advertisechest' },
  ChestGiftFactory: { code: ladder('ChestGiftModule') },
  LuckyDiscountFactory: { code: () => import('./features/events/promotions/luckyDiscount'), atlas: 'luckydiscount' },
  LegendSummonFactory: { code: () => import('./features/events/collect/summon'), atlas: 'legendsummon' },
  SmeltingFactory: { code: () => import('./features/dice/smelting/module') },
  WeekCardFactory: { code: shop('WeekCardModule'), atlas: 'shop' },
  SeekingTreasuresFactory: { code: () => import('./features/events/draws/treasure/module'), atlas: 'seekingtreasures' },
  TreasuresShopFactory: { code: shop('TreasuresShopModule'), atlas: 'shop' },
  NoviceCombinationFactory: { code: () => import('./features/events/lineup/module'), atlas: 'novicecombination' },
  InviteFriendFactory: { code: () => import('./features/friends/invite/module') },
  CommentFactory: { code: () => import('./features/dice/comments/module') },
  RegressFactory: { code: () => import('./features/events/signin/returning'), atlas: 'regress' },
  TreasureBookFactory: { code: () => import('./features/dice/codex/module') },
  AwakeningFactory: { code: awakening('AwakeningModule') },
  NewAwakeningFactory: { code: awakening('NewAwakeningModule') },
  TreasureDetailFactory: { code: () => import('./features/dice/codex/detailModule') },
  WorldBossRewardFactory: { code: () => import('./features/lobby/worldBoss/rewardModule') },
  ActiveFullfireFactory: { code: () => import('./features/lobby/openFire') },
  YearTurntableFactory: { code: () => import('./features/events/draws/yearWheel'), atlas: 'yearturntable' },
  CriticalstrikeRankFactory: { code: () => import('./features/seasons/criticals'), atlas: 'criticalstrikerank' },
  AdmittanceFactory: { code: () => import('./features/seasons/birthdayPass'), atlas: 'admittance' },
  AdmittancePrivilegeFactory: { code: sale('AdmittancePrivilegeModule') },
  BanFactory: { code: () => import('./features/lobby/ban') },
  MirrorFactory: { code: () => import('./features/lobby/mirror') },
  ArenaFactory: { code: () => import('./features/lobby/arena/module') },
  SingleFactory: { code: () => import('./features/lobby/solo') },
  RoyaleFactory: { code: () => import('./features/lobby/royale/module') },
  LoopFactory: { code: () => import('./features/lobby/circle') },
  BloodyFactory: { code: () => import('./features/lobby/survival') },
  WorldBossFactory: { code: () => import('./features/lobby/worldBoss/module') },
  GrowupFactory: { code: () => import('./features/events/letter/report') },
  GiftBagCodeFactory: { code: () => import('./features/service/giftCodeModule') },
  RecommendDiceFactory: { code: () => import('./features/dice/recommend/module') },
  NewRoomFactory: { code: () => import('./features/match/room/newRoomModule'), atlas: 'room' },
  OneGiftFactory: { code: gift('OneGiftModule') },
  NoviceLoginFactory: { code: calendar('firstLogins'), atlas: 'novicelogin' },
  MoreLoginFactory: { code: calendar('loginGifts'), atlas: 'morelogin' },
  SpecialGiftFactory: { code: gift('SpecialGiftModule') },
};

/**
 * Merges into the interface that `./framework/module` declares, so the framework can check module
 * names without importing this table, which would make the two depend on each other in a circle.
 * It exists for the type checker alone. The path has to lead to the file that declares the
 * interface.
 */
declare module './framework/module' {
  // Each key of the table becomes a property, so `keyof ModuleNames` contains `'MailboxFactory'`
  // and the rest; the value `true` carries no meaning. A new row extends the names without a
  // second edit, and removing one makes typed uses of its name fail to compile. This needs `list`
  // to keep its inferred type: annotated as a record with string keys, it would let any string
  // pass as a module name.
  interface ModuleNames extends Record<keyof typeof list, true> {}
}

/**
 * The shape that a row must have. `code` is either the class itself, as with `FacLoadingModule`,
 * which is imported at the top and thus there from the start, or a function that loads it.
 * Whatever else a row holds goes to the factory as an option.
 */
interface Entry extends FactoryOptions {
  code: ModuleClass | ModuleLoader;
}

// Since `list` has no annotation, `<Entry>` here is what checks the rows. `code` is split off and
// the remaining fields become the options: the mail row gives `new Factory('MailboxFactory', code,
// { atlas: 'email' })`, and a row with nothing but `code` gives `{}`. `Object.entries` returns
// such keys in the order in which they are written, which is how the order of the table reaches
// `factories`; a key that looks like a whole number would jump to the front.
for (const [name, { code, ...options }] of Object.entries<Entry>(list)) factories.add(new Factory(name, code, options));
