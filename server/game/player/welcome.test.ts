/*
 * Checks where local midnight falls, and what a player who is online gets when a day or a season
 * ends. The last two tests log a player in to a test world, set its clock close to or onto the
 * boundary, let a little time pass, and look at the record and at the messages on the socket. Both
 * finish with a second log-in, which must not repeat what the boundary has already done.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { logInAs, testWorld } from '../../testing';
import { day, hour, untilNext } from '../clock';
import { seasonEnd } from '../seasons/calendar';
import { gainTrophies } from './progress';

afterEach(() => void vi.unstubAllEnvs());

// In Berlin, midnight has just begun a day that loses an hour, so 23 remain. In Santiago's autumn
// row it is 23:30, and at midnight the clock goes back to 23:00, so 1.5 hours remain.
it.each([
  ['Asia/Kolkata', '2027-01-15T10:00:00Z', 8.5],
  ['America/New_York', '2027-01-15T03:00:00Z', 2],
  ['Europe/Berlin', '2027-03-27T23:00:00Z', 23],
  // Summer time begins and ends at midnight.
  ['America/Santiago', '2026-09-06T03:30:00Z', 0.5],
  ['America/Santiago', '2027-04-04T02:30:00Z', 1.5],
  ['America/Havana', '2027-03-14T04:30:00Z', 0.5],
])('ends the day at midnight in %s', (zone, now, hours) => {
  vi.stubEnv('TZ', zone);
  expect(untilNext(day, Date.parse(now))).toBe(hours * hour);
});

it('gives a player who is online at midnight the new day’s tries and gift, and only once', async () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  const { world, clock, pass } = testWorld();
  const { socket, uid, token } = await logInAs(world, 'ann');
  const ann = world.game.player(uid)!;
  const { record } = ann;
  record.coordinationtime = 0;
  world.game.synchronise(ann);
  clock.now += untilNext(day, clock.now) - 1000;
  pass(900);
  expect(record.coordinationtime).toBe(0);
  pass(200);
  expect(socket.all('USER_INFO_SYN').flatMap(({ intlist }) => intlist)).toContainEqual(
    expect.objectContaining({ key: 'coordinationtime', value: 5 }),
  );
  expect(socket.last('ACTIVITY_MAIN')?.huodonglist.length).toBeGreaterThan(0);
  expect(socket.last('LOGINGIFT_INFO')?.day).toBe(2);
  expect(socket.all('SEASON_RANK_POSTER_PUSH')).toEqual([]);

  // Neither 0 nor 5, so a renewal that ran twice in one day would show.
  record.coordinationtime = 1;
  socket.send('USER_LOGIN', { token });
  expect(record.coordinationtime).toBe(1);
});

it('ends the season for a player who is online, and keeps trophies won afterwards', async () => {
  const { world, clock, pass } = testWorld();
  const { socket, uid, token } = await logInAs(world, 'ann');
  const ann = world.game.player(uid)!;
  gainTrophies(ann, 5000);
  clock.now = seasonEnd(clock.now);
  pass(50);
  expect(socket.all('SEASON_RANK_POSTER_PUSH')).toMatchObject([{ type: 0, endtime: seasonEnd(clock.now) - 1 }]);
  expect(ann.record.score).toBe(3500);

  gainTrophies(ann, 30);
  socket.send('USER_LOGIN', { token });
  expect(ann.record.score).toBe(3530);
});
