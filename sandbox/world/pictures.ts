import type {Named} from './story';

export type PictureKind = 'avatar' | 'crest' | 'cover' | 'gameIcon' | 'gameArt' | 'map' | 'photo';

/** What a picture is of. The same id gives the same picture. */
type Subject = Pick<Named, 'id' | 'picture'>;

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
  avatar = (player: Subject) => this.address('avatar', player);
  /** Of a team, hub, organizer, tournament or league; square. */
  crest = (owner: Subject) => this.address('crest', owner);
  /** Of anybody and anything; 1200 by 500. */
  cover = (owner: Subject) => this.address('cover', owner);
  /** Square. */
  gameIcon = (game: Subject) => this.address('gameIcon', game);
  /** An upright poster, 600 by 800. A game's wide picture is its `cover`. */
  gameArt = (game: Subject) => this.address('gameArt', game);
  /** 640 by 360. */
  map = (name: string) => this.address('map', {id: name});
  /** For a post or a message; 1200 by 800. */
  photo = (id: string) => this.address('photo', {id});

  private address(kind: PictureKind, {id, picture}: Subject): string {
    if (picture) return this[picture];
    return `${this.origin}/pictures/${kind}/${encodeURIComponent(id)}.jpg`;
  }
}
