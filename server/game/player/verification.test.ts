/*
 * Runs verification and phone binding against a test world, through the same socket commands and
 * web addresses that a client uses. Each test builds its own world with the settings it needs. A
 * status of 1 is a refusal and 0 a success.
 */
import { expect, test } from 'vitest';
import { Identity } from '../../../src/protocol';
import { fetchJson, logInAs, testWorld } from '../../testing';
import type { World } from '../../world';

/** Logs a player in, and returns the address of the account services that the server entry names. */
async function servicesOf(world: World, name: string): Promise<string> {
  const { token } = await logInAs(world, name);
  return (await fetchJson(world, `/Game/getServers?token=${token}`)).data.account_url;
}

// Only the setting `byPhone` takes the age from the command's `id`, here 30; under the others an
// age must already be kept.
test.each([
  [Identity.none, 1],
  [Identity.form, 1],
  [Identity.byPhone, 0],
])('with the identity setting %i, claiming the reward without the form returns status %i', async (identity, status) => {
  const { world } = testWorld({ settings: { identity } });
  const { socket } = await logInAs(world, 'ann');
  socket.send('AUTH_REWARDS_GET', { id: 30 });
  expect(socket.last('AUTH_REWARDS_GET')?.status).toBe(status);
});

test('a verified age is kept for the next visit and cannot be replaced', async () => {
  const { world } = testWorld({ settings: { identity: Identity.form } });
  const services = await servicesOf(world, 'ann');
  const verify = (card: string) => fetchJson(world, `${services}Api/smrz?username=ann&name=Ann&idcard=${card}`);
  // The second number is valid as well: its weighted sum is 154, which leaves 0 on division by 11
  // and so asks for the check digit 1. It is refused because an age is already kept.
  expect([(await verify('110101201203070016')).age, (await verify('110101199003070011')).status]).toEqual([14, 1]);
  const { data } = await fetchJson(world, '/Index/qorToken?account=ann&password=secret');
  expect((await fetchJson(world, `/Game/getServers?token=${data.token}`)).data.u_ident).toBe(14);
});

test.each(['Api/smrz?username=ann&name=Ann&idcard=110101201203070016', 'Api/sendsms?userid=ann&mobile=13900000000'])(
  'only the current log-in of a player may request %s',
  async (request) => {
    const { world } = testWorld({ settings: { identity: Identity.form, phoneBinding: true } });
    // The later log-in as ann makes this address outdated.
    const ofEarlierLogIn = await servicesOf(world, 'ann');
    const [own, ofAnother] = [await servicesOf(world, 'ann'), await servicesOf(world, 'bob')];
    const forged = own.replace(/\.\w+\/$/, '.0/');
    for (const base of ['/', ofAnother, ofEarlierLogIn, forged])
      expect((await fetchJson(world, base + request)).status, base).toBe(1);
    expect((await fetchJson(world, own + request)).status).toBe(0);
  },
);

test('a phone code is sent at most once a minute and cannot be guessed by trying', async () => {
  const { world, pass } = testWorld({ settings: { phoneBinding: true } });
  const services = await servicesOf(world, 'ann');
  const ask = () => fetchJson(world, `${services}Api/sendsms?userid=ann&mobile=13900000000`);
  const bind = async (code: string) =>
    (await fetchJson(world, `${services}Api/checkcode?userid=ann&mobile=13900000000&code=${code}`)).status;
  const codeOf = ({ notice }: { notice: string }) => notice.slice(-4);
  const first = codeOf(await ask());
  expect((await ask()).status).toBe(1);
  // Wrong tries use up the five that a code allows, so the right code comes sixth and fails.
  for (let i = 0; i < 5; i++) await bind('0');
  expect(await bind(first)).toBe(1);
  // A pause of exactly a minute is enough, as only less is refused.
  pass(60_000);
  const second = codeOf(await ask());
  // The second binding fails because the phone is already bound.
  expect([await bind(second), await bind(second)]).toEqual([0, 1]);
});
