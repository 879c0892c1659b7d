import type {NamedEntity} from './story';

export type PictureKind = 'avatar' | 'crest' | 'cover' | 'gameIcon' | 'gameArt' | 'map' | 'photo';

/** What a picture is of. The same id gives the same picture. */
type PictureSubject = Pick<NamedEntity, 'id' | 'picture'>;

/** The addresses of pictures. Each is drawn when it is first asked for. */
export class Pictures {
  /** What a record holds that has no picture. */
  readonly missing = '';

  constructor(private readonly origin: string) {}

  /** Leads nowhere. */
  get broken(): string {
    return `${this.origin}/pictures/gone.jpg`;
  }

  /** A player's face; square. */
  getAvatarUrl = (player: PictureSubject) => this.createUrl('avatar', player);
  /** Of a team, hub, organizer, tournament or league; square. */
  getCrestUrl = (owner: PictureSubject) => this.createUrl('crest', owner);
  /** Of anybody and anything; 1200 by 500. */
  getCoverUrl = (owner: PictureSubject) => this.createUrl('cover', owner);
  /** Square. */
  getGameIconUrl = (game: PictureSubject) => this.createUrl('gameIcon', game);
  /** An upright poster, 600 by 800. A game's wide picture is its `getCoverUrl`. */
  getGameArtUrl = (game: PictureSubject) => this.createUrl('gameArt', game);
  /** 640 by 360. */
  getMapUrl = (name: string) => this.createUrl('map', {id: name});
  /** For a post or a message; 1200 by 800. */
  getPhotoUrl = (id: string) => this.createUrl('photo', {id});

  private createUrl(kind: PictureKind, {id, picture}: PictureSubject): string {
    if (picture) return this[picture];
    return `${this.origin}/pictures/${kind}/${encodeURIComponent(id)}.jpg`;
  }
}
