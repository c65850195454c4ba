import { commandById } from '../protocol';
import { DataBase, registries } from '../tables';
import { send } from './net';
import { userInfo } from './userInfo';

// What the tables ask of the layers above them.

DataBase.playerLevel = () => userInfo.level;
registries.userLevel = () => userInfo.level;
registries.send = (id, fields) => {
  const command = commandById(id);
  if (command) send(command.name as 'FUNCTION_STATICS', fields);
};
