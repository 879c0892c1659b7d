/*
 * Turns the word at the cursor into a list of suggestions. The word passes through a debounce and
 * then goes to the mention selector or to the emoji search, and a pressed option returns its
 * replacement text through `onSelect`. Both kinds share one list, so `isEmoji` decides on the key,
 * the replacement and the row of an option.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {UserAvatar} from '#/chat/screens/people/UserAvatar';
import {selectChannelName} from '#/chat/state/channels/sidebarChannels';
import type {WithChannelId} from '#/chat/state/ids';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import AutoCompleteOptions, {
  Option,
  OptionImage,
  OptionText,
} from '#/ui/autocomplete/AutoCompleteOptions';
import {isMentionWord} from '#/ui/autocomplete/isMentionWord';
import {Emoji, EmojiSize} from '#/ui/emoji/Emoji';
import {isEmoji, isEmojiWord, searchEmojiByAlias} from '#/ui/emoji/emojiLookups';
import type {EmojiEntry} from '#/ui/emoji/emojiSets';
import {type MentionOption, makeSelectChannelMentionsByQuery} from './mentionOptions';

const DEBOUNCE_MS = 300;

type Suggestion = MentionOption | EmojiEntry;

function useSuggestions(channelId: string, word: string): Suggestion[] {
  const debouncedWord = useDebouncedProp(word, DEBOUNCE_MS);
  // The debounced word might be outdated. Hide the options at once when the user finishes this word
  // or starts a word with another first character. Otherwise, pressing an option would replace the
  // wrong text.
  const query = debouncedWord[0] === word[0] ? debouncedWord : '';
  // `useState` calls the factory once and keeps the selector that it returns. A new selector on
  // each render would have no earlier result to reuse.
  const [selectMentions] = useState(makeSelectChannelMentionsByQuery);
  const mentions = useAppSelector(state => {
    const userId = selectCurrentUserId(state);
    return userId && isMentionWord(query)
      ? selectMentions(state, {query, channelId, userId})
      : undefined;
  });
  // `undefined` means that no mentions were searched. A mention without matches gives an empty
  // array, which `??` keeps, so it doesn't fall through to the emoji search.
  return mentions ?? (isEmojiWord(query) ? searchEmojiByAlias(query) : []);
}

type Props = WithChannelId & {
  /** The word at the cursor. */
  query: string;
  onSelect: (word: string) => void;
  onHide: () => void;
};

/** Suggests mentions or emoji for the word at the cursor. */
export function MessageInputAutocompleteOptions({channelId, query, onSelect, onHide}: Props) {
  // `isBestLast` depends on the word, because the mention selector puts its best match at the end,
  // while emoji keep the order of their search.
  return (
    <AutoCompleteOptions
      options={useSuggestions(channelId, query)}
      isBestLast={isMentionWord(query)}
      onHide={onHide}
      keyExtractor={option => (isEmoji(option) ? option.text : option.id)}
      onOptionPress={option => onSelect(isEmoji(option) ? option.text : option.value)}
      renderOption={({item}) =>
        isEmoji(item) ? (
          <Option>
            <OptionImage>
              <Emoji src={item.src} height={EmojiSize.ImageSize} />
            </OptionImage>
            <OptionText>{item.text}</OptionText>
          </Option>
        ) : (
          <MentionRow option={item} channelId={channelId} />
        )
      }
    />
  );
}

function MentionRow({
  option: {id, type, displayValue},
  channelId,
}: WithChannelId & {option: MentionOption}) {
  const {formatMessage} = useIntl();
  const channelName = useAppSelector(state => selectChannelName(state, {channelId})) ?? '';
  // Only rows of the type 'CHANNEL' show this text. Their id is "here" or "everyone", so one
  // comparison is enough.
  const description = id === 'here' ? sharedMessages.notifyHere : sharedMessages.notifyEveryone;
  return (
    <Option>
      {type === 'USER' && (
        <OptionImage>
          <UserAvatar userId={id} channelId={channelId} size={EmojiSize.ImageSize} />
        </OptionImage>
      )}
      <OptionText numberOfLines={1} style={{flexShrink: 1}}>
        <OptionText weight="bold">{displayValue}</OptionText>
        {type === 'CHANNEL' && ` ${formatMessage(description, {channelName})}`}
      </OptionText>
    </Option>
  );
}
