// Constants that the client, the servers and the tables share.

/** Whether a reward is still to be earned, ready to be claimed, or claimed. */
export const RewardState = { waiting: 0, ready: 1, claimed: 2 } as const;

/** How rare a die or an item is. */
export const Quality = { normal: 1, rare: 2, epic: 3, legendary: 4 } as const;

/** Ids of the items that are counted in the account record, not in the bag. */
export const Currency = {
  gold: 1000001,
  diamond: 1000002,
  crown: 1000003,
  exp: 1000004,
  trophy: 1000005,
  key: 1000006,
} as const;

/** An item's `articleType`. */
export const ItemType = {
  currency: 1,
  dice: 2,
  material: 3,
  chest: 5,
  pack: 8,
  skin: 9,
  emote: 10,
  avatar: 11,
  choice: 36,
} as const;

/** The `type` of a language pack, which is also the `language` of a log-in. */
export const Language = { simplified: 1, traditional: 2, english: 3 } as const;

/** The two currencies as shop tables and replies number them. */
export const MoneyType = { gold: 0, diamond: 1 } as const;

/** What real money buys. */
export enum RechargeType {
  diamonds,
  pack,
  crownToken,
  card,
  season,
  circlePass,
  growthPack,
  rankRewards,
  growthPlan,
  luckyPack,
  birthdayPass,
  specialGift,
}

/** The kinds of recommended offers. All but the first two open a window of their own. */
export const RecommendedOffer = {
  diamonds: 0,
  pack: 1,
  monthCard: 2,
  crownToken: 3,
  rankRewards: 4,
  season: 5,
  bigMonthCard: 6,
} as const;

/** The gifts for spending real money: for the first purchase, and for a total. The second list tells which are left. */
export const TopUpGift = { first: 0, sum: 1 } as const;
export const TopUpGiftsLeft = { first: 0, both: 1, sum: 2 } as const;

/** What pays for the refresh of a shop section. */
export enum RefreshPayment {
  free,
  diamonds,
  coins,
}

/** The two kinds of goods that SHOP_BUY sells: daily specials, and rows of the shop table. */
export const GoodsType = { daily: 0, shop: 1 } as const;

export const FightTypeEnum = {
  PVP_FIGHT: 0,
  PVE_FIGHT: 1,
  MIRROR_FIGHT: 2,
  ARENA_FIGHT: 3,
  ROYALE_FIGHT: 4,
  CIRCLE_FIGHT: 5,
  MULTIPLY_FIGHT: 6,
  BAN_FIGHT: 7,
  FUN_FIGHT: 8,
  OPENFIRE_FIGHT: 9,
  PERSON_FIGHT: 100,
  WORLDBOSS_FIGHT: 102,
} as const;

/** The "state" that a request to the match server carries, and that of its reply. */
export const MatchRequest = { search: 0, cancel: 1 } as const;
export const MatchState = { waiting: 0, found: 1 } as const;

/** The "roomtype" of a request to the match server: to open or join a room, or to ask about a code. */
export const RoomRequest = { enter: 1, check: 2 } as const;

/** The `roomtype` of a battle's result and record: whether the players were matched or met in a friend's room. */
export const RoomType = { matched: 0, friends: 1 } as const;

/** The `type` of an invitation's push, and of the answer to it. */
export const InvitationPush = { invited: 0, withdrawn: 1 } as const;
export const InvitationAnswer = { accept: 0, refuse: 1 } as const;

/** A free chest opens at once for one advert, or when several have been watched for it. */
export const FreeChestType = { instant: 0, collecting: 1 } as const;

/** A chest in one of the four slots. A queued one starts to unlock when the one before it is ready. */
export const ChestState = { locked: 0, unlocking: 1, queued: 2, ready: 3 } as const;

/** The `type` of USER_CHEST_OPEN. An advert only shortens the wait. */
export const ChestOpening = { claim: 0, diamonds: 1, advert: 2 } as const;

/** The `id` in `PlayerReconnection` when there is no battle to return to. */
export const noBattle = -1;

/** The account's `theplayerlet` when no letter waits. */
export const noLetter = -1;

/** The two rows of a reward road: rewards for everybody, and rewards for players who have paid. */
export enum RewardTrack {
  free = 1,
  paid,
}

/** The id that stands for the line-up lent to newcomers for their first ranked battles. */
export const trialGroupId = 1000;

/** Whether a mode of the lobby can be played. With any other value the lobby does not list it. */
export const ModeState = { coming: 0, open: 1 } as const;

