/*
 * Describes battle behaviour as text, one entry per skill, which a dice row picks through its
 * `skill` field. The rules read effect values by position, so the order in a row matters: `stun`
 * needs the chance first and the holding time second, and the types do not notice a swap. "The
 * first buff" likewise depends on the order of the row's buffs. Some rules build on others, as
 * `linkCharge` on `charge`, `dragon` on `combo` and `mines` on `ground`, so changing the base text
 * changes them too. With `mines`, n1 = 100 at 5 pips means grade 3 and 300 damage.
 */
import type { Text } from '../text';

/**
 * What the kinds do in battle, written once for all that share a rule. `rule` is for developers of the battle server:
 * n1 and n2 are the kind's first and second effect value. `tip` is the advice that the codex gives to players.
 */
export const skills = {
  plain: {
    rule: 'Nothing beyond its shots.',
    tip: ['没有花招，只有准头。和任何光环骰子都合得来。', 'No tricks, just aim. Stand it beside any aura die.'],
  },
  splash: {
    rule: 'A hit also deals n1 to every monster within 60 px of the target.',
    tip: ['怪物挤在一起时最好用。', 'Best when monsters queue up nicely.'],
  },
  chain: {
    rule: 'A hit jumps on to the n2 monsters behind the target (2 without n2) and deals n1 to each.',
    tip: ['怪物排成队，它就排着队电。', 'The longer the queue, the better it works.'],
  },
  poison: {
    rule: 'Poisons the target: n1 each second for 5 s; buff 1001. A new dose renews the time.',
    tip: ['一次中毒，随机换人，别浪费。', 'One dose each is plenty, so it keeps changing targets.'],
  },
  slow: {
    rule: 'Slows the target by n1 a stack, up to 3 stacks, for 5 s; the first buff.',
    tip: ['慢下来的怪物，人人都爱打。', 'Everyone else shoots better at slow monsters.'],
  },
  slowArea: {
    rule: 'Slows the target and every monster within 80 px by n1 for n2; the first buff.',
    tip: ['打中一个，拖住一群。', 'Hit one, delay the whole crowd.'],
  },
  stun: {
    rule: 'With chance n1 the target stands still for n2; the first buff. Bosses stand still a third as long.',
    tip: ['怪物站得越久，别的骰子打得越多。', 'Buys your attackers the seconds they need.'],
  },
  boss: {
    rule: 'Deals n1 more to bosses.',
    tip: ['留到首领登场，它会证明自己。', 'Keep it for the boss. It has been practising.'],
  },
  random: {
    rule: 'Each shot deals a random bonus between 0 and n1.',
    tip: ['平均值不错，心情看天。', 'Good on average. Averages take nerves.'],
  },
  jackpot: {
    rule: 'With chance n1 a hit deals n2 more (a skill shot).',
    tip: ['点数越多，中奖越勤。', 'More pips, more tickets in the draw.'],
  },
  opener: {
    rule: 'Deals n1 more to a monster that has not been hurt yet.',
    tip: ['让它先开第一枪。', 'Let it shoot first.'],
  },
  pop: {
    rule: 'Adds a bubble to the target (buff 1022); the third one bursts and deals n1 to it and all within 60 px.',
    tip: ['三个泡泡一声响，点数越多响得越快。', 'Three bubbles make a bang; more pips blow faster.'],
  },
  charge: {
    rule: 'Every n1-th shot is a skill shot and deals n2 more.',
    tip: ['数着点打：大招总在最需要的下一秒。', 'Count the shots. The big one is always next.'],
  },
  daze: {
    rule: 'Every n1-th shot is a skill shot and holds the target for n2; the first buff.',
    tip: ['用它给别的骰子争取时间。', 'Use it to buy time for everyone else.'],
  },
  linkCharge: {
    rule: 'As `charge`, but every neighbour of the same kind makes one shot count once more (numconnection).',
    tip: ['挨着放，蓄力更快。', 'Place them side by side; they egg each other on.'],
  },
  double: {
    rule: 'Every n1-th shot is a skill shot and deals n2 to the target and to the next monster.',
    tip: ['一剑两断，说的是两只怪物。', 'One swing, two monsters.'],
  },
  finisher: {
    rule: 'Deals n1 more to monsters below half of their life.',
    tip: ['让别人开头，它来收尾。', 'Others start the job, this one finishes it.'],
  },
  opportunist: {
    rule: 'Deals n1 more for every effect (buff) that the target carries.',
    tip: ['先下毒，再减速，然后请它动手。', 'Poison it, slow it, then hand it over.'],
  },
  shatter: {
    rule: 'Deals n1 more to monsters that are slowed or held.',
    tip: ['一定要带上会减速的搭档。', 'Never leave home without something that slows.'],
  },
  weaken: {
    rule: 'The target takes n1 more damage from everything for 5 s; the first buff.',
    tip: ['它敲出裂缝，大家一起往里打。', 'It makes the crack, everybody else uses it.'],
  },
  weakenArea: {
    rule: 'The target and every monster within 80 px take n1 more damage from everything for 4 s; the first buff.',
    tip: ['旗子插在谁头上，谁就是重点。', 'Whoever wears the flag gets all the attention.'],
  },
  infect: {
    rule: 'Poisons the target for n1 each second (buff 1004). If it dies, a cloud (ground buff 1008) infects whoever walks in.',
    tip: ['别让它们保持距离。', 'Social distancing would ruin it.'],
  },
  deathBlast: {
    rule: 'Curses the target for 5 s (the first buff). If it dies meanwhile it deals n1 to all within 80 px.',
    tip: ['先诅咒最前面的，后面的会后悔跟得太紧。', 'Whoever walks behind will regret it.'],
  },
  scatter: {
    rule: 'A hit throws n2 sparks at random other monsters, n1 damage each.',
    tip: ['怪物越多，越热闹。', 'The more monsters, the louder the party.'],
  },
  execute: {
    rule: 'With chance n1 a hit defeats the target at once (buff 1019); bosses only take five times the damage.',
    tip: ['血越厚的怪物，它越划算。', 'The tougher the monster, the better the bargain.'],
  },
  throwBack: {
    rule: 'With chance n1 a hit throws the target n2 px back along the path (buff 1006). Bosses stay.',
    tip: ['快到终点的怪物，最值得往回送。', 'Best spent on monsters who are nearly there.'],
  },
  ramp: {
    rule: 'Every further hit on the same target deals n1 more, up to n2 in all; a new target starts over.',
    tip: ['给它一个首领和一点耐心。', 'Give it a boss and some patience.'],
  },
  souls: {
    rule: 'The kind counts the monsters it defeats (num of its line-up entry); every one adds n1 attack to all its dice, up to 60 of them.',
    tip: ['早上场，多收割，后期会感谢你。', 'Field it early. It never forgets a meal.'],
  },
  surge: {
    rule: 'Every 10 s it shoots n1 faster for n2 (state 1 while it lasts, if the kind has states).',
    tip: ['风起的时候，别挪动它。', 'When the wind is up, leave it be.'],
  },
  moods: {
    rule: 'Changes its form every n2: state 0 shoots n1 faster, state 1 hits n1 harder.',
    tip: ['两种脾气，都有用处。', 'Two moods, and both are useful.'],
  },
  sunlight: {
    rule: 'Morning (state 0) 6 s, noon (state 1) n2 with n1 stronger shots, evening (state 2) n2 with n1 faster shots, and again.',
    tip: ['正午最狠，傍晚最快，早上请体谅。', 'Noon hits hard, evening shoots fast. Mornings are mornings.'],
  },
  whirl: {
    rule: 'Shoots n1 faster after each second in its place, up to 10 times; moving or merging starts over.',
    tip: ['别动它，它自己会越转越快。', 'Leave it alone and it winds itself up.'],
  },
  rooted: {
    rule: 'Gains n1 attack for every n2 in its place, up to 10 times; moving or merging starts over.',
    tip: ['选个好位置，然后忘了它。', 'Find it a good spot, then forget about it.'],
  },
  layers: {
    rule: 'Every n2 it hits the front monster and gains a layer (`layer` of its cell), up to 9. Each layer after the first adds n1 attack. Merging starts over at 1.',
    tip: ['等它数到九再合成。', 'Let it count to nine before you merge.'],
  },
  link: {
    rule: 'Linked dice of the same kind (side by side, numconnection) deal n1 more for each companion.',
    tip: ['连成一片，才叫机器。', 'One is a part, seven are a machine.'],
  },
  pack: {
    rule: 'Deals n1 more for every other die of its kind on the board.',
    tip: ['别带一只，带一群。', 'Bring the family.'],
  },
  twins: {
    rule: 'While exactly two dice of the kind stand on the board both deal n1 more (state 1).',
    tip: ['两个刚刚好，三个就吵架。', 'Two is company. Three is an argument.'],
  },
  rowPower: {
    rule: 'While all five cells of its row hold dice it deals n1 more (state 1).',
    tip: ['把它那一行填满，阵法自成。', 'Fill its row and the runes light up.'],
  },
  bossRage: {
    rule: 'Shoots n1 faster while a boss walks on its path (state 1).',
    tip: ['首领来了？它等的就是这个。', 'A boss? It was hoping you would say that.'],
  },
  combo: {
    rule: 'Every merge of two of its dice raises the kind’s counter (num) by one; each point adds n1 attack.',
    tip: ['同类相合才算数，别拿它去凑百搭。', 'Only two of a kind count, so do not waste it on a Wildcard.'],
  },
  dragon: {
    rule: 'As `combo`; besides, every n2 one of its dice breathes on all monsters for three times its attack (a skill hit).',
    tip: ['合成喂大它，吐息清场。', 'Raise it with merges, then stand back.'],
  },
  volley: {
    rule: 'Every n2 it throws five hits of n1 at random monsters (a skill hit).',
    tip: ['点数低也能放大招，早点上场。', 'Even with one pip the volley is full size.'],
  },
  breath: {
    rule: 'Every n2 it holds all monsters on the path for n1 (a skill hit); the first buff.',
    tip: ['留着它，全场都会安静一会儿。', 'Keep one around for a moment of peace.'],
  },
  wave: {
    rule: 'Every n2 a shot also deals n1 to every monster on the path.',
    tip: ['小怪成群时，一浪解千愁。', 'Crowds of small fry hate the seaside.'],
  },
  blizzard: {
    rule: 'Every n2 it slows every monster on the path by n1 for 3 s; the first buff.',
    tip: ['全场减速，人人受益。', 'Bad weather for them, good weather for you.'],
  },
  element: {
    rule: 'Each hit takes turns: splash n1 within 60 px, slow by n2 (buff 1002), poison n1 each second (buff 1001).',
    tip: ['一个顶三个，只是记性不好。', 'Three dice in one, if it remembers whose turn it is.'],
  },
  share: {
    rule: 'A hit takes n1 of the target’s present life besides; a tenth of that from bosses.',
    tip: ['怪物越肥，它越开心。', 'The fatter the monster, the happier the wrecker.'],
  },
  critPower: {
    rule: 'Its critical hits deal n1 more.',
    tip: ['旁边放一颗暴击光环，效果惊人。', 'Pair it with an aura of critical hits.'],
  },
  lava: {
    rule: 'Sets the target and all within 50 px on fire: n1 times its pips each second for n2; the first buff.',
    tip: ['烧一个，烤一片。', 'Burns one, toasts the neighbours.'],
  },
  sniper: {
    rule: 'One aimed shot per pip and turn; from 7 pips a single one that never misses and deals n1 more.',
    tip: ['专打最硬的那个。', 'Always picks the biggest problem first.'],
  },
  ground: {
    rule: 'Does not aim: each shot lays its first buff at a random place of the path, where it waits 20 s for a monster. Spikes (1011), mines (1012) deal n1 to all within 40 px; sand (1013) and fog (1018) stay and slow by n1 whoever walks through.',
    tip: ['陷阱会等上二十秒，趁怪物来之前放好。', 'Traps wait for twenty seconds, then they go home.'],
  },
  mines: {
    rule: 'As `ground` with mines (buff 1012, awakened 2002), whose grade (buffnum) is 1 up to 2 pips, 2 up to 4, else 3 and multiplies n1.',
    tip: ['点数越高，雷越大。', 'More pips, bigger mines.'],
  },
  wall: {
    rule: 'Shoots, and every n2 throws a shield (ground buff 1014, second bullet) in front of the first monster: nobody passes it for n1.',
    tip: ['挡住第一只，后面全堵车。', 'Stops the first, and the rest queue politely.'],
  },
  bull: {
    rule: 'Shoots, and every n2 a bull (ground buff 1027) charges back along the path: n1 to every monster, each thrown back 60 px.',
    tip: ['请让开道路。', 'Please keep the street clear.'],
  },
  auraHaste: {
    rule: 'Its neighbours shoot n1 faster.',
    tip: ['放在正中间，四个邻居都得益。', 'Give it a middle seat and four good neighbours.'],
  },
  auraCrit: {
    rule: 'Its neighbours have n1 more chance of a critical hit.',
    tip: ['挨着出手最快的骰子放。', 'Seat it next to whoever shoots fastest.'],
  },
  auraPower: {
    rule: 'Its neighbours deal n1 more.',
    tip: ['邻居越强，它越值钱。', 'It is as good as its neighbours.'],
  },
  auraMoon: {
    rule: 'Its neighbours shoot n1 faster and have n2 more chance of a critical hit.',
    tip: ['两种光环，一个座位。', 'Two auras for the price of one seat.'],
  },
  auraDeath: {
    rule: 'Hits of its neighbours defeat the target at once with chance n1; never bosses.',
    tip: ['挨着射速快的骰子，死神也要加班。', 'Put it beside rapid shooters and watch.'],
  },
  auraCross: {
    rule: 'Dice of its row deal n1 more; twice as much while its whole column is of its kind.',
    tip: ['三颗排成一列，加成翻倍。', 'Three in a column double the blessing.'],
  },
  berserk: {
    rule: 'Its neighbours deal n1 more, and it deals n2 more itself while it has any neighbour.',
    tip: ['千万别让它落单。', 'Never let it stand alone.'],
  },
  jam: {
    rule: 'Dice of the other board with no more pips than its own shoot n1 slower; in co-operative battles n1 faster.',
    tip: ['让对手慢半拍，比自己快一拍更气人。', 'Nothing annoys like a slow-motion opponent.'],
  },
  spTime: {
    rule: 'Every n2 it brings n1 SP for each of its pips.',
    tip: ['早放早赚，后期合掉。', 'Plant it early, merge it away late.'],
  },
  spMerge: {
    rule: 'Merging it brings n1 SP times its pips.',
    tip: ['攒到高点数再合，一次赚够。', 'The more pips, the sweeter the merge.'],
  },
  fortune: {
    rule: 'While one stands on the board every defeated monster brings n1 SP more; merging it brings n2 SP times its pips.',
    tip: ['留一个看家，其余合掉换钱。', 'Keep one at home, cash in the rest.'],
  },
  grow: {
    rule: 'After n1 in its place it turns into a random kind of the line-up with one more pip.',
    tip: ['给它时间，不给它朋友。', 'It needs time, not company.'],
  },
  mimic: {
    rule: 'After n1 it turns into the kind that its board holds most of, with the same pips.',
    tip: ['先决定主力，它会跟上。', 'Pick your star first; it will follow the fashion.'],
  },
  wildcard: {
    rule: 'Merges with any die of the same pips.',
    tip: ['留给最难凑对的那颗。', 'Save it for the die nobody else can match.'],
  },
  copy: {
    rule: 'Dropped on another die of the same pips it becomes a copy of it.',
    tip: ['复制你最好的骰子，别客气。', 'Copy your best die. Manners are for later.'],
  },
  swap: {
    rule: 'Dropped on another die of the same pips the two change places.',
    tip: ['把光环挪到该去的地方。', 'Puts every aura where it belongs.'],
  },
  feed: {
    rule: 'Dropped on any die of the same pips it vanishes and the other keeps its kind and gains a pip.',
    tip: ['主力升级，不再看脸色。', 'Your star grows and stays a star.'],
  },
  reinforce: {
    rule: 'A merge with it brings one more die.',
    tip: ['合成还送一颗，点数越高送得越好。', 'Merge it late; the gift grows with the pips.'],
  },
  gift: {
    rule: 'Merging it gives one pip to a random other die of its side.',
    tip: ['别的骰子会感谢它。', 'Somebody will be very grateful.'],
  },
  sacrifice: {
    rule: 'Merging it brings n1 SP times its pips and one pip to the weakest die of its side.',
    tip: ['它不白走。', 'It never leaves without a present.'],
  },
  assassinate: {
    rule: 'Merging it takes a pip from a random die of the other board; in co-operative battles it gives one.',
    tip: ['对手刚合出大骰子？正是时候。', 'Wait until they have something worth taking.'],
  },
  blossom: {
    rule: 'Merging it marks a random die of the other board, which loses a pip when it next merges; in co-operative battles it gains one.',
    tip: ['花落在谁家，谁就头疼。', 'Petals look harmless. That is the trick.'],
  },
  bless: {
    rule: 'Merging it marks a random die of the other board, which deals n1 less for n2; in co-operative battles n1 more.',
    tip: ['对手的主力，也该歇歇了。', 'Gives the enemy star a well-earned rest.'],
  },
  bind: {
    rule: 'Merging it turns a random die of the other board to stone for n1; nothing in co-operative battles.',
    tip: ['石头不会开火，这就是重点。', 'Stone does not shoot. That is the whole idea.'],
  },
  nuke: {
    rule: 'Merging it drops a bomb on the front monster: n1 times its pips to all within 150 px; awakened on the whole path.',
    tip: ['等怪物挤到家门口再合。', 'Wait until they are all at the door.'],
  },
  rift: {
    rule: 'Merging it sends n1 extra monsters to the other board; awakened it opens a door there for n2. In co-operative battles it brings n1 times 20 SP.',
    tip: ['把麻烦快递给对手。', 'Trouble, delivered next door.'],
  },
  devour: {
    rule: 'Eats another die of up to `content` more pips and becomes hungry again after n2; each meal adds n1 attack (num).',
    tip: ['喂它不要的大骰子。', 'Feed it the big ones you do not need.'],
  },
  swallow: {
    rule: 'Swallows another die of no more pips and gains a pip; hungry again after n1.',
    tip: ['小骰子是点心。', 'Small dice are snacks.'],
  },
  climb: {
    rule: 'Dropped on another die with exactly one more pip it takes the place and gains two pips.',
    tip: ['永远瞄准比自己高一级的。', 'Always aim one step above yourself.'],
  },
} satisfies Record<string, { rule: string; tip: Text }>;

/**
 * `DiceRow.skill` accepts only these keys, so renaming or removing a skill shows up as a compile
 * error in each typed row that still uses it, while a new key can be used at once. This works
 * because `satisfies` checks that every entry has a `rule` and a `tip` without widening the keys
 * to `string`. The union covers names only: it does not check that a row supplies the effect
 * values its rule reads. A `charge` row with one effect would still compile, although its rule
 * needs n1 for the count of shots and n2 for the bonus damage.
 */
export type SkillName = keyof typeof skills;
