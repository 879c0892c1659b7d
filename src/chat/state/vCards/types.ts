export const Show = {CHAT: 'chat', DND: 'dnd'} as const;

/** A user's profile in the chat. */
export interface VCard {
  /** The URL of the avatar. */
  a?: string;
  /** The nickname. If it is missing, the vCard hasn't been loaded. */
  n?: string;
  /** The availability, which is normally one of the values of `Show`. */
  h?: string;
}

export type VCards = Record<string, VCard>;

export const makeVCard = ({
  avatar,
  nickname,
  show = Show.CHAT,
}: {
  avatar?: string;
  nickname?: string;
  show?: string;
}): VCard => ({a: avatar, n: nickname, h: show});
