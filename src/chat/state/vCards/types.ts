export const Show = {CHAT: 'chat', DND: 'dnd'} as const;

/** How the chat shows a user. */
export interface VCard {
  /** The avatar's address. */
  a?: string;
  /** The nickname. A card without one has not been loaded. */
  n?: string;
  /** The availability, one of `Show` as a rule. */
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
