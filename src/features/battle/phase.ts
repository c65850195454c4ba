/** Where a battle stands on this client. Until `opening` there is no battlefield on the screen. */
export enum BattlePhase {
  /** The pictures load; commands change the model at most. */
  loading,
  /** Loaded in time: the server is yet to open the battlefield. */
  waiting,
  /** The battle began before this client had loaded it. */
  late,
  /** The battle also ended before this client had loaded it. */
  missed,
  /** Banners and the first boss reel play. The player may move already, but not give up. */
  opening,
  /** What is on the screen is out of date: only a new snapshot or the result counts. */
  rejoining,
  fighting,
  /** The result has come. */
  over,
}
