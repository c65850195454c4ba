// Friends, union, mail and the event page.

import {
  at,
  badge,
  button,
  card,
  down,
  emblems,
  INK,
  icon,
  line,
  note,
  onGrid,
  panel,
  plate,
  type Ramp,
  ramps,
  rect,
  ring,
  solid,
  strip,
  text,
  tint,
  tip,
  veil,
} from '../kit';
import { defineAtlas, picture } from '../recipe';

/**
 * The rim is a full square and the colour is laid over it, 2 smaller on every side. The corner
 * radius drops by the same 2, from 12 to 10, which keeps the rim equally wide around the corners.
 */
const row = (color: string, rim: string) =>
  picture(60, 60, tint(rim, rect(0, 0, 60, 60, 12)) + tint(color, rect(2, 2, 56, 54, 10)));
/**
 * Words of up to ten characters get the full size of 21; beyond that 220 divided by the length is
 * smaller and wins, so twelve characters are set at about 18.3. The length is taken from the words
 * in the language being drawn. The third string may be left out, and `say` then receives two.
 */
const label = (words: [string, string, string?], ramp: Ramp) =>
  picture(
    130,
    44,
    (say) =>
      card(130, 42, ramp, { r: 12, thickness: 4 }) +
      text(65, 28, say(...words), Math.min(21, 220 / say(...words).length), { width: 3.4 }),
  );
/**
 * Three layers from back to front: ink, rim, fill. The ink shows 3 wide all round. The fill is 79
 * high over a rim of 84, so 5 of the rim stay visible along the bottom and give the bubble its
 * thickness.
 */
const speech = (fill: string, rim: string) =>
  picture(90, 90, tint(INK, rect(0, 0, 90, 90, 26)) + tint(rim, rect(3, 3, 84, 84, 23)) + tint(fill, rect(3, 3, 84, 79, 23)));
/**
 * `onGrid` hands over the outline width `w`, so the same emblem can be drawn at 38, 44 or 54
 * without a width chosen for each.
 */
const heart = (size: number, light: string, base: string) => onGrid(size, (w) => solid(emblems.heart, down(light, base), w, 4));
/**
 * The sign comes last because it overlaps the heart: the heart covers 10 to 48 across, the sign 32
 * to 54, in the lower right corner. The button stays blue in both states; the caller shows that a
 * heart is spent by passing grey colours and a check.
 */
const heartButton = (light: string, base: string, sign: string) =>
  picture(58, 58, button(58, 58, { tone: 'blue' }) + at(10, 6, heart(38, light, base)) + at(32, 28, icon(22, sign)));

// A bond's heart fills step by step.
const bonds = Object.fromEntries(
  [0, 1, 2, 3, 4].map((step) => [
    `friendly_${step}.png`,
    picture(
      44,
      44,
      onGrid(44, (w) => {
        // The top edge of the filling. As y grows downwards, a smaller number means a fuller
        // heart: steps 1 to 4 give 23, 0, -23 and -46.
        const level = 46 - step * 23;
        // `id` is not an identifier but the path of a rectangle, from `level` down to 50 and over
        // the full width of the grid.
        const id = `M-50 ${level}H50V50H-50Z`;
        // The grey heart is painted first, then the pink rectangle cut to the heart's outline. The
        // clip's id carries the step because ids must differ when several of these drawings stand
        // in one document. Step 0 needs its own case: its level is 46, so the rectangle would
        // still show as a strip 4 high at the bottom.
        return `${solid(emblems.heart, down('#8696bb', '#4f5c87'), w, 4)}<clipPath id="bond_${step}"><path d="${emblems.heart}"/></clipPath><g clip-path="url(#bond_${step})">${step ? tint(down('#ff9fc0', '#f04a78'), id) : ''}</g>`;
      }),
    ),
  ]),
);
/**
 * The position in this list makes the file name, counted from one: `chat` becomes
 * `state_text_1.png` and `moon` becomes `state_text_6.png`. Add new signs at the end, or the
 * existing names change their picture.
 */
