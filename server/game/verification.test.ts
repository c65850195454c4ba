/*
 * Checks, through a test world's socket and web addresses, how identity settings affect a reward
 * claim, how a verified age is kept, and how phone codes are issued and used up. Status 0 stands
 * for success and 1 for refusal throughout.
 */
import { expect, test } from 'vitest';
import { Identity } from '../settings';
import { player, testWorld, web } from '../testing';

test.each([
  [Identity.none, 1],
  [Identity.form, 1],
  [Identity.byPhone, 0],
])('with identity %i a claim without the form is answered with status %i', async (identity, status) => {
  const { world } = testWorld({ settings: { identity } });
  const { socket } = await player(world, 'ann');
  socket.send('AUTH_REWARDS_GET', { id: 30 });
  expect(socket.last('AUTH_REWARDS_GET')?.status).toBe(status);
});

test('a verified age is kept for the next visit and cannot be replaced', async () => {
  const { world } = testWorld({ settings: { identity: Identity.form } });
  await player(world, 'ann');
  const verify = (card: string) => web(world, `/Api/smrz?username=ann&name=Ann&idcard=${card}`);
  // The calls run in order: the first card sets the age to 14, so the second is refused.
  expect([(await verify('110101201203070016')).age, (await verify('110101199003070011')).status]).toEqual([14, 1]);
  const { data } = await web(world, '/Index/qorToken?account=ann&password=secret');
  // A later request for the servers, with a new token, still reports the same age.
  expect((await web(world, `/Game/getServers?token=${data.token}`)).data.u_ident).toBe(14);
});

test('a code is for a player at play, comes once a minute and cannot be found by trying', async () => {
  const { world, pass } = testWorld({ settings: { phoneBinding: true } });
  const ask = () => web(world, '/Api/sendsms?userid=ann&mobile=13900000000');
  const bind = async (code: string) => (await web(world, `/Api/checkcode?userid=ann&mobile=13900000000&code=${code}`)).status;
  const codeOf = ({ msg }: { msg: string }) => msg.slice(-4);
  expect((await ask()).status).toBe(1);
  await player(world, 'ann');
  const first = codeOf(await ask());
  expect((await ask()).status).toBe(1);
  // Five wrong codes use up the attempts, so even the right one is refused afterwards.
  for (let i = 0; i < 5; i++) await bind('0');
  expect(await bind(first)).toBe(1);
  pass(60_000);
  const second = codeOf(await ask());
  // After a minute a new code is sent; it binds once, and using it again fails.
  expect([await bind(second), await bind(second)]).toEqual([0, 1]);
});
