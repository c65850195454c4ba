/**
 * The numbers by which the server switches the red dots. `src/features/events/registry.ts` lists the dots of each event. Clients
 * never show those marked `unused`.
 */
export const RED_DOTS = {
  Mail_Tip: 1,
  Daily_Task_Tip: 2,
  Achieve_Task_Tip: 3,
  Level_Award_Tip: 4,
  Crown_Tip: 5, // unused
  Dice_Tip: 6,
  Shop_Chest_Tip: 7,
  Any_Amount_Tip: 8, // the gift for a first purchase
  GIFT_Bag_Tip: 9, // the gift for a total spent
  NEW_SKIN_TIP: 10,
  NEW_FACE_TIP: 11,
  Change_Name_Tip: 12,
  Month_Card_Tip: 13,
  Report_News_Tip: 14,
  Sign_Tip: 15,
  Advertisement_Tip: 16, // unused
  Union_Task_Tip: 17,
  Affairs_Tip: 19,
  Loop_Tip: 20,
  Union_Help_Tip: 21,
  Lucky_Task_Tip: 22,
  Lucky_Box_Tip: 23,
  Honor_Tip: 24,
  League_Tip: 25,
  Lucky_Red_Tip: 26,
  National_Sign_Tip: 27, // unused
  National_Draw_Tip: 28,
  Rechange_Red_Tip: 29, // either of the gifts of 8 and 9; lights only the hall's shop button
  Victory_Red: 30,
  Christmas_Red_Tip: 32, // the rewards for turns in `Activity_ROUND_TABLE`
  Christmas_Change_Tip: 33, // the rewards of `Activity_Consume`
  Christmas_Boss_Tip: 34,
  Aintsty_Red: 35, // a free turn in `Activity_ROUND_TABLE`
  Halloween_Days_Red: 36, // in spite of its name, the tab for the whole event
  Halloween_Cumulative_Red: 37, // in spite of its name, the tab for today
  World_Boss_Personal_Red: 38,
  World_Boss_All_Damage_Red: 39,
  World_Boss_Last_kill_Red: 40,
  Big_Month_Card_Tip: 41,
  Rank_Level_Reward_Tip: 42,
  WEEKEND_SIGN_Tip: 43,
  Exchange_Mall_Tip: 44,
  ACTIVITY_GROW_Tip: 45,
  To_Pupsend_Props_Tip: 46, // the gift of `Activity_Good`
  Wish_Pool_Free_Tip: 48,
  Wish_Pool_Tip: 49,
  Change_UI_Tip: 50, // unused
  Qie_Huan_UI_Tip: 51, // unused
  ACTIVITY_RI_CHONG_TIP: 53,
  ACTIVITY_LEI_CHONG_TIP: 54,
  ACTIVITY_RI_XIAO_TIP: 55,
  ACTIVITY_LEI_XIAO_TIP: 56,
  UNDERGROUND_TIP: 57,
  WISHING_TREE_TIP: 58,
  DUEL_TIP: 59,
  NEW_YEAR_SIGN_TIP: 61,
  FESTIVAL_TIP: 62,
  JIGSAW_TIP: 63,
  FRIENDS_TIP: 67,
  LUCKY_DICE_COUNT_TIP: 68,
  LUCKY_DICE_TASK_TIP: 69,
  FRIENDS_APPLY_TIP: 70,
  FRIENDS_LOVE_TIP: 72,
  NEW_LETTER_TIP: 76,
  LETTER_TIP: 77,
  RECHARGE_COURTESY_TIP: 83, // the rewards of LIFT_TIME_RECHARGE
  DICE_GROUP_UNLOCK: 84,
  Desk_Top_TIP: 85,
  OUTING_TIP: 86,
  NEW_CONTINUOUS_TIP: 89,
  PRIVILEGE_TIP: 93,
  NEW_NOVICECA_TIP: 94, // `Activity_Box_Discount`, until the player opens it
  NEW_NOVICEZS_TIP: 95, // `Activity_Double_Diamonds`, until the player opens it
  LEGEND_TIP: 98,
  DOWNLOAD_TIP: 100,
  BLIND_BOX_TASK_TIP: 102,
  NOVICE_COM_TIP: 104,
  COMBO_SKILL_TIP: 106,
  NEW_SIGN_TIP: 108,
  NEW_REGRESS: 110,
  CHEST_BOX_TIP: 111,
  TAKE_WEEK_TIP: 112,
  AWAKENING_TIP: 113,
  PHOTO_TIP: 115,
  NEW_AWAKENING_TIP: 116,
  ADVERTISE_CHEST_TIP: 122,
  ACTIVITY_GROW_TIP_ID: 18, // unused; the growth plan has 45
  FORTUNECAT_TIP_ID: 60,
  LUCKSIGN_TIP_ID: 64, // unused
  LUCKGIFT_TIP_ID: 65,
  LUCKSHOP_TIP_ID: 66,
  COLLECTWORD_TIP_ID: 75,
  STAYINGUP_TIP_ID: 78,
  CONTINUOUS_RECHARGE_FIREST_TIP_ID: 79,
  CONTINUOUS_RECHARGE_SECOND_TIP_ID: 80,
  GUESSING_RIDDLE_ID: 81,
  HALLFAME_TIP_ID: 82,
  NEW_FORTUNECAT_TIP_ID: 87,
  OPENCHEST_TIP_ID: 91,
  CHEST_GIFT_TIP_ID: 96,
  DISCOUNT_GIFT_TIP_ID: 97,
  WEEK_TIP_ID: 99,
  SEEK_TREASURE_TIP_ID: 101,
  DICEGROUP_REWARD_TIP_ID: 105, // unused
  TREASUR_REWARD_TIP_ID: 107,
  INVITATION_TIP_ID: 109,
  TREASUREBOOK_TIP_ID: 114, // unused
  FULLFIRE_TIP_ID: 117,
  YEALTURN_TASK_TIP_ID: 118,
  YEALTURN_EXTRACT_TIP_ID: 119,
  ADMITTANCE_TIP_ID: 120,
  NOVICELOGIN_TIP_ID: 121,
  EVERYDAY_SHOP_TIP_ID: 123,
  LOGINGIFT_TIP_ID: 126,
} as const;

export type RedDot = keyof typeof RED_DOTS;
