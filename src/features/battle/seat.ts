import { AppConfig, ConstCollection } from '../../tables';

/** The battle that the server has put the player in, and who asks. */
export const battleSeat = () => ({
  id: ConstCollection.fight_table_id,
  roomid: ConstCollection.fight_table_show_id,
  serveruid: AppConfig.SERVERUID,
  sid: AppConfig.SERVERID,
  topairserverid: ConstCollection.fight_server_id,
});
