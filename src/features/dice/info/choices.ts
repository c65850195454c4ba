/** What a player chose in the window of a die. */
export enum InfoChoice {
  upgrade,
  /** As many levels as the player can afford. */
  upgradeAll,
  guide,
  awaken,
}
