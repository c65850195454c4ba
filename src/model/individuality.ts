/*
 * Turns three server replies into the lists of avatars, emotes, skins and badges. Each handler
 * replaces its lists whole, joining the ids in the reply to rows of the local tables, so nothing
 * from an earlier reply stays behind. Avatars and badges are small state objects that look up
 * their row on access, while emotes and skins are held as the table rows themselves. The shared
 * instances stay empty until their handler has run.
 */
import { type Reply, RewardState } from '../protocol';
import { DataBase, type ExpressionVo, type SkinVo } from '../tables';
import { AdvertisementCollection } from './featureEnums';
import { by } from './order';
import { ClientObject, copyFields } from './store';

/**
 * Sort key for an entry whose id has no table row: it goes behind the known ones of its group.
 */
const lastPlace = Number.MAX_SAFE_INTEGER;

export class PhotosVo {
  id = 0;
  ishas = 0;
  isuse = 0;
  /** 1 while it is new. */
  isred = 0;

  get photo() {
    return DataBase.getElementById('photo', this.id);
  }
}

/** The avatars, owned ones first. */
export class PhotoList extends ClientObject {
  photolist: PhotosVo[] = [];

  /**
   * With `ishas` 0, 1, 1 and table `sort` 1, 5, 2, the avatars end up in the order 2, 5, 1.
   */
  setInfo({ photolist }: Reply<'PHOTO_INFO'>): void {
    this.photolist = photolist
      .map((entry) => copyFields(new PhotosVo(), entry))
      .sort(
        by(
          (entry) => -entry.ishas,
          (entry) => entry.photo?.sort ?? lastPlace,
        ),
      );
  }
}

export const photoList = new PhotoList();

/** Emotes and battlefield skins, owned and not. */
export class IndividuationList extends ClientObject {
  faceList: ExpressionVo[] = [];
  unFaceList: ExpressionVo[] = [];
  /** Chat phrases, which everybody has. */
  wordFaceList: ExpressionVo[] = [];
  /** The equipped emotes, by slot. */
  useFace: (ExpressionVo | undefined)[] = [];
  skinList: SkinVo[] = [];
  unSkinList: SkinVo[] = [];
  useSkin = 0;
  /** Ids that are marked as new. */
  skinnew: number[] = [];
  facenew: number[] = [];

  setData(reply: Reply<'USER_INDIVIDUATION'>): void {
    const expressions = DataBase.getTableByName('expression');
    const faces = expressions.filter((row) => !row.emtype);
    this.wordFaceList = expressions.filter((row) => row.emtype);
    // Both emote lists keep the table's order, while `skinList` below follows the order of the ids
    // in the reply.
    this.faceList = faces.filter(({ id }) => reply.expressionlist.includes(id));
    this.unFaceList = faces.filter(({ id }) => !reply.expressionlist.includes(id));
    // An unknown id stays as undefined. Dropping it, as the next line does for skins, would move
    // later emotes to the wrong slot.
    this.useFace = reply.useexpression.map((id) => DataBase.getElementById('expression', id));
    this.skinList = reply.skinlist.flatMap((id) => DataBase.getElementById('skin', id) ?? []);
    this.unSkinList = DataBase.getTableByName('skin').filter(({ id }) => !reply.skinlist.includes(id));
    this.useSkin = reply.useskin;
    this.skinnew = reply.skinnew;
    this.facenew = reply.expressionnew;
  }

  /**
   * Chat phrases are not counted, because `setData` takes them out before it splits the emotes.
   */
  get totalFace(): number {
    return this.faceList.length + this.unFaceList.length;
  }
  get totalSkin(): number {
    return this.skinList.length + this.unSkinList.length;
  }
}

export const individuation = new IndividuationList();

/** The player's state of one badge of honour. */
export class HonorState {
  id = 0;
  /** A `RewardState`. */
  status = 0;
  hasnum = 0;

  get honor() {
    return DataBase.getElementById('honor', this.id);
  }
}

/** Unlike tasks, claimed badges stand before those still to earn. */
const honorOrder: number[] = [RewardState.ready, RewardState.claimed, RewardState.waiting];

export class HonorList extends ClientObject {
  list: HonorState[] = [];

  setInfo({ honorlist }: Reply<'HONOR_LIST'>): void {
    // While this advert slot is closed, badges with `isadvertising` 1 are left out of the list.
    const adverts = AdvertisementCollection.getAdOpen(AdvertisementCollection.COOPERATION_TIMES_ADD);
    // Filtering comes before copying because `HonorState` declares no `isadvertising`. Ready
    // badges rank 0, claimed 1 and waiting 2; the table's `sort` decides between equals.
    this.list = honorlist
      .filter((entry) => adverts || entry.isadvertising !== 1)
      .map((entry) => copyFields(new HonorState(), entry))
      .sort(
        by(
          (entry) => honorOrder.indexOf(entry.status),
          (entry) => entry.honor?.sort ?? lastPlace,
        ),
      );
  }
}

export const honorList = new HonorList();