/** The phases of a royale. Any other value means that sign-up has not opened yet. */
export const RoyalePhase = { signUp: 1, closed: 2, running: 3, over: 4 } as const;

/** Whether a player who signed up is still in the royale. */
export const RoyaleStanding = { fighting: 0, out: 1, won: 2 } as const;

/** What the player is doing, as a royale heartbeat reports it. */
export const RoyaleBeat = { searching: 0, fighting: 1, finished: 2, cancelled: 3 } as const;

/** What the world boss is doing. Two codes say that it has been killed. */
export const BossPhase = { closed: 0, coming: 1, present: 2, killed: 3, retreated: 4, killedEarlier: 5 } as const;

/** What skips the wait between two attacks on the world boss. */
export const BossWaitPayment = { advert: 0, diamonds: 1 } as const;

/** The mirror ticket that the player holds, in the overview of the modes. */
export const MirrorTicket = { none: 0, normal: 1, elite: 2 } as const;

/** The `type` of the request that ends an arena run before it is finished. */
export const arenaGivenUp = 1;

/** The phases of full fire. While it pays out, rewards can be claimed but no battle can be started. */
export const FullFirePhase = { coming: 0, running: 1, payingOut: 2 } as const;

/** The `loginstate` of a friend. */
export const Presence = { offline: 0, online: 1, inBattle: 2 } as const;

/** The `getstate` of the heart that a friend may have sent today. Clients show an `unavailable` heart like a waiting one. */
export const HeartState = { none: 0, waiting: 1, collected: 2, unavailable: 3 } as const;

/** The `type` of a request about hearts. */
export const HeartAction = { collect: 1, give: 2 } as const;

/** The `type` of a request that concerns all friends or applicants instead of one. */
export const everybody = -1;

export const FriendChatType = { text: 0, face: 1, lineUp: 3 } as const;

/** The `isread` of a mail. One that is done has nothing left to claim. */
export const MailState = { unread: 0, read: 1, done: 2 } as const;

/** Whether the player can still enter another player's invitation code. */
export const InviteCodeState = { open: 0, bound: 1, expired: 2 } as const;

/** A member's office in a union; deputies and the leader are its officers. */
export const Office = { member: 0, elite: 1, deputy: 2, leader: 3 } as const;

/** How a union takes new members. */
export const JoinMode = { byApproval: 0, open: 1 } as const;

/** What the list of emblems is for: to found a union, or to change the player's own. */
export const TotemsUse = { founding: 0, settings: 1 } as const;

export const UnionSearch = { recommended: 0, byName: 1, advanced: 2 } as const;

/** An officer's answer to an application. */
export const Decision = { agree: 0, refuse: 1 } as const;

/** The status of a decision that another officer has already made. */
export const applicationOutdated = 4;

/** One step up or down. A deputy who is promoted becomes the leader. */
export const OfficeChange = { promote: 0, demote: 1 } as const;

export const UnionExit = { left: 0, expelled: 1 } as const;

/** The entries of a union's help list. */
export const HelpType = { request: 0, swap: 1 } as const;

/** The entries of a member's help log. */
export const HelpRecordType = { gift: 0, swap: 1, expired: 2 } as const;

export const UnionChatType = { text: 1, system: 2, private: 3, face: 4, lineUp: 5 } as const;

/** The `subtype` of a text or private message that invites to a room. */
export const roomInvitation = 1;

/** The index of a draw's price, and the `type` of its request. */
export const DrawKind = { single: 0, multi: 1 } as const;

/** Both the limit and the count of an exchange offer that has no limit. */
export const unlimitedOffer = -1;
/** Which of an event's two coins pays for an exchange offer. */
export const OfferCoin = { first: 1, second: 2 } as const;

/** The `state` of a card that has not been turned. */
export const faceDown = -1;

/** The fortune cat's `needmoney` when no top-up earns another play. */
export const noFurtherTier = -1;

/** The `open` of a day of a nightly draw, and the result of a die that the player picked in the lotto. */
export const DrawDayState = { waiting: 0, drawn: 1 } as const;
export const PickState = { undecided: 0, hit: 1, miss: 2 } as const;

/** What pays for a new set of blind boxes. */
export const BoxPayment = { advert: 0, diamonds: 2 } as const;

/** Which present of the fortune sticks is claimed, and what pays for a second stick. */
export const StickGift = { sign: 1, free: 2 } as const;
export const StickPayment = { advert: 1, diamonds: 2 } as const;
export const sticksADay = 2;
/** A pack of the lucky shop. A locked one is sold only after the basic pack. */
export const LuckyPackState = { onSale: 0, sold: 1, locked: 2 } as const;

