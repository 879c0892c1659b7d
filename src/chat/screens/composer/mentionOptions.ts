import type {RootState} from '#/app/rootReducer';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '#/chat/state/ids';
import {chatPermissions, makeSelectHasChannelPermissions} from '#/chat/state/rooms/permissions';
import {selectChannelUserIds} from '#/chat/state/rooms/selectors';
import {selectVCards} from '#/chat/state/vCards/selectors';
import {createTextMatcher} from '#/core/createTextMatcher';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';

export interface MentionOption {
  /** A user's id, "here" or "everyone". */
  id: string;
  type: 'USER' | 'CHANNEL';
  displayValue: string;
  /** What takes the place of the typed word. */
  value: string;
}

const MOST = 5;
const GROUPS = ['here', 'everyone'];
const selectMayMention = makeSelectHasChannelPermissions([
  chatPermissions.CHAT_MNT_HERE,
  chatPermissions.CHAT_MNT_EVERYONE,
]);

/** The word with its "@", and who has typed it where. */
type Query = WithChannelId & WithUserId & {query: string};

/** Members whose name holds the word, the first one found nearest to the field; then the groups. */
export const makeSelectChannelMentionsByQuery = () =>
  createStableSelector(
    [
      (state: RootState, typist: Query) =>
        selectMayMention(state, {memberId: makeMemberRecordId(typist)}),
      (state: RootState, channel: Query) => selectChannelUserIds(state, channel),
      selectVCards,
      (_: RootState, {query}: Query) => query.slice(1),
    ],
    (mayMention, userIds, vCards, term) => {
      const isWanted = createTextMatcher(term);
      const options = GROUPS.filter((id, i) => mayMention[i] && isWanted(id)).map(
        (id): MentionOption => ({id, type: 'CHANNEL', displayValue: `@${id}`, value: `@${id}`}),
      );
      for (const id of userIds ?? []) {
        if (options.length === MOST) break;
        const name = getOwn(vCards, id)?.n;
        if (name && isWanted(name)) {
          options.unshift({id, type: 'USER', displayValue: name, value: `@${name}`});
        }
      }
      return options;
    },
  );
