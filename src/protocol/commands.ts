import type { MessageName } from './messages';

export interface Command {
  /** Names request, reply and push alike. */
  id: number;
  /** What the client sends; a command without one is sent as a bare id, or is never sent. */
  request?: MessageName;
  /** What the server answers or pushes; without one a reply is read as CommonArticleList. */
  reply?: MessageName;
  /** The game server's socket unless said otherwise. */
  socket?: 'battle';
  /**
   * False where a late or missing answer says nothing about the network. Every other command needs an answer unless its row says
   * otherwise: after three late or missing ones in a row, clients show the sign of a weak network.
   */
  watched?: false;
  /**
   * Idempotent, so clients send it again if its answer was lost with a connection. Without this mark or the next one, clients do
   * not repeat the same request before it is answered.
   */
  query?: true;
  /**
   * Sent every time, even before the last one is answered: a line of chat, a switch, a gift, a report for statistics, a purchase
   * that is confirmed each time. Also for what clients send by themselves: a request that is held back shows the busy spinner.
   */
  repeats?: true;
  /** Arrives many times a second: never logged. */
  quiet?: true;
}

/**
 * The names follow the protocol to the letter, misspellings included. Comments list the fields that clients fill in a CommonSend;
 * where they list none, it is sent empty. They also tell what `oldid` in a CommonArticleList means where it is not a chest.
 */
