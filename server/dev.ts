import { type CommandName, commands, FightTypeEnum } from '../src/protocol';
import { DataBase } from '../src/tables';
import type { Battle } from './battle/battle';
import { modeOf } from './battle/modes';
import type { Side } from './battle/side';
import { accept, decline, invitationTo, invite, withdraw } from './game/friends/battleInvitations';
import { befriend } from './game/friends/friends';
import { grant } from './game/player/items';
import type { GameServer } from './game/server';
import { socketAddress, type WebHandler } from './web';

// Shortcuts into game states for developers. They exist only when the server is started for development.

/** Fills both boards before anybody sees them: every kind of the line-up with every number of pips. */
function fillBoards(battle: Battle) {
  for (const side of battle.sides) {
    for (const cell of side.cells.keys()) {
      side.put(cell, side.create(side.kinds[cell % side.kinds.length], 1 + (cell % 7), side.player.dice[0].awaken > 0));
    }
  }
}

const crowd = (side: Side, count: number) => {
  const { walkers } = side.battle.config;
  for (let index = 0; index < count; index++)
    side.battle.mode.spawn(side, walkers[index % walkers.length], (index * 1300) / count);
};

/** The `targettype` of a buff that lies on the path, not on a monster. */
const onPath = 1;

const scenes: Record<string, (battle: Battle) => void> = {
  faces: () => {},
  /** The first boss comes after three seconds. */
  boss: (battle) => {
    battle.bossAt = battle.now + 3000;
  },
  /** Everything that can lie on a path. */
  ground: (battle) => {
    const buffs = DataBase.getTableByName('buff').filter((row) => row.targettype === onPath);
    for (const side of battle.sides) {
      for (const [index, { id }] of buffs.entries()) {
        side.lay(id, 80 + (index * 1250) / buffs.length, 20, 120_000, { touch: () => {}, stage: 1 + (index % 3) });
      }
    }
  },
  /** As many monsters at once as a battle can hold. */
  crowd: (battle) => {
    for (const side of battle.sides) crowd(side, 40);
  },
};

const numbers = (text: string) => text.split(',').flatMap((part) => Number.parseInt(part, 10) || []);

/** Answers to "/dev/<name>?account=…". */
export function devTools(game: GameServer): Record<string, WebHandler> {
  const playerOf = (name: string) => game.realm.players().find(({ account }) => account.name === name);
  const fail = (info: string) => ({ status: 1, info });

  return {
    /**
     * A battle in a given state, into which the player's next match leads. Takes scene, type, dice (the last five are the
     * opponent's), level, awaken, boss, and tough, which multiplies the strength of the monsters.
     */
    battle(query, request) {
      const player = playerOf(query('account'));
      const mode = modeOf(Number(query('type')) || 0);
      const scene = scenes[query('scene') || 'faces'];
      if (!player || !mode || !scene) return fail(`Known scenes: ${Object.keys(scenes)}`);
      const combatant = game.combatant(player.uid, 0, 0);
      if (typeof combatant === 'string') return fail(combatant);
      const level = Number(query('level')) || 9;
      const asked = numbers(query('dice')).filter((id) => DataBase.getElementById('dice', id));
      const kinds = asked.length > 0 ? asked : combatant.dice.map(({ id }) => id);
      const dice = kinds.map((id) => {
        const awaken = DataBase.getElementById('dice', id)?.whetherawaken ? Number(query('awaken')) || 0 : 0;
        return { id, level, awaken };
      });
      const dummy = { ...combatant, uid: -1, name: 'Dummy', dice: dice.slice(-5), botSkill: -1 };
      const players = [{ ...combatant, dice: dice.slice(0, 5) }, ...Array.from({ length: mode.seats - 1 }, () => dummy)];
      const table = game.realm.battles.open(mode, players, game.realm.now(), {
        prepare: (battle) => {
          battle.boss = Number(query('boss')) || battle.boss;
          Object.assign(battle, { strength: battle.strength * (Number(query('tough')) || 1) });
          for (const side of battle.sides) Object.assign(side, { sp: 9999, life: 99 });
          fillBoards(battle);
        },
        begin: scene,
      });
      return { status: 0, id: table.id, socketurl: `${socketAddress(request, 'battle')}/${game.ticket(player.uid)}` };
    },

    /** Any push, such as command=SYSTEM_NOTICE with its fields as JSON. */
    push(query) {
      const command = query('command');
      const player = playerOf(query('account'));
      if (!player?.online || !Object.hasOwn(commands, command)) return fail('No such player online, or no such command');
      player.push(command as CommandName, JSON.parse(query('fields') || '{}'));
      return { status: 0 };
    },

    /** Makes a friend do something: act=befriend, invite, withdraw, accept or refuse; type=1 for a co-op battle. */
    friend(query) {
      const player = playerOf(query('account'));
      const friend = playerOf(query('friend') || 'SirMochi');
      if (!player || !friend) return fail('No such player');
      const { realm } = game;
      const invitation = invitationTo(friend);
      const acts: Record<string, () => void> = {
        befriend: () => befriend(player, friend),
        invite: () => invite(realm, friend, player, Number(query('type')) || FightTypeEnum.PVP_FIGHT, 0),
        withdraw: () => withdraw(friend),
        accept: () => invitation && accept(realm, invitation, 0),
        refuse: () => invitation && decline(invitation),
      };
      const act = acts[query('act')];
      if (!act) return fail(`Known acts: ${Object.keys(acts)}`);
      act();
      return { status: 0 };
    },

    /** Items such as items=1000001:500,1002105:1; "dice" gives one of every kind. */
    give(query) {
      const player = playerOf(query('account'));
      if (!player) return fail('No such player');
      const items =
        query('items') === 'dice'
          ? DataBase.getTableByName('dice').map(({ articleid }) => ({ id: articleid, num: 1 }))
          : query('items')
              .split(',')
              .map((item) => ({ id: numbers(item)[0], num: Number(item.split(':')[1]) || 1 }));
      const given = grant(player, items, game.realm.random);
      game.synchronise(player);
      return { status: 0, given };
    },
  };
}
