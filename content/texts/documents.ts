/*
 * Holds the terms of service and the privacy policy as structured bilingual data, next to a flat
 * list of words that chat and names may not contain. Both documents share one shape, so code that
 * can lay out one can lay out the other. Nothing is computed here: the order of the arrays is the
 * reading order, and the wording is stored as it is to be shown.
 */
import type { Text } from '../tables/text';

/** Title, then sections with their paragraphs. */
export interface Document {
  /**
   * Both titles below are pairs, with the Chinese wording at index 0 and the English at index 1.
   * The headings and paragraphs follow the same order, so swapping one pair would show that piece
   * in the wrong language.
   */
  title: Text;
  /**
   * The headings carry their own numbers, in both languages. Whoever inserts, removes or moves a
   * section must renumber the later headings by hand. A paragraph is one pair, so its two wordings
   * have to be edited together.
   */
  sections: { heading: Text; paragraphs: Text[] }[];
}

/**
 * The key type makes the compiler insist on exactly these two documents: a missing one or an extra
 * one is a type error. As an example of the path to a text,
 * documents.policy.sections[1].heading[1] is '2. Your account'.
 */
export const documents: Record<'policy' | 'privacy', Document> = {
  policy: {
    title: ['用户服务协议', 'Terms of Service'],
    sections: [
      {
        heading: ['一、欢迎', '1. Welcome'],
        paragraphs: [
          [
            '登录游戏即表示您同意本协议。如果不同意，请不要登录，也请告诉我们为什么。',
            'By logging in you agree to these terms. If you do not, please do not log in, and tell us why.',
          ],
          ['未满十八周岁的玩家，请先取得监护人的同意。', 'If you are under eighteen, please ask a parent or guardian first.'],
        ],
      },
      {
        heading: ['二、您的账号', '2. Your account'],
        paragraphs: [
          [
            '账号由您保管。请不要出借、出售或与他人共用。',
            'Your account is yours to look after. Please do not lend, sell or share it.',
          ],
          ['您可以随时停止游戏，并要求删除账号。', 'You may stop playing at any time and have your account deleted.'],
        ],
      },
      {
        heading: ['三、友好相处', '3. Be a good neighbour'],
        paragraphs: [
          [
            '请勿使用外挂，请勿辱骂他人，请勿故意挂机。怪物可以脾气不好，玩家不行。',
            'No cheats, no insults, no idling on purpose. Monsters may be grumpy, players may not.',
          ],
          ['违反规则的账号可能被暂停或关闭。', 'Accounts that break these rules may be paused or closed.'],
        ],
      },
      {
        heading: ['四、购买', '4. Purchases'],
        paragraphs: [
          [
            '游戏可以免费游玩。部分道具需要付费，价格会在购买前显示。',
            'The game is free to play. Some items cost real money, and the price is always shown first.',
          ],
          ['宝箱内容的概率可在宝箱说明中查看。', 'The odds of every chest can be read in its description.'],
        ],
      },
      {
        heading: ['五、服务变更', '5. Changes'],
        paragraphs: [
          [
            '我们会不断改进游戏，骰子和怪物的数值可能调整。重要变更会提前公告。',
            'We keep improving the game, so dice and monsters may change. Important changes are announced beforehand.',
          ],
        ],
      },
    ],
  },
  privacy: {
    title: ['隐私政策', 'Privacy Policy'],
    sections: [
      {
        heading: ['一、我们收集什么', '1. What we collect'],
        paragraphs: [
          [
            '账号名称、昵称和游戏进度：没有它们，您每次都要从头开始。',
            'Your account, your nickname and your progress: without them you would start over every time.',
          ],
          [
            '经您同意后，设备信息和操作日志：用来保护账号和查找故障。',
            'With your consent, device information and logs: to protect your account and to find faults.',
          ],
        ],
      },
      {
        heading: ['二、我们如何使用', '2. What we use it for'],
        paragraphs: [
          [
            '只用于运行游戏、保护账号和回复您的反馈。我们不出售您的信息。',
            'To run the game, to protect your account and to answer you. We never sell your data.',
          ],
        ],
      },
      {
        heading: ['三、保存多久', '3. How long we keep it'],
        paragraphs: [
          [
            '只要账号存在就会保存。账号删除后，信息也会删除。',
            'As long as your account exists. When it is deleted, so is the data.',
          ],
        ],
      },
      {
        heading: ['四、您的权利', '4. Your rights'],
        paragraphs: [
          [
            '您可以查看、更正或删除自己的信息，也可以随时收回同意。请在设置中联系我们。',
            'You may see, correct or delete your data, and take back your consent at any time. Write to us from the settings.',
          ],
        ],
      },
    ],
  },
};

/** Words banned from chat and names. A banned word may be part of a harmless one, so the list stays short and clear. */
export const bannedWords = [
  '傻逼',
  '傻b',
  '操你',
  '草泥马',
  '去死',
  '妈的',
  '他妈',
  '王八蛋',
  '混蛋',
  '婊子',
  '贱人',
  '白痴',
  '脑残',
  '畜生',
  '狗日',
  '滚蛋',
  '废物',
  '垃圾人',
  '外挂出售',
  '代练',
  '刷钻石',
  '加微信',
  '加qq',
  '客服',
  '管理员',
  '官方',
  'fuck',
  'shit',
  'bitch',
  'asshole',
  'bastard',
  'cunt',
  'slut',
  'whore',
  'nigger',
  'faggot',
  'retard',
  'moron',
  'kill yourself',
  'gamemaster',
  'admin',
];
