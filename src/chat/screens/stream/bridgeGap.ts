import type {Message} from '#/chat/state/messages/types';

/** What the store has of a channel. */
export interface Stored {
  /** Oldest first. */
  messages: readonly Message[];
  /** A page of history has come since the connection began. */
  hasPage: boolean;
  isComplete: boolean;
}

export interface Bridged {
  stored: Stored;
  /** Older than all that is stored: on screen before a reconnection, and not loaded again yet. */
  held: readonly Message[];
}

/**
 * A reconnection empties the store. The reader keeps what they had, and their place in it, until
 * the pages that are loaded anew have reached back as far.
 */
export function bridgeGap(before: Bridged, stored: Stored): Bridged {
  const {hasPage, messages} = before.stored;
  const wasEmptied = !stored.hasPage && (hasPage || stored.messages.length === 0);
  // The first page may hold fewer than have come live.
  const hasShrunk = stored.hasPage && !hasPage && stored.messages.length < messages.length;
  const held = wasEmptied || hasShrunk ? [...before.held, ...messages] : before.held;
  const oldest = stored.messages[0];
  if (stored.isComplete) return {stored, held: []};
  return {stored, held: oldest ? held.filter(({id}) => id < oldest.id) : held};
}
