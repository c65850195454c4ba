import { Currency, type Message } from '../protocol';
import { ArticleEntity } from '../tables';
import { ClientObject } from './store';
import { userInfo } from './userInfo';

/** The player's awakening materials, lowest item id first. */
export class DiceAwakeMaterialList extends ClientObject {
  list: ArticleEntity[] = [];

  init(entries: Message<'ArticleInfo'>[]): void {
    this.list = [];
    this.update(entries);
  }

  /** Counts are new totals; 0 removes the material. */
  update(entries: Message<'ArticleInfo'>[]): void {
    for (const entry of entries) {
      const held = this.getMaterial(entry.id);
      if (!entry.num) this.list = this.list.filter((one) => one !== held);
      else if (held) held.setArticleInfo(entry);
      else this.list.push(new ArticleEntity().setArticleInfo(entry));
    }
    this.list.sort((a, b) => a.id - b.id);
  }

  getMaterial(id: number): ArticleEntity | undefined {
    return this.list.find((entry) => entry.id === id);
  }
}

export const awakeMaterials = new DiceAwakeMaterialList();

/** How much of an item the player holds: currencies from the account, everything else as the server reported it. */
export function countHeld(id: number, reported = awakeMaterials.getMaterial(id)?.num ?? 0): number {
  if (id === Currency.gold) return userInfo.gold;
  if (id === Currency.diamond) return userInfo.diamond;
  return reported;
}

/** Whether the player can pay one awakening cost. */
export const isEnough = ({ id, num }: ArticleEntity): boolean => countHeld(id) >= num;

/** A cost together with what the server says the player holds. */
export class LevelupItem extends ArticleEntity {
  has = 0;

  get hasnum(): number {
    return countHeld(this.id, this.has);
  }
  get enough(): boolean {
    return this.hasnum >= this.num;
  }
}
