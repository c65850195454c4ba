// What friends see of each other: hearts, the face in the chat, and the pictures of invitations.

import { dice } from '../dice/dice';
import {
  at,
  button,
  card,
  chest,
  clip,
  down,
  INK,
  icon,
  line,
  mirror,
  oval,
  panel,
  ramps,
  rays,
  rect,
  ribbon,
  solid,
  text,
  tint,
} from '../kit';
import { defineAtlas, definePictures, picture } from '../recipe';

/**
 * Drawn around 0, 0 with a radius of 40, so it is placed by its middle and not by its corner. One
 * eye is given, at 14 to the right, and `mirror` adds the other.
 */
const smile =
  solid(oval(0, 0, 40), down('#fff3b0', '#ffc940'), 4) +
  mirror(tint(INK, oval(14, -9, 5.5, 8))) +
  line('M-20 10Q0 32 20 10', INK, 6);

/**
 * At a scale of 0.42 the radius becomes 16.8. The middle is at 29 across, half of the button, and
 * at 26 down, a little above half.
 */
export const chat = defineAtlas('chat', {
  'face_icon.png': picture(58, 58, button(58, 58, { tone: 'blue' }) + at(29, 26, smile, 0.42)),
});

/**
 * The rays are a square of 660 centred across the width, with their middle 130 from the top
 * whatever the height. They reach beyond the rectangle, which is why both callers wrap the result
 * in `clip`.
 */
const light = (width: number, height: number, ramp: keyof typeof ramps) =>
  tint(down(ramps[ramp][1], ramps[ramp][2]), rect(0, 0, width, height)) +
  at(width / 2 - 330, -200, rays(660, ramps[ramp][0], 18, 0.5));

/**
 * `things.ts` puts its pictures into `icon` too; this name is not in its lists.
 */
export const heart = definePictures('icon', { 'dj_youqingdian.png': picture(110, 110, icon(110, 'life')) });

export const invitationPictures = definePictures('bg', {
  'bind_gfit_bg.png': picture(604, 300, (say) => {
    // Chest, text and rays share the middle at 302, half of 604.
    return (
      card(604, 300, 'violet', { r: 20, thickness: 8 }) +
      clip(rect(6, 7, 592, 280, 15), light(604, 300, 'violet')) +
      at(222, 36, chest(160, { tier: 'diamond', open: true })) +
      at(60, 96, icon(110, 'friends')) +
      at(440, 96, icon(100, 'gift')) +
      text(302, 250, say('输入好友的邀请码，领取见面礼', 'A friend’s code brings you presents'), 26)
    );
  }),
  'invite_share_bg.jpg': picture(640, 960, (say) => {
    // The light fills the upper part and leaves the panel below it plain. The side dice mirror
    // each other around 320.
    return (
      panel(640, 960) +
      clip(rect(11, 13, 618, 560, 9), light(640, 560, 'sky')) +
      at(216, 120, dice(208, { kind: 'fire', level: 5 })) +
      at(60, 220, dice(150, { kind: 'ice', level: 3 })) +
      at(430, 220, dice(150, { kind: 'bolt', level: 4 })) +
      at(80, 400, ribbon(480, 84, { tone: 'yellow' })) +
      text(320, 452, say('来骰子王国并肩作战！', 'Come and roll with me!'), 34, { outline: '#935f05' })
    );
  }),
});
