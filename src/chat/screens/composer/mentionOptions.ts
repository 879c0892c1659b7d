import type {RootState} from '#/app/rootReducer';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '#/chat/state/ids';
import {chatPermissions, makeSelectHasChannelPermissions} from '#/chat/state/rooms/permissions';
import {selectChannelUserIds} from '#/chat/state/rooms/selectors';
import {selectVCards} from '#/chat/state/vCards/selectors';
import {createTextMatcher} from '#/core/createTextMatcher';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {isMentionWord} from '#/ui/autocomplete/isMentionWord';

export interface MentionOption {
  /** A user's id, "here" or "everyone". */
  id: string;
  type: 'USER' | 'CHANNEL';
  displayValue: string;
  /** The text that replaces the typed word. */
  value: string;
}

const MAX_OPTIONS = 5;
const GROUP_MENTIONS = ['here', 'everyone'];
const selectCanMentionGroups = makeSelectHasChannelPermissions([
  chatPermissions.CHAT_MNT_HERE,
  chatPermissions.CHAT_MNT_EVERYONE,
]);

/** `query` is the typed word with its "@", and `userId` is the user who is typing. */
type MentionQuery = WithChannelId & WithUserId & {query: string};

/**
 * Creates a selector for the members whose name matches the query, followed by "@here" and
 * "@everyone". The members are in reverse order, because the end of the list is nearest to the text
 * field.
 */
export const makeSelectChannelMentionsByQuery = () =>
  createStableSelector(
    [
      (state: RootState, mentionQuery: MentionQuery) =>
        selectCanMentionGroups(state, {memberId: makeMemberRecordId(mentionQuery)}),
      (state: RootState, mentionQuery: MentionQuery) => selectChannelUserIds(state, mentionQuery),
      selectVCards,
      (_: RootState, {query}: MentionQuery) => query.slice(1),
    ],
    (canMentionGroup, userIds, vCards, term) => {
      const matchesQuery = createTextMatcher(term);
      const options = GROUP_MENTIONS.filter((id, i) => canMentionGroup[i] && matchesQuery(id)).map(
        (id): MentionOption => ({id, type: 'CHANNEL', displayValue: `@${id}`, value: `@${id}`}),
      );
      for (const id of userIds ?? []) {
        if (options.length === MAX_OPTIONS) break;
        const name = getOwn(vCards, id)?.n;
        if (name && matchesQuery(name)) {
          options.unshift({id, type: 'USER', displayValue: name, value: `@${name}`});
        }
      }
      return options;
    },
  );

/**
 * Returns the best option for the typed word, which is the last one in the list. Returns undefined
 * if the word is no mention, only an "@", or already a complete mention.
 */
export function findBestMention(
  state: RootState,
  mentionQuery: MentionQuery,
): MentionOption | undefined {
  const {query} = mentionQuery;
  const name = query.slice(1);
  if (!isMentionWord(query) || !name) return undefined;
  const vCards = selectVCards(state);
  const isComplete =
    GROUP_MENTIONS.includes(name) ||
    selectChannelUserIds(state, mentionQuery)?.some(id => getOwn(vCards, id)?.n === name);
  return isComplete ? undefined : makeSelectChannelMentionsByQuery()(state, mentionQuery).at(-1);
}