const moods = ['chat', 'plus', 'swords', 'handshake', 'trophy', 'moon'];
const states = Object.fromEntries(moods.map((sign, i) => [`state_text_${i + 1}.png`, picture(34, 34, icon(34, sign))]));

/**
 * Hearts 0 to 4 come from `bonds`; the fifth is drawn whole by `heart`, with the same pinks as the
 * filling. The two chat arrows repeat the fill of their bubbles, so a colour has to be changed in
 * both places, and they stand mirrored, 23 and 3 from the left on a width of 26.
 */
export const friend = defineAtlas('friend', {
  ...bonds,
  ...states,
  'friendly_5.png': picture(44, 44, heart(44, '#ff9fc0', '#f04a78')),
  'add_friend_samll.png': picture(50, 50, button(50, 50, { tone: 'green' }) + at(8, 4, icon(34, 'addPerson'))),
  'apply_label.png': label(['已申请', 'Requested', '已申請'], 'stone'),
  'has_friend.png': label(['已是好友', 'Friends', '已是好友'], 'green'),
  'btn_pass.png': picture(58, 58, button(58, 58, { tone: 'green' }) + at(11, 6, icon(36, 'check'))),
  'btn_refuse.png': picture(58, 58, button(58, 58, { tone: 'red' }) + at(12, 8, icon(34, 'close'))),
  'chat_icon.png': picture(58, 58, button(58, 58, { tone: 'blue' }) + at(10, 6, icon(38, 'chat'))),
  'share_icon.png': picture(36, 36, icon(36, 'send')),
  'off_line.png': picture(34, 34, icon(34, 'moon')),
  'get_heart.png': heartButton('#ff9fc0', '#f04a78', 'plus'),
  'has_get_heart.png': heartButton('#bfcbe2', '#8696bb', 'check'),
  'send_heart.png': heartButton('#ff9fc0', '#f04a78', 'send'),
  'has_send_heart.png': heartButton('#bfcbe2', '#8696bb', 'check'),
  'chat_bg_0.png': speech('#c9f5b0', '#8fd07a'),
  'chat_bg_1.png': speech('#ffffff', '#c8d6f2'),
  'chat_arrow_0.png': picture(26, 32, at(23, 16, tip('#c9f5b0', -90))),
  'chat_arrow_1.png': picture(26, 32, at(3, 16, tip('#ffffff', 90))),
  'chat_message_bg.png': row('#7a62d6', '#ffc021'),
  'offline_round_bg.png': picture(60, 32, tint('#2f3a63', rect(0, 0, 60, 32, 16), 0.8)),
  'offline_bg.png': row('#54618f', '#2f3a63'),
  'yoke_d.png': picture(606, 240, panel(606, 240, { tone: 'navy' })),
  'yoke_love_1.png': picture(54, 54, heart(54, '#ff9fc0', '#f04a78')),
  'yoke_love_mb.png': picture(
    54,
    54,
    onGrid(54, () => tint('#171c47', emblems.heart, 0.66)),
  ),
  'yoke_qp.png': picture(196, 78, at(162, 75, tip('#3a4580')) + plate(196, 64, 16)),
});

/**
 * Counted from zero, unlike the moods: `sky` draws `chat_bg_0.png`. The first tone of the ramp
 * fills the bubble and the second is its rim.
 */
const offices: Ramp[] = ['sky', 'stone', 'violet', 'orange'];
const messages: Ramp[] = ['sky', 'green', 'orange', 'red', 'violet', 'pink'];
/**
 * `unions.ts` also defines pictures for the atlas `union`. The two lists share no file name, and a
 * new picture should keep it so.
 */
