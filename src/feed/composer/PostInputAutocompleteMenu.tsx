import {type Ref, useImperativeHandle, useRef} from 'react';
import {createTextMatcher} from '#/core/createTextMatcher';
import {Option, OptionImage, OptionText} from '#/ui/autocomplete/AutoCompleteOptions';
import {isMentionWord} from '#/ui/autocomplete/isMentionWord';
import QueryAwareAutocompleteOptions from '#/ui/autocomplete/QueryAwareAutocompleteOptions';
import {Avatar} from '#/ui/avatar/Avatar';
import {Emoji, EmojiSize} from '#/ui/emoji/Emoji';
import {isEmoji, isEmojiWord, searchEmojiByAlias} from '#/ui/emoji/emojiLookups';
import type {EmojiEntry} from '#/ui/emoji/emojiSets';
import {searchPlayers} from '#/users/data/search/api';
import type {SearchPage} from '#/users/data/search/types';

type Player = {id: string; nickname: string; avatar?: string};
type Suggestion = EmojiEntry | Player;

async function fetchSuggestions(word: string): Promise<Suggestion[]> {
  if (isEmojiWord(word)) return searchEmojiByAlias(word);
  const {data} = await searchPlayers(`nickname:${word.slice(1)}`);
  const {results} = (data as {payload?: SearchPage}).payload ?? {};
  return (results ?? []).flatMap(({guid, id = guid, nickname, avatar}) =>
    id && nickname ? {id: guid ?? id, nickname, avatar} : [],
  );
}

export interface AutocompleteMenuHandle {
  /** Replaces an incomplete mention by its best match. Returns whether there was one. */
  completeMention(): boolean;
}

/**
 * Returns the best match for the typed mention. Returns undefined if the mention is already
 * complete. The suggestions can belong to an earlier word.
 */
export function findBestPlayer(
  word: string,
  suggestions: readonly Suggestion[],
): Player | undefined {
  if (!isMentionWord(word)) return undefined;
  const name = word.slice(1);
  const matchesName = createTextMatcher(name);
  const players = suggestions.filter(
    (option): option is Player => !isEmoji(option) && matchesName(option.nickname),
  );
  return players.some(({nickname}) => nickname === name) ? undefined : players[0];
}

type Props = {
  /** The word at the cursor. */
  query: string;
  onEmojiPress: (emoji: EmojiEntry) => void;
  onMentionPress: (player: Player) => void;
  onHide: () => void;
  ref?: Ref<AutocompleteMenuHandle>;
};

/** Suggests emoji or players for the word at the cursor. */
export function PostInputAutocompleteMenu({
  query,
  onEmojiPress,
  onMentionPress,
  onHide,
  ref,
}: Props) {
  // Show suggestions only while the cursor is in an emoji code or a mention. In any other word,
  // pressing an outdated suggestion would replace that word.
  const canSearch = isEmojiWord(query) || (isMentionWord(query) && query.length > 1);
  const suggestions = useRef<readonly Suggestion[]>([]);
  useImperativeHandle(ref, () => ({
    completeMention() {
      const player = findBestPlayer(query, suggestions.current);
      if (player) onMentionPress(player);
      return Boolean(player);
    },
  }));
  return (
    <QueryAwareAutocompleteOptions
      ref={suggestions}
      query={canSearch ? query : ''}
      onHide={onHide}
      request={fetchSuggestions}
      keyExtractor={option => (isEmoji(option) ? option.text : option.id)}
      onOptionPress={option => (isEmoji(option) ? onEmojiPress(option) : onMentionPress(option))}
      renderOption={({item}) => (
        <Option>
          <OptionImage>
            {isEmoji(item) ? (
              <Emoji src={item.src} height={EmojiSize.ImageSize} />
            ) : (
              <Avatar src={item.avatar} size={EmojiSize.ImageSize} />
            )}
          </OptionImage>
          <OptionText numberOfLines={1}>{isEmoji(item) ? item.text : item.nickname}</OptionText>
        </Option>
      )}
    />
  );
}