/** How a day of the daily calendar, or of the outing, is claimed or made up for. */
export const SignClaim = { plain: 0, double: 1, diamonds: 2, advert: 3 } as const;
export const OutingClaim = { plain: 0, diamonds: 1, last: 2, advert: 3 } as const;

/** The `type` of the daily tasks that are done outside of the game. */
export const TaskType = { binding: 999, sharing: 1000 } as const;

/** Where the button of a task leads: 0 to 5 are the pages of the hall. With `nowhere` the button does nothing or is missing. */
export const Destination = {
  nowhere: -1,
  shop: 0,
  dice: 1,
  fight: 2,
  union: 3,
  modes: 4,
  friends: 5,
  ranked: 101,
  tasks: 102,
  coop: 103,
  coopChest: 104,
  crownPass: 1000,
} as const;

/** The three-day special gift. */
export const SpecialGiftType = { over: -1, onSale: 0, bought: 1 } as const;

/** What pays for a draw of the lucky discount, unless it is free. */
export const DiscountPayment = { diamonds: 0, advert: 1 } as const;

/** A task of the growth plan: the `RewardState`s, and one for a day that has not come. */
export const GrowTaskState = { inProgress: 0, ready: 1, claimed: 2, tomorrow: 3 } as const;
/** The `tasktype` of the first day's special task; those of the other six days follow it. */
export const firstSpecialTask = 101;

/** Where the player can get a die of the recommended line-up. */
export const DieSource = { firstRecharge: 0, shop: 1, growthPlan: 2, totalRecharge: 3, legendSummon: 4 } as const;

/** The state of an hour of the vigil. */
export const VigilPhase = { ahead: 0, open: 1, over: 2 } as const;

/**
 * Which ladder a claim is for. In this order: a window with two tabs, the two streaks, the newcomers' streak, the boss raid and
 * the birthday pass.
 */
export const LadderTab = { today: 0, total: 1 } as const;
export const StreakTier = { first: 1, second: 2 } as const;
export const StreakRung = { listed: 0, luxury: 1 } as const;
export const BossLadder = { own: 0, everybody: 1 } as const;
export const PassLadder = { free: 0, paid: 1 } as const;

export const QuizRequest = { begin: 1, end: 2 } as const;
/** The state of the day's riddles, of the player's own quiz, and of the quiz when a question is requested. */
export const RiddlePhase = { ahead: 0, open: 1, over: 2 } as const;
export const QuizState = { ahead: 0, running: 1, done: 2 } as const;
export const QuestionState = { running: 1, complete: 2, late: 3 } as const;

/** In addition to the `RewardState`s: a tier that waits for the one before it, and a day that can no longer be claimed. */
export const lockedTier = 3;
export const missedDay = 3;

/** A returning player gets a gift for each of three days, claimed as 0 to 2, and one for all three, claimed as this. */
export const giftForAllDays = 3;

/** The `status` of a set of words: whether a red dot tells that it is complete. */
export const WordReminder = { on: 0, off: 1 } as const;

/** What a title in the hall of fame is awarded for: the most of something, or the last blow to the world boss. */
export const FameTitle = {
  trophies: 1,
  crowns: 2,
  coopRounds: 3,
  royale: 4,
  bossDamage: 5,
  bossLastBlow: 6,
  circles: 7,
  survival: 8,
} as const;

/** How players prove their age: the `identity` of the server entry. */
export enum Identity {
  /** Players are not asked, and count as adults. */
  none = 0,
  /** The menu offers the form for name and identity number. */
  form = 1,
  /** The phone's own log-in verifies its player and reports the age. */
  byPhone = 4,
}

/** From this verified age on, no anti-addiction rule applies. */
export const adultAge = 18;

/** The greatest width of a player's name. A Chinese character counts as two. */
export const longestNickname = 12;
/** Diamonds for every change of name after the first. */
export const renamePrice = 50;

/** The pages whose red dots `REMOVE_REPORT_TIP` puts out. */
export enum MenuPage {
  gazette,
  desktopGuide,
  downloadGuide,
}

/** The offer that a bubble over the shop's tab points at. */
export enum BubbleType {
  firstGrowthPack = 1,
  growthPack,
  lineUpPack,
  boost,
  legendBoost,
}

/** How players get an emote: the `isdefault` of its row in the table `expression`. */
export const FaceSource = { sold: 1, league: 2, monthCard: 4, phrase: 5, given: 100 } as const;