export const commands = {
  DUEL_RANLING_REWARD: { id: 713, reply: 'VictoryRankReward', query: true },
  USER_LOGIN: { id: 1001, request: 'LoginSend', reply: 'LoginMain' },
  CROWN_INFO: { id: 1002, reply: 'CrownMain', query: true },
  ARTICLE_LIST: { id: 1003, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the crown pass's level; type: a `RewardTrack`
  CROWN_SKIP: { id: 1005, reply: 'CommonArticleList' }, // pays for the next level of the crown pass
  USER_INFO_SYN: { id: 1007, reply: 'Synchronization' }, // a push
  LEVEL_INFO: { id: 1008, reply: 'LevelMain', query: true },
  LEVEL_INFO_GET: { id: 1009, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index in `reward` of LEVEL_INFO
  CUP_CHEST_GET: { id: 1014, request: 'CommonSend', reply: 'TrophyRewardResult' }, // id: the row of the table `trophy`
  TROPHY_RANK: { id: 1015, reply: 'TrophyRankMain', query: true },
  CROWN_RANK: { id: 1016, reply: 'CrownRankMain', query: true },
  COORDINATION_RANK: { id: 1017, reply: 'CoordinationRankMain', query: true },
  DICE_CHEST_OPEN_INFO: { id: 1018, reply: 'TreasureOpenInfo' }, // a push, whenever the player opens or wins a chest of dice
  WATCH_COOPTIMES_AD: { id: 1019, reply: 'LookAdvertisement' }, // an advert was watched for one more co-op battle
  RELINK_FIGHT_GAME: { id: 1020, reply: 'PlayerReconnection', query: true }, // asked after the last of `askedAtStart`
  OPEN_COOP_CHEST: { id: 1021, request: 'CommonSend', reply: 'OpenCoordinationCase' }, // id: how many
  BUY_COOP_TIMES: { id: 1022, reply: 'BuyCoordinationTime' }, // buys a new set of co-op battles
  ROLR_INFO: { id: 1025, reply: 'PlayerInfoMain', query: true },
  FIGHT_RECORD: { id: 1026, reply: 'FightRecord', query: true },
  REPORT_SEND: { id: 1028, request: 'ReportSend', reply: 'ReportMain' },
  UPDATE_USER_NAME: { id: 1029, request: 'CommonSend', reply: 'UpdateUsername' }, // str: the new name
  NEW_TIP: { id: 1030, reply: 'Pushred', query: true }, // a push; clients ask for all dots when the tutorial ends
  USER_SETTING_SOUND: { id: 1031, request: 'CommonSend', repeats: true }, // id: the account's `sound` from now on
  RECHARGE_PUSH: { id: 1032, reply: 'BuyStatus' }, // a push: a purchase with real money has been delivered
  // str: the latest step of each part of the tutorial, as "999,1004"
  TUTOR_UPDATE: { id: 1033, request: 'CommonSend', reply: 'NoviceGuidance' },
  CANCEL_ROOM: { id: 1034, watched: false, repeats: true }, // the player stops waiting in a friend's room; needs no answer
  ACTIVATION_CODE: { id: 1035, request: 'CommonSend', reply: 'ActivationCode' }, // str: the gift code
  CHENG_MI_ALERT: { id: 1040, reply: 'AddictionTime' }, // a push
  SYSTEM_NOTICE: { id: 1041, reply: 'CurrencyNotice' }, // a push
  SYSTEM_BROADCAST: { id: 1042, reply: 'SystemNotification' }, // a push
  CROWN_STATE_INFO: { id: 1043, reply: 'CrownStatusInfo' }, // a push, after the log-in and at each change
  MONTH_REWORD: { id: 1044, reply: 'MonthReward' }, // claims today's reward of the monthly card
  CROWN_TOKEN_INFO: { id: 1045, reply: 'CrownTokenMain', query: true },
  MONTH_INFO: { id: 1046, reply: 'MonthMain', query: true },
  REMOVE_REPORT_TIP: { id: 1047, request: 'CommonSend', reply: 'OtherRed', repeats: true }, // type: the `MenuPage` that the player has opened
  REPORT_STATICS: { id: 1048, request: 'CommonSend', repeats: true }, // for statistics; id: the row of `dicetabloid` that is read
  PHOTO_INFO: { id: 1049, reply: 'PhotoMain', query: true },
  BUY_PHOTO: { id: 1050, reply: 'BuyPhoto' }, // never sent
  USE_PHOTO: { id: 1051, request: 'CommonSend', reply: 'UsePhoto' }, // id: the avatar
  PUSH_NEW_PHOTO: { id: 1052, reply: 'PushNewPhotoInfo' },
  PAPER_REWARD: { id: 1053, reply: 'QuestionnaireInfo', watched: false }, // the player has answered the first questionnaire
  TROPHY_VIP_REWARD: { id: 1054, request: 'CommonSend', reply: 'TrophyVipReward' }, // id: the row of the table `trophy`
  AUTH_REWARDS_GET: { id: 1055, request: 'CommonSend', reply: 'RealReward' }, // id: the age that has been verified
  AUTH_REWARDS_INFO: { id: 1056, reply: 'RealRewardInfo', query: true },
  // id: what the advert was for, an `AdvertisementCollection` of `src/model/featureEnums.ts`
  WATCH_VIDEO_SUCCESS: { id: 1057, request: 'CommonSend', reply: 'LooadvTongji', repeats: true },
  USER_CHEST_LIST: { id: 1058, reply: 'BoxesList', query: true },
  USER_CHEST_START: { id: 1059, request: 'CommonSend', reply: 'StartBoxes' }, // id: the chest's place
  USER_CHEST_OPEN: { id: 1060, request: 'CommonSend', reply: 'OpenBoxes' }, // id: the chest's place; type: a `ChestOpening`
  USER_CHEST_QUEUE: { id: 1061, request: 'CommonSend', reply: 'Jumpboxes' }, // id: the chest's place
  SHOP_MONTH_GET_REWARD: { id: 1062, reply: 'MonthRewardbig' }, // claims today's reward of the big monthly card
  MONTH_BIG_INFO: { id: 1063, reply: 'MonthbigMain', query: true },
  USER_RANK_GROW_REWARD: { id: 1064, reply: 'RankGrowthMain', query: true },
  USER_RANK_GROW_REWARD_GET: { id: 1065, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the `RankRewardlist`
  BIN_DING_INFO: { id: 1066, reply: 'CommonArticleList', query: true }, // the reward for binding a phone; oldid: 1 once bound
  CLICK_UI: { id: 1068, reply: 'Switchui' }, // never sent
  SWITCH_UI_INFO: { id: 1069, reply: 'SwitchuiRewardMain', query: true },
  SWITCH_UI_REWARD: { id: 1070, reply: 'CommonArticleList' }, // never sent
  QIE_UI: { id: 1071, reply: 'CommonArticleList' }, // never sent
  // for statistics; id: a `DotEnum`, of `src/common/platform/funnel.ts`
  USER_DOT: { id: 1072, request: 'CommonSend', repeats: true },
  CANCEL_MATCH: { id: 1073, request: 'CommonSend', repeats: true }, // for statistics: the player stops the search; id: 1
  SUGGEST_SEND: { id: 1074, request: 'CommonSend' }, // str: the player's feedback
  FUNCTION_STATICS: { id: 1075, request: 'CommonSend', repeats: true }, // for statistics: the player reads about a boss; id: 1
  PAPER_NEW_REWARD: { id: 1076, reply: 'CommonArticleList' }, // the player has answered the second questionnaire
  FORMAT_REWARD_INFO: { id: 1077, reply: 'RankReward', query: true }, // what each league gets when the season ends
  FORMAT_SETTLEMENT_INFO: { id: 1078, reply: 'RankReward', query: true }, // what the places of TROPHY_RANK get then
  SEASON_RANK_POSTER_CAHGNE: { id: 1079, request: 'CommonSend', reply: 'RankPoster' }, // type: 1 to hide the poster from now on
  SEASON_RANK_POSTER_PUSH: { id: 1080, reply: 'PushRankPoster' },
  SCRIPT_CHECK: { id: 1081, request: 'FigreCord', reply: 'PromptMessage' }, // the answer changes nothing, whatever its `status`
  SHOP_WEEK_INFO: { id: 1082, reply: 'WeekcardMain', query: true },
  SHOP_WEEK_GET_REWARD: { id: 1083, reply: 'CommonArticleList' }, // claims today's reward of the weekly card
  BUBBLE_LIST: { id: 1084, reply: 'BubbleMain' }, // a push
  // the player has tapped a bubble; all disappear, whatever the answer
  BUBBLE_REMOVE: { id: 1085, reply: 'BubbleRemove', repeats: true },
  TUTOR_REWARD_GET: { id: 1086 }, // the tutorial's first battle is over, and its rewards are due
  ONEGIFT_INFO: { id: 1087, reply: 'OneGiftMain', query: true },
  LOGINGIFT_INFO: { id: 1088, reply: 'LoginGiftMain', query: true },
  LOGINGIFT_GET_REWARDS: { id: 1089, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the day
  MESSAGE_PUSH: { id: 1100, reply: 'PromptMessage' },
  HEART_BEAT: { id: 1200, watched: false, repeats: true }, // every 30 seconds; needs no answer
  RECHARGE_STATIS: { id: 1300, reply: 'PushFirstDay' }, // a push
  // In a battle all commands without a request are pushes, except LOADING, START, both GIVE_UP and REORT_PLAYER.
  CROSS_PVP_ENTER: { id: 2001, request: 'CrossEnter', reply: 'Crossmain', socket: 'battle', watched: false },
  // sent when the client has loaded; answered when all clients have, at the latest 27 seconds after the entry
  CROSS_PVP_LOADING: { id: 2002, reply: 'CrossLoading', socket: 'battle', watched: false },
  CROSS_PVP_START: { id: 2003, reply: 'CrossStart', socket: 'battle', watched: false },
  CROSS_PVP_SYN_DICE: { id: 2004, request: 'Synfightdicesend', reply: 'Synfightdicereceive', socket: 'battle' },
  CROSS_PVP_SYN_SCIENCE: { id: 2005, request: 'Sytechnologysend', reply: 'Sytechnologyreceive', socket: 'battle' },
  CROSS_PVP_SYN_FIGHT: { id: 2006, reply: 'Symonster', socket: 'battle', quiet: true },
  CROSS_PVP_BOSS_OUT: { id: 2007, reply: 'Appearmonster', socket: 'battle' },
  CROSS_PVP_RESULT: { id: 2008, reply: 'Gameover', socket: 'battle' },
  CROSS_PVP_GIVE_UP: { id: 2009, socket: 'battle', watched: false }, // the result follows
  CROSS_PVP_DICE_CHANGE: { id: 2010, reply: 'Syfightdice', socket: 'battle' },
  CROSS_PVE_RESULT: { id: 2011, reply: 'Gameovercooperation', socket: 'battle' },
  CROSS_PVP_SP_ADD: { id: 2012, reply: 'Commondicebuffaddsp', socket: 'battle' },
  CROSS_PVP_DICE_SKILL: { id: 2013, reply: 'Dicecommonbuff', socket: 'battle' },
  // id: the emote or phrase; the answer goes to the other player
  CROSS_PVP_CHAT: { id: 2014, request: 'CommonSend', reply: 'Sychat', socket: 'battle' },
  CROSS_PVP_GROUND_TRAP: { id: 2015, reply: 'SyGroundBuff', socket: 'battle', quiet: true },
  CROSS_PERSON_RESULT: { id: 2016, reply: 'Gameoverfuben', socket: 'battle' },
  CROSS_DICE_SKILL: { id: 2017, reply: 'Sydicefightskill', socket: 'battle' },
  CROSS_MUTIPLY_RESULT: { id: 2019, reply: 'SyManypeoplegameover', socket: 'battle' },
  CROSS_MUTIPLY_CHECK_PLAYER: { id: 2020, request: 'CommonSend', reply: 'Syonepeople', socket: 'battle' }, // lid: the player
  CROSS_PLAYER_OBTAIN: { id: 2021, reply: 'Sydeath', socket: 'battle' },
  CROSS_SYN_SCIENCE_STATE: { id: 2022, reply: 'Sydicegrowthnum', socket: 'battle' },
  CROSS_SYN_DICE: { id: 2023, reply: 'Sydicetoall', socket: 'battle' },
  CROSS_SYN_BOSS: { id: 2024, reply: 'Monsterchange', socket: 'battle' },
  CROSS_MONSTER_EXPLOSION: { id: 2025, reply: 'SyPumpkindice', socket: 'battle' },
  CROSS_WORLD_BOSS_RESULT: { id: 2026, reply: 'Gameoverworldboss', socket: 'battle' },
  CROSS_REORT_PLAYER: { id: 2027, reply: 'Fightunreported', socket: 'battle' },
  CROSS_SYN_GROUND_BUFF: { id: 2028, reply: 'Symonsterbuff', socket: 'battle', quiet: true },
  // after the answer, the spectator gets all that one of the two players gets, starting with CROSS_PVP_ENTER
  CROSS_WATCH_FIGHT_ENTER: { id: 2030, request: 'WatchthewarEnter', reply: 'Watchthewarmain', socket: 'battle' },
  CROSS_PERSON_GIVE_UP: { id: 2031, socket: 'battle' }, // the result follows
  CROSS_PVE_CHAT_SEND: { id: 2032, request: 'CommonSend', reply: 'SyChatsend', socket: 'battle' }, // str: the line
  CROSS_PVE_CHAT_PUSH: { id: 2033, reply: 'SyChatpush', socket: 'battle' }, // a push to both players
  CROSS_PVE_CHAT_SHIELD: { id: 2034, socket: 'battle' }, // unused
  // asked for again after each of the next two, and when a stage is over
  CROSS_BAN_FIGHT_INFO: { id: 2100, request: 'CrossEnter', reply: 'Crosscheckdicemain', socket: 'battle' },
  CROSS_BAN_DICE: { id: 2101, request: 'CommonSend', reply: 'Crosscheckdeldiceid', socket: 'battle' }, // id: the die
  CROSS_BAN_SELECT_GROUP: { id: 2102, request: 'ReplacesSend', reply: 'Crosscheckdiceid', socket: 'battle' },
  DAILY_LIST: { id: 3001, reply: 'TaskMain', query: true },
  ACHIEVE_LIST: { id: 3002, reply: 'DailyTaskMain', query: true },
  DAILY_GET: { id: 3003, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  DALIY_BOX: { id: 3004, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index in `taskgifts`
  ACHIEVE_GET: { id: 3005, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the `type` of the achievement
  TASK_WECHAT: { id: 3006, request: 'CommonSend', reply: 'TaskByWechat' }, // a sharing task is done; id: its `num`
  TASK_BOX_REWARD: { id: 3007, request: 'CommonSend', reply: 'TaskBoxReward' }, // id: the `taskboxid`
  TASK_BOX_REWARD_LIST: { id: 3008, reply: 'TaskBoxRewardList', query: true },
  HONOR_LIST: { id: 3009, reply: 'HonorMain', query: true },
  HONOR_GET: { id: 3010, request: 'CommonSend', reply: 'HonorReward' }, // id: the badge
  HALLFAME_INFO: { id: 3017, reply: 'HalloffameMain', query: true },
  HALLFAME_PREVIOUS_INFO: { id: 3018, request: 'CommonSend', reply: 'HalloffamePrevious', query: true }, // type: a `FameTitle`
  HALLFAME_WARSHIP: { id: 3019, request: 'CommonSend', reply: 'HalloffameWorship' }, // type: a `FameTitle`; id: the `num`
  HALLFAME_GETREWARD: { id: 3020, request: 'CommonSend', reply: 'HalloffameReward' }, // never sent
  WEEKEND_TASK_INFO: { id: 3021, reply: 'WeekendTaskMain', query: true },
  WEEKEND_TASK_GET: { id: 3022, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  WEEKEND_TASK_PRO_GET: { id: 3023, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the `TaskProgress`
  BIND_AOUNT_REWARD: { id: 3024, reply: 'CommonArticleList' }, // the phone has bound the account; push DAILY_LIST with it
  MAIL_HOME: { id: 4001, reply: 'MailMain', query: true },
  MESSAGE_READ: { id: 4002, request: 'CommonSend', reply: 'MailRead', query: true }, // lid: the mail
  // lid: the mail; intlist: what the player picks from a choice chest in the mail, as positions in the `ids` of that article
  EMAIL_AWARD: { id: 4003, request: 'CommonSend', reply: 'MailReward' },
  MAIL_EMPTY: { id: 4004, reply: 'MailClearRead' }, // deletes all mails that hold nothing to claim
  DELETE_SINGLE_MESSAGE: { id: 4005, request: 'CommonSend', reply: 'MailDel' }, // lid: the mail
  DICE_LEVEL_UP: { id: 5002, request: 'CommonSend', reply: 'DiceUpgrade' }, // id: the die; type: 1 to raise it as far as possible
  DICE_GROUP_CHANGE: { id: 5004, request: 'ReplacesSend', reply: 'DiceReplace' },
  DICE_GROUP_NAME_CHANGE: { id: 5005, request: 'DiceNameSend', reply: 'DiceName' },
  DICE_LIST: { id: 5007, reply: 'LineupList', query: true },
  DICE_CHANGE: { id: 5008, reply: 'PushNewDiceInfo' },
  DICE_NEW_CHANGE: { id: 5009, request: 'CommonSend', reply: 'DiceNew' }, // id: the new die that the player has viewed
  USER_INDIVIDUATION: { id: 5010, reply: 'Individualization', query: true },
  USER_BUY_SKIN: { id: 5011, request: 'CommonSend', reply: 'BuySkin' }, // id: the skin
  USER_USE_SKIN: { id: 5012, request: 'CommonSend', reply: 'UseSkin' }, // id: the skin
  USER_USE_FACE: { id: 5013, request: 'CommonSend', reply: 'UseExpression' }, // intlist: as `useexpression`
  USER_SKIN_NEW: { id: 5014, request: 'CommonSend', reply: 'RemoveSkinNew' }, // id: the new skin that the player has viewed
  USER_BUY_FACE: { id: 5015, request: 'CommonSend', reply: 'BuyExpression' }, // id: the emote
  REMOVE_FACE_NEW: { id: 5016, request: 'CommonSend', reply: 'RemoveNew' }, // id: the new emote that the player has viewed
  LIKE_RECOMMEND: { id: 5017, request: 'CommonSend', reply: 'LineupPraise' }, // id: the line-up; type: 1 to take the like back
  LIKE_DICE: { id: 5018, request: 'CommonSend', reply: 'ComposePraise' }, // id: the die
  LIKE_DICE_INFO: { id: 5019, request: 'CommonSend', reply: 'ComposePraiseMain', query: true }, // id: the die
  LIKE_RECOMMEND_INFO: { id: 5020, reply: 'LineupPraiseMain', query: true },
  LIKE_DICE_OPEN: { id: 5021, repeats: true }, // for statistics: the player has opened the guide of a die
  COMBO_SKILL_INFO: { id: 5022, reply: 'Combosmain', query: true },
  COMBO_SKILL_LEVEL_UP: { id: 5023, request: 'CommonSend', reply: 'CombosmainUpgrade' }, // id: the `type` of the skill
  DICE_GROUP_OPEN: { id: 5024, reply: 'UnlockDiceline' }, // buys the next line-up
  DICE_GROUP_ITEM_CHANGE: { id: 5025, reply: 'PushDiceUnlocknum' },
  DICE_AWAKE: { id: 5026, request: 'CommonSend', reply: 'AwakenUpGrade' }, // id: the die; type: 0
  DICE_AWAKE_METERIAL_LIST: { id: 5027, reply: 'AwakenBackpack', query: true },
  DICE_AWAKE_METERIAL_UPDATE: { id: 5028, reply: 'PushAwakennum' },
  DICE_GROUP_GETREWARDS: { id: 5029, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the recommended line-up
  COMBO_SKILL_GET_REWARD: { id: 5030, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the combo
  COMMENT_MAIN_INFO: { id: 5031, request: 'CommonSend', reply: 'CommentMain', query: true }, // id: the die
  COMMENT_ADD: { id: 5032, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the die; str: up to 100 characters
  // id: the comment, whose author the server has to check; type: the die
  COMMENT_DEL: { id: 5033, request: 'CommonSend', reply: 'CommonArticleList' },
  COMMENT_ZAN: { id: 5034, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the comment to like; type: the die
  // id: the die; type: the last comment of the page before
  COMMENT_MORE: { id: 5035, request: 'CommonSend', reply: 'CommentMore', query: true },
  TREASUREBOOK_INFO: { id: 5036, reply: 'TreasureBookMain', query: true },
  TREASUREBOOK_GET_REWARDS: { id: 5037, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the entry
  // for statistics; type: the window that the player has opened, 1 for smelting
  OPEN_UI_STATISTICS: { id: 5038, request: 'CommonSend', repeats: true },
  SHOP_INFO: { id: 6001, reply: 'ShopMain', query: true },
  SHOP_BUY: { id: 6002, request: 'CommonSend', reply: 'ShopBuy' }, // type: a `GoodsType`; id: the offer; num: the keys to pay
  SHOP_REFRESH: { id: 6003, request: 'CommonSend', reply: 'RefreshShop' }, // the daily goods; type: a `RefreshPayment`
  FIRST_CHARGE_INFO: { id: 6004, reply: 'FirstChargeMain', query: true },
  RECHARGE_INFO: { id: 6005, reply: 'RechargeMain', query: true },
  FIRST_CHARGE_REWARD: { id: 6006, reply: 'FirstChargeReward' },
  RECHARGE_REWARD: { id: 6007, reply: 'ReChargeReward' },
  FREE_CHEST_OPEN: { id: 6008, request: 'CommonSend', reply: 'FreeTreasureLook' }, // id: the `treasureid` of an `instant` chest
  // id: the `treasureid` of a `collecting` chest; sent after each advert, and once more to open the chest
  FREE_CHEST_ADVERSE: { id: 6009, request: 'CommonSend', reply: 'FreeTreasureReward' },
  SHOP_LIMIT_BUY: { id: 6010, request: 'CommonSend', reply: 'LimitBuy' }, // id: the `id` of an entry of `limitlist`
  // the limited offers; type: a `RefreshPayment`
  SHOP_REFRESH_LIMIT: { id: 6011, request: 'CommonSend', reply: 'RefreshLimitShop' },
  SHOP_PUSH_UPGRADEPACK: { id: 6012, reply: 'PushUpgradePack' },
  ACTIVITY_SHOP_INFO: { id: 6013, reply: 'ActivityShopMain', query: true }, // never sent
  ACTIVITY_SHOP_EXCHANGE: { id: 6014, reply: 'ActivityShopExchange' }, // never sent
  SHOP_LEGEND_BUY: { id: 6015, request: 'CommonSend', reply: 'LegendShopBuy' }, // id: the index in `shopinfolist`
  SHOP_REFRESH_HIGT: { id: 6016, request: 'CommonSend', reply: 'RefreshHightShop' }, // the premium mall; type: a `RefreshPayment`
  // id: the offer of the exchange mall
  SHOP_LEGEND_GET_REWARD: { id: 6017, request: 'CommonSend', reply: 'CommonArticleList', repeats: true },
  SHOP_POINTS_GET_REWARD: { id: 6018, request: 'CommonSend', reply: 'CommonArticleList', repeats: true }, // id: the offer
  SHOP_POINTS_INFO: { id: 6019, reply: 'Mallpoints', query: true },
  GIFT_BAG_PUSH: { id: 6020, reply: 'GiftbagPush' },
  LIFT_TIME_RECHARGE: { id: 6021, reply: 'Lifetimerecharge', query: true },
  LIFT_TIME_RECHARGE_GET: { id: 6022, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the tier; type: 0
  AWAKENINGBOX_INFO: { id: 6023, reply: 'AwakeningBoxMain', query: true },
  AWAKENINGBOX_BACK: { id: 6024, request: 'AwakeningBoxDice', reply: 'CommonArticleList' }, // smelts dice into crystals
  EXCHANGE_MALL_INFO: { id: 6025, reply: 'HightexchangeShop', query: true },
  SHOP_PRIVILEGE_GETREWARD: { id: 6026, reply: 'CommonArticleList' },
  RECHARGE_TYPE: { id: 6030, reply: 'RechargeType', query: true },
  SHOP_PUSH_DICE_PACK: { id: 6031, reply: 'PushDicePack' },
  ADVERTISE_CHEST_LIST: { id: 6034, reply: 'AdvertisingBoxIssue', query: true },
  ADVERTISE_CHEST_LOTTERY: { id: 6035, reply: 'AdvertisingBoxLucky' }, // the player has watched an advert
  ADVERTISE_CHEST_NEW_REWARD: { id: 6036, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index in `issuetask`
  ADVERTISE_CHEST_GET: { id: 6037, reply: 'CommonArticleList' }, // the reward for all adverts of the day
  SPECIALGIFT_INFO: { id: 6038, reply: 'SpecialgiftMain', query: true },
  SPECIALGIFT_REWARDS: { id: 6039, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the day
  ACTIVE_INFO: { id: 7001, reply: 'Activitymain', query: true },
  ACTIVE_MIRROR: { id: 7002, reply: 'Activityimagemain', query: true },
  // type: 0 for the normal ticket, 1 for the elite one
  ACTIVE_MIRROR_BUY: { id: 7003, request: 'CommonSend', reply: 'Activityimagearenabuy' },
  ACTIVE_ARENA: { id: 7004, reply: 'Activityrandomarenamain', query: true },
  ACTIVE_ARENA_BUY: { id: 7005, reply: 'Activityrandomarenabuy' },
  ACTIVE_ARENA_DICE_SELECT_LIST: { id: 7006, reply: 'Activityrandomarenacheckmain', query: true },
  ACTIVE_ARENA_DICE_SELECT: { id: 7007, request: 'CommonSend', reply: 'Activityrandomarenacheck' }, // intlist: the five dice
  // type: `arenaGivenUp`, or 0 for a run that is over
  ACTIVE_ARENA_END: { id: 7008, request: 'CommonSend', reply: 'Activityrandomarenaover' },
  ACTIVE_ARENA_REWARD_GET: { id: 7009, request: 'CommonSend', reply: 'Activityrandomarenaaward' }, // id: the index of the reward
  ACTIVE_PERSON_INFO: { id: 7010, reply: 'PersonalMainInfo', query: true },
  ACTIVE_PERSON_GET: { id: 7011, request: 'CommonSend', reply: 'PersonalReward' }, // id: the index of the reward
  ACTIVE_PERSON_LOOK: { id: 7012, reply: 'PersonalLook' }, // an advert was watched for new tries
  ACTIVE_RESET: { id: 7013, reply: 'PersonalReset' }, // buys new tries for the solo challenge
  SIGN_INFO: { id: 7014, reply: 'SigninMain', query: true },
  SIGN_REWARD: { id: 7015, request: 'CommonSend', reply: 'SigninReward' }, // id: the index of the day; type: a `SignClaim`
  SIGN_EXTRA_REWARD: { id: 7016, request: 'CommonSend', reply: 'SigninExtraReward' },
  ROYALE_RANK_INFO: { id: 7017, reply: 'HungerRanking', query: true },
  LOOP_REWARD: { id: 7018, request: 'CommonSend', reply: 'Loopsecctionreward' }, // id: the index of the reward
  LOOP_VIP_REWARD: { id: 7019, request: 'CommonSend', reply: 'Loopsecctionvipreward' }, // id: the index of the reward
  LOOP_INFO: { id: 7020, reply: 'LoopsecctionMain', query: true },
  LOOP_RANK_INFO: { id: 7021, reply: 'LoopRankingList', query: true },
  BLOODY_RANK_INFO: { id: 7022, reply: 'BloodyRankingList', query: true },
  BLOODY_INFO: { id: 7023, reply: 'BloodyMainInfo', query: true },
  BLOODY_RESET: { id: 7024, reply: 'BloodyReset' }, // buys new tries
  BLOODY_REWARD: { id: 7025, request: 'CommonSend', reply: 'BloodyReward' }, // id: the index of the reward
  BLOODY_RANK_REWAED: { id: 7026, reply: 'BloodyRnakReward', query: true },
  BLOODY_RECORD_LIST: { id: 7027, reply: 'BloodyRecordInfo', query: true },
  BLOODY_ADVERTISEMENT: { id: 7028, reply: 'BloodyAdv' }, // an advert was watched for new tries
  ACTIVITY_MAIN: { id: 7029, reply: 'Activity2Main', query: true }, // also pushed when a day begins
  ACTIVITY_PUSH: { id: 7030, reply: 'Activity2Push', query: true }, // also pushed when a count has changed
  ACTIVITY_TIPS: { id: 7031, request: 'CommonSend', reply: 'ActivityTips' }, // id: the event; type: 1 to stop its banners
  LUCKY_BOX_CHOICE_INFO: { id: 7032, reply: 'LocklyBoxChoiceMain', query: true },
  LUCKY_BOX_CHOICE: { id: 7033, request: 'CommonSend', reply: 'LocklyBoxChoice' }, // id: the index of the die
  LOCKY_BOX_DRAW_INFO: { id: 7034, reply: 'LocklyboxDrawMain', query: true },
  LOCKY_LUCK_DRAW: { id: 7035, request: 'CommonSend', reply: 'LocklyboxDraw' }, // id: the index of the card
  LOCKY_BOX_DRAE_RESET: { id: 7036, reply: 'LocklyBoxDrawReset' },
  LUCKY_TASK_INFO: { id: 7037, reply: 'LocklyBoxTaskMain', query: true },
  LUCKY_GET_REWARD: { id: 7038, request: 'CommonSend', reply: 'LocklyBoxTaskReward' }, // id: the task
  NATIONAL_SIGN_INFO: { id: 7039, reply: 'NationalSignMain', query: true }, // never sent
  NATIONAL_SIGN_REWARD: { id: 7040, reply: 'NationalSignReward' }, // never sent
  MID_TURN_INFO: { id: 7041, reply: 'LuckyGuyMain', query: true },
  MID_TURN_START: { id: 7042, request: 'CommonSend', reply: 'LuckyGuyReward' }, // type: a `DrawKind`
  MID_TURN_SHOP_BUY: { id: 7043, request: 'CommonSend', reply: 'TurntableExchange', repeats: true }, // id: the offer; type: how many
  MID_TURN_SHOP_LIST: { id: 7044, reply: 'TurntableShopMain', query: true }, // no button asks for it: a push opens the shop
  LUCKY_BUY_RANKING_INFO: { id: 7045, reply: 'LuckyGuyRankingList', query: true },
  MID_ACTIVE_LIST: { id: 7046, reply: 'NationalDayactivity', query: true }, // never sent
  LUCKY_BUY_RANK_REWARD: { id: 7047, reply: 'LuckyGuyRankReward', query: true },
  VICTORY_INFO: { id: 7048, reply: 'VictoryMain', query: true },
  VICTORY_REWARD_GET: { id: 7049, request: 'CommonSend', reply: 'VictoryReward' }, // id: the index of the step
  VICTORY_RANK_INFO: { id: 7050, reply: 'VictoryRankList', query: true },
  VICTORY_RANK_REWARD: { id: 7051, reply: 'VictoryRankReward', query: true },
  CARISTMAS_TASK_INFO: { id: 7052, reply: 'SasRewardlist', query: true },
  CARISTMAS_GET_REWARD: { id: 7053, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the reward
  CARISTMAS_RECHARGE_INFO: { id: 7054, reply: 'HalloweenRechargeMain', query: true },
  // id: the index of the step; type: a `LadderTab`
  CARISTMAS_RECHARGE_GET: { id: 7055, request: 'CommonSend', reply: 'HalloweenRechargeReward' },
  CARISTMAS_BOSS_INFO: { id: 7056, reply: 'HalloweenBossMain', query: true },
  // id: the index of the step; type: a `BossLadder`
  CARISTMAS_BOSS_GET_REWARD: { id: 7057, request: 'CommonSend', reply: 'HalloweenBossReward' },
  CARISTMAS_BOSS_REWARD_INFO: { id: 7058, reply: 'HalloweenBossRankingList', query: true },
  HALLOWEEN_INFO: { id: 7059, reply: 'TotaLexpen', query: true },
  HALLOWEEN_REWARD_GET: { id: 7060, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the step; type: a `LadderTab`
  DOUBLE_ELEVEN_LIST: { id: 7061, reply: 'DoubleElevenactivity', query: true }, // never sent
  LUCKY_CHARM_INFO: { id: 7062, reply: 'Activitybuy', query: true },
  WEEKEND_SIGN_INFO: { id: 7063, reply: 'WeekendSignMain', query: true },
  WEEKEND_SING_GET_REWARD: { id: 7064, request: 'CommonSend', reply: 'WeekendSign' }, // id: the index of the day
  WEEKEND_SING_BOUND_GET_REWARD: { id: 7065, reply: 'WeekendSignBonus' },
  ACTIVITY_GROWUP: { id: 7066, reply: 'SevenDaysgMain', query: true },
  ACTIVITY_GROWUP_GET_TASK_REWARD: { id: 7067, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  ACTIVITY_GROWUP_GET_ACTIVE_REWARD: { id: 7068, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step
  ACTIVITY_GROWUP_GET_SIGN_REWARD: { id: 7069, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the day
  GOOD_INFO: { id: 7070, reply: 'CommonArticleList', query: true }, // a gift for spending real money; oldid: a `RewardState`
  GOOD_GET_REWARD: { id: 7071, reply: 'CommonArticleList' },
  WISH_POOL_INFO: { id: 7100, reply: 'WishpoolMain', query: true },
  WISH_POOL_REWARD: { id: 7101, request: 'CommonSend', reply: 'WishpoolReward' }, // type: a `DrawKind`
  WISH_POOL_CHOICE_REWARD: { id: 7102, request: 'CommonSend', reply: 'WishpoolChoiceReward' }, // intlist: the ids of six items
  WISH_POOL_LUCKLY_REWARD: { id: 7103, reply: 'WishpoolLucklyReward' },
  WISH_POOL_SHOP_INFO: { id: 7104, reply: 'WishpoolShopMain', query: true },
  // id: the offer; type: how many
  WISH_POOL_SHOP_EXCHANGE: { id: 7105, request: 'CommonSend', reply: 'WishpoolShopExchange', repeats: true },
  WISH_POOL_RANKING_INFO: { id: 7106, reply: 'WishpoolRankingList', query: true },
  RI_CHONG_INFO: { id: 7107, reply: 'Daytop', query: true },
  RI_CHONG_GET: { id: 7108, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step; type: 0
  LEI_CHONG_INFO: { id: 7109, reply: 'CumulativetotalMain', query: true },
  LEI_CHONG_GET: { id: 7110, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step; type: 0
  RI_XIAO_INFO: { id: 7111, reply: 'DailyconsumptionMain', query: true },
  RI_XIAO_GET: { id: 7112, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step; type: 0
  LEI_XIAO_INFO: { id: 7113, reply: 'TotalconsumptionMain', query: true },
  LEI_XIAO_GET: { id: 7114, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step; type: 0
  NEW_LUCKY_CHARM_INFO: { id: 7115, reply: 'Brocadecarp', query: true },
  UNDERGROUND_SELECT_INFO: { id: 7116, reply: 'UndergroundChoiceMain', query: true },
  UNDERGROUND_SELECT_DICE: { id: 7117, request: 'CommonSend', reply: 'UndergroundChoice' }, // id: the index of the chest
  UNDERGROUND_DRAW_INFO: { id: 7118, reply: 'UndergroundMain', query: true },
  UNDERGROUND_DRAW_GRID: { id: 7119, request: 'CommonSend', reply: 'Undergroundluckdraw' }, // id: the index of the card
  NEW_LUCKY_CHARM_REWARD_INFO: { id: 7120, reply: 'BrocadecarpRanking', query: true },
  // id: the index of the day
  NEW_WHITE_LUCKY_CHARM_INFO: { id: 7121, request: 'CommonSend', reply: 'BrocadecarpWhite', query: true },
  ACTIVITY_BANFIGHT_CHIOCEDICE: { id: 7122, request: 'CommonSend', reply: 'ChoiceDice' }, // intlist: the fifteen dice
  ACTIVITY_BANFIGHT_BUYTICKET: { id: 7123, request: 'CommonSend', reply: 'BuyTicket' },
  ACTIVITY_BANFIGHT_INFO: { id: 7124, reply: 'BanfigthMian', query: true },
  WISHING_TREE_INFO: { id: 7125, reply: 'ChristmasTree', query: true },
  WISHING_TREE_GET: { id: 7126, reply: 'CommonArticleList' },
  WISHING_TREE_BARRAGE: { id: 7127, reply: 'TreerBarrage', query: true },
  WISHING_TREE_BARRAGE_LIST: { id: 7128, reply: 'TreerBarrageList', query: true },
  WISHING_TREE_REWARD_INFO: { id: 7129, reply: 'ChristmasTreeReward', query: true },
  WISHING_TREE_REWARD_LIST: { id: 7130, reply: 'TreeRewardRanking', query: true },
  DUEL_INFO: { id: 7131, reply: 'VictoryMain', query: true },
  DUEL_GET_REWARD: { id: 7132, request: 'CommonSend', reply: 'VictoryReward' }, // id: the index of the step
  DUEL_RANKING_INFO: { id: 7133, reply: 'VictoryRankList', query: true },
  FORTUNECAT_INFO: { id: 7134, reply: 'FortuneCatMain', query: true },
  FORTUNECAT_REWARD: { id: 7135, request: 'CommonSend', reply: 'FortuneCatReward' },
  NEW_MID_SIGN_INFO: { id: 7136, reply: 'NationalSignMain', query: true },
  NEW_MID_SIGN_REWARD: { id: 7137, request: 'CommonSend', reply: 'NationalSignReward' }, // id: the index of the day
  LUCKSIGN_INFO: { id: 7138, reply: 'LuckySign', query: true },
  LUCKSIGN_SIGN: { id: 7139, request: 'CommonSend', reply: 'LuckySignThatcard' },
  LUCKSIGN_GIFT_REWARD: { id: 7140, request: 'CommonSend', reply: 'CommonArticleList' }, // type: a `StickGift`
  LUCKSIGN_AD: { id: 7141, request: 'CommonSend' }, // pays for another stick; id: 1; type: a `StickPayment`
  KING_BOX_INFO: { id: 7142, reply: 'KingboxMain', query: true },
  KING_BOX_GET_REWARD: { id: 7143, request: 'CommonSend', reply: 'KingboxReward' }, // id: the index of the step
  JIG_SA_INFO: { id: 7144, reply: 'JigsawMain', query: true },
  JIG_SA_TASK_GET_REWARD: { id: 7145, reply: 'JigsawTaskReward' }, // never sent
  JIG_SA_BAR_GET_REWARD: { id: 7146, request: 'CommonSend', reply: 'JigsawReward' }, // id: the index of the step
  LUCKSIGN_SHOP_CANSETIP: { id: 7147 }, // never sent
  LUCKY_DICE_INFO: { id: 7148, reply: 'LuckyDice', query: true },
  LUCKY_DICE_TASK_INFO: { id: 7149, reply: 'LuckyDiceTask', query: true },
  LUCKY_DICE_TASK_GET: { id: 7150, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  LUCKY_DICE_SELECT_DICE: { id: 7151, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the die
  UNDERGROUND_REWARD_INFO: { id: 7152, reply: 'UndergroundReward', query: true },
  ACTIVE_ARENA_RESET_DICE: { id: 7153 },
  TODAY_DIAMOND_INFO: { id: 7154, reply: 'TodayDiamondMain', query: true }, // never sent
  TODAY_DIAMOND_GET: { id: 7155, reply: 'CommonArticleList' }, // never sent
  TOTAL_DIAMOND_INFO: { id: 7156, reply: 'TotalDiamondMain', query: true }, // never sent
  TOTAL_DIAMOND_GET: { id: 7157, reply: 'CommonArticleList' }, // never sent
  RECHARGE_DIAMOND_INFO: { id: 7158, reply: 'RechargeDiamondMain', query: true }, // never sent
  RECHARGE_DIAMOND_ONE_GET: { id: 7159, reply: 'CommonArticleList' }, // never sent
  RECHARGE_DIAMOND_TWO_GET: { id: 7159, reply: 'CommonArticleList' }, // never sent
  ACTIVITY_GROWUP_GET_FREE_REWARD: { id: 7161, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the day
  UP_SHOP_DRAW: { id: 7164, request: 'CommonSend', reply: 'UpShopDraw' }, // type: a `DrawKind`
  COLLECT_WORDS_INFO: { id: 7165, reply: 'CollectWord', query: true },
  COLLECT_WORDS_EXCHAGNE: { id: 7166, request: 'CommonSend', reply: 'CommonArticleList', repeats: true }, // id: the `boxid`
  // switches a `WordReminder`; id: the `boxid`
  COLLECT_WORDS_EXCHAGNE_HINT: { id: 7167, request: 'CommonSend', reply: 'CommonArticleList', repeats: true },
  PLAYER_LETTER_INFO: { id: 7168, reply: 'ThePlayerLetter', query: true },
  PLAYER_LETTER_GET: { id: 7169, reply: 'CommonArticleList' },
  THE_PLAYER_LETTER_INFO: { id: 7170, reply: 'ThePlayerLetter', query: true },
  THE_PLAYER_LETTER_GET: { id: 7171, reply: 'CommonArticleList' },
  OPEN_LETTER: { id: 7172, reply: 'CommonArticleList' },
  THE_OPEN_LETTER: { id: 7173, reply: 'CommonArticleList' },
  STAYINGUP_INFO: { id: 7174, reply: 'StayUpearMain', query: true },
  STAYINGUP_GETREWARD: { id: 7175, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the hour
  BLIND_BOX_INFO: { id: 7176, reply: 'BlindBoxMain', query: true },
  // type: a `DrawKind`; id: the index of the box, or -1 for all
  BLIND_BOX_GET: { id: 7177, request: 'CommonSend', reply: 'BlindBoxOpen' },
  // type: a `BoxPayment`, and id: 1 for diamonds; empty when it is free
  BLIND_BOX_RESET: { id: 7178, request: 'CommonSend', reply: 'BlindBoxReset' },
  CONTINUOUS_RECHARGE_INFO: { id: 7179, reply: 'ContinuousTop', query: true },
  // id: the `day` of the step; type: a `StreakTier`
  CONTINUOUS_RECHARGE_GETREWARD: { id: 7180, request: 'CommonSend', reply: 'CommonArticleList' },
  LANTERNRIDDLE_INFO: { id: 7181, reply: 'LanternriddleMain', query: true },
  RIDDLEANSWER_INFO: { id: 7182, reply: 'RiddleanswerMain', query: true },
  // id: the `num` of the question; type: the index of the answer
  RIDDLEANSWER_ANSWER: { id: 7183, request: 'CommonSend', reply: 'RiddleanswerAnswer' },
  RIDDLEANSWER_RIDDLE_STATUS: { id: 7184, request: 'CommonSend', reply: 'RiddleStatus' }, // type: a `QuizRequest`
  RIDDLEANSWER_GET_REWARDS: { id: 7185, request: 'CommonSend', reply: 'RiddleReward' }, // id: the index of the step
  OUTING_SIGN_INFO: { id: 7186, reply: 'OutingSignMain', query: true },
  // id: the index of the day, or the index after the last day for the bonus; type: an `OutingClaim`
  OUTING_SIGN_GET: { id: 7187, request: 'CommonSend', reply: 'OutingSignReward' },
  LUCKY_DISCOUNT_INFO: { id: 7188, reply: 'LuckyDiscountMain', query: true },
  LUCKY_DISCOUNT_EXTRACT: { id: 7189, request: 'CommonSend', reply: 'LuckyDiscountExtractnum' }, // type: a `DiscountPayment`
  NEW_FORTUNECAT_INFO: { id: 7190, reply: 'FortuneCatMain', query: true },
  NEW_FORTUNECAT_REWARD: { id: 7191, request: 'CommonSend', reply: 'FortuneCatReward' },
  NEW_CONTINUOUS_RECHARGE_INFO: { id: 7192, reply: 'NoviceContinuousTop', query: true },
  // id: the index of the step; type: a `StreakRung`
  NEW_CONTINUOUS_RECHARGE_GET: { id: 7193, request: 'CommonSend', reply: 'CommonArticleList' },
  NEW_OPENCHEST_INFO: { id: 7194, reply: 'NovicecaseintegerMain', query: true },
  NEW_OPENCHEST_GETREWARD: { id: 7195, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step
  NEW_CONTINUOUS_RECHARGE_LOADING: { id: 7196, reply: 'CommonArticleList' }, // claims today's gift
  NEW_BOX_TIPS: { id: 7198, reply: 'CommonArticleList' }, // the player has seen the cheaper chests
  NEW_DISCOUNT_TIPS: { id: 7199, reply: 'CommonArticleList' }, // the player has seen the doubled diamonds
  NEW_ACTIVITY_CLICK: { id: 7200, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the event that the player opens
  CHEST_GIFT_INFO: { id: 7201, reply: 'NovicecaseintegerMain', query: true },
  CHEST_GIFT_GETREWARD: { id: 7202, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step
  LEGEND_DICE_INFO: { id: 7203, reply: 'LegendDiceMain', query: true },
  LEGEND_DICE_GET: { id: 7204, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step
  SEEKING_TREASURES_INFO: { id: 7205, reply: 'SecretTreasureMain', query: true },
  SEEKING_TREASURES_LOTTERY: { id: 7206, request: 'CommonSend', reply: 'CommonArticleList' }, // type: a `DrawKind`
  // id: the index of the stage
  SEEKING_TREASURES_PROGRESS_REWARDS_LIST: { id: 7207, request: 'CommonSend', reply: 'SecreTexploreRewards', query: true },
  // id: the index of the stage
  SEEKING_TREASURES_PROGRESS_REWARDS_GET: { id: 7208, request: 'CommonSend', reply: 'ExploreResults' },
  SEEKING_TREASURES_REWARDS_LIST: { id: 7209, reply: 'CommonArticleList', query: true }, // all that a draw may bring
  SEEKING_TREASURES_SHOP: { id: 7210, reply: 'SecretTreasureShop', query: true },
  SEEKING_TREASURES_RANK: { id: 7211, reply: 'SecretplacerankList', query: true },
  SEEKING_TREASURES_RANK_REWARDS: { id: 7212, reply: 'TreasureRankinRewards', query: true },
  BLIND_BOX_RANK_INFO: { id: 7213, reply: 'BlindboxrankList', query: true },
  BLIND_BOX_RANK_REWARD_INFO: { id: 7214, reply: 'BlindboxRankrewards', query: true },
  BLIND_BOX_TASK_INFO: { id: 7215, reply: 'BlindboxRewardlist', query: true },
  BLIND_BOX_TASK_GET: { id: 7216, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the reward
  NOVICE_COMBINATION_INFO: { id: 7217, reply: 'RecommendedMain', query: true },
  NOVICE_COMBINATION_GET: { id: 7218, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step
  SEEKING_COUNTREWATDS_INFO: { id: 7219, reply: 'Secretpersonal', query: true },
  SEEKING_COUNTREWATDS_GET: { id: 7220, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the reward
  LEGEND_SUMMON_CLICK: { id: 7221, reply: 'CommonArticleList' }, // the player has opened `Activity_Legend`
  REGRESSION_INFO: { id: 7222, reply: 'Regression', query: true },
  // id: the index of the day, or `giftForAllDays`
  REGRESSION_GET: { id: 7223, request: 'CommonSend', reply: 'CommonArticleList' },
  AWAKENING_INFO: { id: 7224, reply: 'AwakenMain', query: true },
  AWAKENING_TASK_GET: { id: 7225, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  AWAKENING_ACTIVITY_GET: { id: 7226, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step
  NEW_AWAKENING_INFO: { id: 7227, reply: 'AwakenMain', query: true },
  NEW_AWAKENING_TASK_GET: { id: 7228, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  NEW_AWAKENING_ACTIVITY_GET: { id: 7229, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the step
  ACTIVE_FULLFIRE_INFO: { id: 7230, reply: 'OpenFireMain', query: true },
  ACTIVE_FULLFIRE_DICELIST: { id: 7231, reply: 'BuildSquad', query: true },
  ACTIVE_FULLFIRE_CHOICEDICE: { id: 7232, request: 'CommonSend', reply: 'CommonArticleList' }, // intlist: the five dice
  // lid: the player whose line-ups are shown
  ACTIVE_FULLFIRE_DICEGROUP: { id: 7233, request: 'CommonSend', reply: 'FullfireLineupMain', query: true },
  ACTIVE_FULLFIRE_RANK: { id: 7234, reply: 'FullfireRankingList', query: true },
  // id: the number of wins that the reward takes, minus 1
  ACTIVE_FULLFIRE_REWARDS: { id: 7235, request: 'CommonSend', reply: 'CommonArticleList' },
  ACTIVE_FULLFIRE_RESET: { id: 7236, reply: 'CommonArticleList' }, // removes the losses
  // id: the activity whose bubble the player has followed into a ranked battle
  ACTIVE_BUBBLES: { id: 7237, request: 'CommonSend', reply: 'CommonArticleList' },
  YEAR_TURNT_INFO: { id: 7238, reply: 'AnniversaryMain', query: true },
  YEAR_TURNT_EXTRACT: { id: 7239, reply: 'CommonArticleList' }, // oldid: the index of the prize
  YEAR_TURNT_TASKLIST: { id: 7240, reply: 'WeekendTaskMain', query: true },
  YEAR_TURNT_TASK_GET: { id: 7241, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  CRITICAL_STRIKE_RANK_INFO: { id: 7242, reply: 'CriticalstrikeRankList', query: true },
  CRITICAL_STRIKE_RANK_REWARDSLIST: { id: 7243, reply: 'CriticalstrikeRankinRewards', query: true },
  ADMITTANCE_INFO: { id: 7244, reply: 'AnniversaryPassMain', query: true },
  // id: the `level`, minus 1; type: a `PassLadder`
  ADMITTANCE_GET_REWARDS: { id: 7245, request: 'CommonSend', reply: 'CommonArticleList' },
  ADMITTANCE_SKIP: { id: 7246, reply: 'CommonArticleList' },
  GROWUP_INFO: { id: 7247, reply: 'GrowthProcessMain', query: true },
  NOVICELOGIN_INFO: { id: 7248, reply: 'NoviceLoginMain', query: true },
  NOVICELOGIN_GET_REWARDS: { id: 7249, request: 'CommonSend', reply: 'NoviceLoginRward' }, // id: the index of the day
  UNION_INFO: { id: 8001, reply: 'UnionMain', query: true },
  CREATE_LEGION_INFO: { id: 8002, request: 'CreateUnionSend', reply: 'CreateUnion' },
  UNION_DETAILS: { id: 8003, request: 'CommonSend', reply: 'UnionDetails', query: true }, // lid: the union
  SEARCH_UNION: { id: 8004, request: 'SearchUnionSend', reply: 'SearchUnion', query: true },
  UNION_APPLY: { id: 8005, request: 'CommonSend', reply: 'ApplyJoinUnion' }, // lid: the union
  AGREE_JOIN: { id: 8006, request: 'CommonSend', reply: 'AgreeJoinUnion' }, // type: a `Decision`; lid: the applicant
  TOTEMS_INFO: { id: 8007, reply: 'TotemsMain', query: true },
  USE_TOTEMS: { id: 8008, reply: 'UseTotems' }, // never sent
  APPLY_JOIN_INFO: { id: 8009, reply: 'ApplyJoinMain', query: true },
  UNION_TASK_INFO: { id: 8010, reply: 'UnionTaskMain', query: true },
  UNION_TASK_REWARD: { id: 8011, request: 'CommonSend', reply: 'UnionTaskReward' }, // id: the task
  UNION_CHANGE_ANNOUNCE: { id: 8012, request: 'CommonSend', reply: 'UpdateDesc' }, // str: the new announcement
  UPDATE_UNION_APPLY: { id: 8013, request: 'CreateUnionSend', reply: 'UpdateDesc' },
  UPDATE_UNION_POSITION: { id: 8014, request: 'CommonSend', reply: 'UpdateDesc' }, // type: an `OfficeChange`; lid: the member
  UNION_PLAYER_INFO: { id: 8015, request: 'CommonSend', reply: 'UnionPlayerInfoMain', query: true }, // lid: the player
  UNION_RANK_INFO: { id: 8016, reply: 'UnionRankingList', query: true },
  UNION_QUIT: { id: 8017, request: 'CommonSend', reply: 'RetreatUnion' }, // type: a `UnionExit`; lid: the member to expel
  UNION_CHAT_LIST: { id: 8018, reply: 'ChatList', query: true },
  UNION_CHAT_PUSH: { id: 8019, reply: 'Chatpush' },
  UNION_CHAT_SEND: { id: 8020, request: 'Sendchat', reply: 'Sendchatreceive', watched: false, repeats: true },
  // lid: an invitation that is no longer open, sent by the client that finds out; type: its `UnionChatType`
  UNION_CHAT_DELETE: { id: 8021, request: 'CommonSend', reply: 'Delchatmessage' },
  UNION_CHAT_DELETE_PUSH: { id: 8022, reply: 'Delchatpushmessage' },
  UNION_CHAT_DELETE_ROOM: { id: 8023, request: 'CommonSend', reply: 'Delchatroom', watched: false }, // lid: the invitation
  UNION_HELP_LIST: { id: 8024, reply: 'Exchangedicelist', query: true },
  UNION_HELP_INFO: { id: 8025, reply: 'Helpinfo', query: true },
  UNION_HELP_REQUEST: { id: 8026, request: 'CommonSend', reply: 'Helpchoosedice' }, // id: the die
  // gives one copy of the die; lid: the request
  UNION_HELP_OTHER: { id: 8027, request: 'CommonSend', reply: 'Helpto', repeats: true },
  UNION_HELP_DELETE: { id: 8028, reply: 'Helptodelpush' }, // a push
  UNION_HELP_RESET: { id: 8029, reply: 'Helpreset' },
  UNION_CHANGE_INFO: { id: 8030, reply: 'Exchangedicemain', query: true },
  UNION_CHANGE_COIN_BUY: { id: 8031, request: 'CommonSend', reply: 'Exchangebuyarticle' }, // never sent
  // id: the die that is wanted; str: one to three that are offered, as "12,7"
  UNION_CHANGE_SEND: { id: 8032, request: 'CommonSend', reply: 'Exchangechoosedice' },
  UNION_CHANGE_DICE: { id: 8033, request: 'CommonSend', reply: 'Exchangetodice' }, // lid: the offer; id: the die that is taken
  UNION_ACTIVE_REWARD: { id: 8034, request: 'CommonSend', reply: 'ActiveReward' }, // id: the row of `legionpersonal`
  UNION_CHANGE_CANCEL: { id: 8035, request: 'CommonSend', reply: 'Exchangereset' }, // lid: the offer
  UNION_HELP_RECORD: { id: 8036, reply: 'HelpRecord', query: true },
  UNION_CHANGE_NAME: { id: 8037, request: 'CommonSend', reply: 'ExchangeName' }, // str: the new name
  // for statistics; type: the `FightTypeEnum` of a battle that begins
  UNION_ROOM_STATIC: { id: 8038, request: 'CommonSend', repeats: true },
  UNION_IMPEACH_LEADER: { id: 8039, reply: 'ImpeachLeader' }, // never sent
  UNION_TRANSACTION_RECORD: { id: 8040, reply: 'UnionTransactionRecord', query: true },
  UNION_HELP_REFRESH: { id: 8041 }, // a push, after which clients ask for UNION_HELP_LIST
  ROYALE_INFO: { id: 9001, reply: 'Newfightmain', query: true },
  ROYALE_SIGN: { id: 9002, reply: 'Newfightsighup' },
  // id: a `RoyaleBeat`, `searching` every second; needs no answer
  ROYALE_BEAT_HEART: { id: 9003, request: 'CommonSend', repeats: true },
  ROYALE_BATTLE_STATE: { id: 9004, reply: 'PushNewFight' }, // a push: a sign-up or a royale begins
  ROYALE_PUSH_FIGHT_TIME: { id: 9005, reply: 'PushFightTime' },
  // clients turn a `rank` like "4-16" into the text for these places, but show that of the last entry unchanged
  ROYALE_RANK_REWARD: { id: 9006, reply: 'RankReward', query: true },
  // type: 1 when the player opens the whole list, else 0
  ROYALE_WATCHING_INFO: { id: 9007, request: 'CommonSend', reply: 'WatchingMain', query: true },
  ROYALE_SKIP_HINT: { id: 9008, reply: 'PromptMessage' }, // the player wants no more reminders to sign up
  WORLD_BOSS_INFO: { id: 10001, reply: 'WorldBoss', query: true },
  WORLD_BOSS_RANKING_INFO: { id: 10002, reply: 'WorldBossRanklist', query: true },
  WORLD_BOSS_TASK_INFO: { id: 10003, reply: 'WorldBossReward', query: true },
  WORLD_BOSS_TASK_GET: { id: 10004, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the goal
  WORLD_BOSS_REWARD_GET: { id: 10005, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the index of the reward
  WORLD_BOSS_LAST_BLOW: { id: 10006, request: 'CommonSend', reply: 'WorldBossLastblow' }, // claims the reward for the last blow
  WORLD_BOSS_RESET_TIME: { id: 10007, request: 'CommonSend', reply: 'WorldBossResetTime' }, // type: a `BossWaitPayment`
  WORLD_BOSS_RANK_REWARD_INFO: { id: 10008, reply: 'WorldBossRankReward', query: true },
  FRIEND_LIST: { id: 11001, reply: 'BuddylistMain', query: true },
  FRIEND_CHEST_OPEN: { id: 11002, reply: 'TreasureBoxReward' },
  // type: a `HeartAction`; lid: the friend. Or type: `everybody`, to collect from all and give to all
  FRIEND_KEY_GET: { id: 11004, request: 'CommonSend', reply: 'Givingreward' },
  FRIEND_INVITE_MATCH: { id: 11005, request: 'ChatSend', reply: 'Invitationsend' },
  FRIEND_CHAT_LIST: { id: 11006, request: 'CommonSend', reply: 'PrivatechatMain', query: true }, // lid: the friend
  FRIEND_CHAT_SEND: { id: 11007, request: 'Sendchat', reply: 'CommonFriends', repeats: true },
  FRIEND_CHECK_INFO: { id: 11008, reply: 'FriendPlayerInfoMain', query: true }, // never sent
  FRIEND_DELETE: { id: 11009, request: 'CommonSend', reply: 'CommonFriends' }, // lid: the friend
  FRIEND_BLACK: { id: 11010, request: 'CommonSend', reply: 'CommonFriends' }, // lid: the friend
  FRIEND_RECOMMEND_LIST: { id: 11011, reply: 'AddBuddyMain', query: true },
  FRIEND_SEARCH_LIST: { id: 11012, request: 'CommonSend', reply: 'FindBuddy', query: true }, // lid: a `fuid`
  FRIEND_APPLY: { id: 11013, request: 'CommonSend', reply: 'FriendApply' }, // longlist: the players
  FRIEND_RECOMMEND: { id: 11014, request: 'CommonSend', reply: 'CommonFriends' }, // asks for other suggestions; type: `everybody`
  FRIEND_APPLY_LIST: { id: 11015, reply: 'ApplyforMain', query: true },
  FRIEND_APPLY_SHIELD: { id: 11016, reply: 'BlockApplication', repeats: true }, // blocks applications, or lets them through again
  FRIEND_AGREE: { id: 11017, request: 'CommonSend', reply: 'CommonFriends' }, // lid: the applicant; or type: `everybody`
  FRIEND_REFUSE: { id: 11018, request: 'CommonSend', reply: 'CommonFriends' }, // lid: the applicant; or type: `everybody`
  FRIEND_BLACK_LIST: { id: 11019, reply: 'BuddyBlackListMain', query: true },
  FRIEND_BLACK_DELETE: { id: 11020, request: 'CommonSend', reply: 'CommonFriends' }, // lid: the player
  FRIEND_CHAT_PUSH: { id: 11021, reply: 'PushchatReceive' },
  FRIEND_INVITE_CANCEL: { id: 11022, reply: 'Invitationcancel' },
  // blocks invitations to battles, or lets them through again
  FRIEND_BLACK_INVITATION: { id: 11023, reply: 'BlockInvitation', repeats: true },
  // sent at every message that arrives in an open chat; lid: the friend whose chat it is
  FRIEND_CHAT_TIP_REMOVE: { id: 11024, request: 'CommonSend', reply: 'CancelMessagered', repeats: true },
  FRIEND_INVITE_REPLY: { id: 11025, request: 'ChatSend', reply: 'Invitationagree' },
  FRIEND_INVITE_FIGHT_START: { id: 11026, reply: 'PushinvitationReceive' }, // a push to both
  FRIEND_INVITE_PUSH: { id: 11027, reply: 'Pushinvitationstate' },
  FRIEND_INVITE_REFUSE_PUSH: { id: 11028, reply: 'Pushinvitationcancel' },
  FRIEND_REFRESH_LIST: { id: 11030, reply: 'FriendsPush' }, // a push: others have changed FRIEND_LIST, and clients ask for it
  UD_PATEON_LINE_MSG: { id: 11031, request: 'CommonSend', reply: 'Udpateonlinemsg' }, // id: the status line, from 0 to 5
  INVITATION_FRIEND_INFO: { id: 11032, reply: 'InvitationMain', query: true },
  INVITATION_INVITE_GET_REWARDS: { id: 11033, request: 'CommonSend', reply: 'CommonArticleList' }, // id: the task
  INVITATION_BIND_GET_REWARDS: { id: 11034, request: 'CommonSend', reply: 'CommonArticleList' }, // str: the inviter's code
  INVITATION_DAY_GET_REWARDS: { id: 11035, reply: 'CommonArticleList' },
  STATISTICS_INVITEFRIEND: { id: 11036, repeats: true }, // for statistics: the player opens the card with the invitation code
} as const satisfies Record<string, Command>;

export type CommandName = keyof typeof commands;

/**
 * What a client asks for only at its start, in this order and one after the other. A client that reconnects has missed the pushes
 * in between, so the server then sends all of this unasked.
 */
export const askedAtStart = [
  'DICE_LIST',
  'COMBO_SKILL_INFO',
  'ACTIVITY_PUSH',
  'ACTIVITY_MAIN',
  'DICE_AWAKE_METERIAL_LIST',
] as const satisfies CommandName[];

const names = new Map<number, CommandName>();
for (const [name, command] of Object.entries(commands)) if (!names.has(command.id)) names.set(command.id, name as CommandName);

export const commandById = (id: number): (Command & { name: CommandName }) | undefined => {
  const name = names.get(id);
  return name && { name, ...commands[name] };
};