export const union = defineAtlas('union', {
  ...Object.fromEntries(offices.map((ramp, i) => [`chat_bg_${i}.png`, speech(ramps[ramp][0], ramps[ramp][1])])),
  ...Object.fromEntries(
    messages.map((ramp, i) => [`sys_msg_${i}.png`, picture(680, 48, tint(ramps[ramp][3], rect(0, 0, 680, 48, 16), 0.6))]),
  ),
  'mask_sp.png': picture(60, 60, veil(60, 60, 14)),
  'legion_bg_1.png': row('#4f86d8', '#264a8c'),
  'legion_bg_2.png': row('#447acc', '#264a8c'),
  'round_bg.png': picture(60, 32, plate(60, 32)),
  'prim_chat_0.png': speech('#e6d8ff', '#b79bee'),
  'prim_chat_1.png': speech('#ffe0f2', '#ffa3d4'),
  'icon_send.png': picture(28, 28, icon(28, 'send')),
  'chat_input_bg.png': picture(60, 51, note(60, 51, 16)),
  'icon_change.png': picture(48, 48, icon(48, 'exchange')),
});

/**
 * The read letter paints a white flap before the icon, so the letter covers the flap's lower part
 * and the rest looks out from behind it.
 */
export const email = defineAtlas('email', {
  'rectangle.png': row('#fff6dc', '#264a8c'),
  'receive_small.png': row('#dfe8fb', '#264a8c'),
  'unread_email.png': picture(64, 64, icon(64, 'mail')),
  'read_email2.png': picture(64, 64, tint('#ffffff', 'M6 26L32 6L58 26V34H6Z', 0.8) + icon(64, 'mail')),
  'tubiao1.png': picture(40, 40, icon(40, 'check')),
  'tubiao2.png': picture(40, 40, icon(40, 'gift')),
});

/**
 * First, second and third place in this order; the index plus one goes into the file name.
 */
const podium: Ramp[] = ['yellow', 'stone', 'orange'];
/**
 * The bar behind `round_bg_oppo.png` uses colours with an alpha pair at the end: 00 at the top and
 * bottom, cc in the middle, so it fades out towards both edges. The labels of `kill_bg.png` and
 * `retreat_bg.png` have a fixed text size, so a longer word there is not shrunk as it is in
 * `label`.
 */
export const active = defineAtlas('active', {
  ...Object.fromEntries(
    podium.map((ramp, i) => [
      `ranking_${i + 1}.png`,
      picture(620, 80, card(620, 80, ramp, { r: 18 }) + tint(ramps[ramp][0], rect(10, 9, 600, 5, 2), 0.7)),
    ]),
  ),
  'blank_bg.png': picture(20, 20, strip(20, 20, '#1d3975', { r: 6, opacity: 0.35 })),
  'reward_icon.png': picture(630, 80, tint('#1d3975', rect(0, 0, 630, 80, 14), 0.45)),
  'round_bg_oppo.png': picture(
    720,
    56,
    tint(down('#1c265800', '#1c2658cc', '#1c265800'), rect(0, 0, 720, 56)) + line('M40 3H680M40 53H680', '#7f9be6', 2, 0.6),
  ),
  'btn_back.png': picture(74, 66, button(74, 66, { tone: 'blue' }) + at(16, 7, icon(42, 'back'))),
  'dice_select.png': picture(120, 120, ring(120, 120, ramps.yellow[2], 24, 8)),
  'kill_bg.png': picture(
    120,
    44,
    (say) => card(120, 42, 'red', { r: 12, thickness: 4 }) + text(60, 28, say('已击败', 'Beaten', '已擊敗'), 21, { width: 3.4 }),
  ),
  'retreat_bg.png': picture(
    120,
    44,
    (say) => card(120, 42, 'stone', { r: 12, thickness: 4 }) + text(60, 28, say('已撤退', 'Fled', '已撤退'), 21, { width: 3.4 }),
  ),
  'royale_rank.png': picture(80, 80, badge(80, 'trophy', { ramp: 'orange' })),
});
