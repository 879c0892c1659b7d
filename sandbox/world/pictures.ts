import type {NamedEntity} from './story';

export type PictureKind = 'avatar' | 'crest' | 'cover' | 'gameIcon' | 'gameArt' | 'map' | 'photo';

/** The entity that a picture shows. The picture is generated from its `id`. */
type PictureSubject = Pick<NamedEntity, 'id' | 'picture'>;

/** Creates the URLs of pictures. The server draws each picture when it is requested. */
export class Pictures {
  /** The URL of entities without a picture. */
  readonly missing = '';

  constructor(readonly origin: string) {}

  /** A URL that returns 404, to test how the app handles broken pictures. */
  get broken(): string {
    return `${this.origin}/pictures/gone.jpg`;
  }

  /** Returns a square portrait. */
  getAvatarUrl = (player: PictureSubject) => this.createUrl('avatar', player);
  /** Returns the square logo of a team, hub, organizer, tournament or league. */
  getCrestUrl = (owner: PictureSubject) => this.createUrl('crest', owner);
  /** Returns a wide picture of 1200 × 500 pixels. */
  getCoverUrl = (owner: PictureSubject) => this.createUrl('cover', owner);
  /** Returns a square icon. */
  getGameIconUrl = (game: PictureSubject) => this.createUrl('gameIcon', game);
  /** Returns a poster of 600 × 800 pixels. For a wide picture of the game, use `getCoverUrl`. */
  getGameArtUrl = (game: PictureSubject) => this.createUrl('gameArt', game);
  /** Returns a picture of 640 × 360 pixels. */
  getMapUrl = (name: string) => this.createUrl('map', {id: name});
  /** Returns a photo of 1200 × 800 pixels for a post or message. */
  getPhotoUrl = (id: string) => this.createUrl('photo', {id});

  private createUrl(kind: PictureKind, {id, picture}: PictureSubject): string {
    if (picture) return this[picture];
    return `${this.origin}/pictures/${kind}/${encodeURIComponent(id)}.jpg`;
  }
}
