/*
 * Draws brief effects over the battle that clean up after themselves: each function adds nodes,
 * animates them and destroys them at the end, so the caller gets nothing to hold. Effects within
 * the field go on its container, while the blast goes on the overlay, which shares the container's
 * coordinates.
 */
import { Node, type Point, picture, shape, skeleton, tween } from '../../../engine';
import { app } from '../../../framework';
import { Owner } from '../../../protocol';
import { AppConfig, ColorEnum } from '../../../tables';
import { pointIn } from '../geometry';
import type { SideNumber } from '../viewInterfaces';
import { effectUrl, pictureUrl, pinnedPicture, playOnce } from './effects';
import type { Field } from './field';

const stormTime = 2000;
const flakes = 30;
const areas = 3;
const stormWidth = 640;
const stormHeight = 500;

/** Snow falls over a board; the flakes begin evenly spread over it. */
export function playStorm(field: Field, place: Point, isAwake: boolean): void {
  const storm = new Node(field.container, { ...place, touchable: false });
  const cell = stormWidth / areas;
  for (let i = 0; i < flakes; i++) {
    // Spreads the 30 flakes over nine areas, numbered row by row: flakes 0 to 3 get area 0, flake
    // 4 gets 36 / 30 = 1, and flake 29 gets 8.
    const area = Math.floor((i * areas * areas) / flakes);
    const scale = Math.random() * 1.3;
    // 1000 to 1999, so a flake is done before its storm is destroyed at `stormTime`.
    const time = 1000 + Math.floor(Math.random() * 1000);
    const flake = pinnedPicture(storm, {
      src: isAwake ? 'fight/snow_1.png' : 'fight/snow.png',
      scale,
      x: (area % areas) * cell - stormWidth / 2 + Math.random() * cell,
      y: (Math.random() * Math.floor(area / areas) * stormHeight) / areas,
    });
    const end = { y: 450 + Math.random() * 50, angle: time * (0.2 + Math.random() * 0.4), scale: Math.random() * scale * 0.6 };
    tween(flake)
      .to({ ...end, alpha: 0.6 }, time)
      .call(() => flake.destroy());
  }
  tween(storm)
    .wait(stormTime)
    .call(() => storm.destroy());
}

/** Opens a chest on a cell. With a `target`, its SP fly there. */
export function playChest({ container }: Field, at: Point, isAwake: boolean, target?: Node): void {
  playOnce(container, effectUrl(isAwake ? 'skill_mammon1' : 'skill_mammon'), at, () => {
    if (!target) return;
    const coins = new Node(container, at);
    for (const x of [-16, 0, 16]) pinnedPicture(coins, { src: 'fight/icon_sp.png', x, y: x ? -8 : 0, width: 24, height: 24 });
    // The target has another parent, so its middle is converted to the container's coordinates,
    // and only now, when the coins set off.
    const { x, y } = pointIn(container, target, target.width / 2, target.height / 2);
    tween(coins)
      .to({ x, y }, 150)
      .call(() => coins.destroy());
  });
}

/** A blast so bright that the whole screen turns white. */
export function playBomb({ overlay }: Field, place: Point): void {
  const blast = skeleton(overlay, { file: `${AppConfig.DICE_URL}bombN.sk`, clip: 0, loop: false, ...place });
  blast.once('end', () => blast.destroy());
  const { StageWidth: width, StageHeight: height } = app;
  // The overlay starts as far down the screen as the container. Moving the shape up by that much
  // makes the white begin at the top edge.
  const light = shape(overlay, {
    width,
    height,
    y: -overlay.y,
    alpha: 0,
    draw: (pen) => pen.rect(0, 0, width, height, ColorEnum.COLOR_WHITE),
  });
  tween(light)
    .wait(200)
    .to({ alpha: 1 }, 200)
    .to({ alpha: 0 }, 200)
    .call(() => light.destroy());
}

/** A red flash over the half of a side that has lost a life, to the edge of taller screens too. */
export function playAlarm(container: Node, type: SideNumber): void {
  // Half of what the screen has over the container. With a container 1280 high on a screen of 1480
  // it is 100: the own band runs from 630 to 1380, the other from -100 to 460.
  const beyond = (app.StageHeight - container.height) / 2;
  const place = type === Owner.self ? { y: 630, height: 650 + beyond } : { y: -beyond, height: 460 + beyond };
  const band = picture(container, {
    src: pictureUrl('red_light'),
    width: container.width,
    ...place,
    alpha: 0,
    touchable: false,
  });
  tween(band)
    .to({ alpha: 1 }, 300)
    .to({ alpha: 0 }, 300)
    .call(() => band.destroy());
}
