import {isEarlierArchiveId} from '#/chat/state/messages/archiveIds';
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
  /** Nothing was said between those that are held and those that are stored. */
  isGapless: boolean;
  /** What is shown begins with the channel's first message. */
  isComplete: boolean;
}

export const isOnlyStored = (stored: Stored): Bridged => ({
  stored,
  held: [],
  isGapless: true,
  isComplete: stored.isComplete,
});

/**
 * A reconnection empties the store. The reader keeps what they had, and their place in it, until
 * the pages that are loaded anew have reached back as far.
 */
export function bridgeGap(before: Bridged, stored: Stored): Bridged {
  const {hasPage, messages} = before.stored;
  const wasEmptied = !stored.hasPage && (hasPage || stored.messages.length === 0);
  // The first page may hold fewer than have come live.
  const hasShrunk = stored.hasPage && !hasPage && stored.messages.length < messages.length;
  const isNewGap = wasEmptied || hasShrunk;
  const known = isNewGap ? [...before.held, ...messages] : before.held;
  const ids = new Set(stored.messages.map(({id}) => id));
  const joint = known.findIndex(({id}) => ids.has(id));
  const [oldest] = ids;
  // What a page has left out was deleted.
  const held = (joint < 0 ? known : known.slice(0, joint)).filter(
    ({id}) => !isEarlierArchiveId(oldest ?? '', id),
  );
  if (stored.isComplete || (stored.hasPage && held.length === 0)) return isOnlyStored(stored);
  const isGapless = (!isNewGap && before.isGapless) || (stored.hasPage && joint >= 0);
  return {stored, held, isGapless, isComplete: before.isComplete};
}
