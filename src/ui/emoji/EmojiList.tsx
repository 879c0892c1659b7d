import {Fragment} from 'react';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {useEmojiKeyboard} from '#/ui/keyboard/EmojiKeyboardProvider';
import {KEYBOARD_TIMING} from '#/ui/keyboard/KeyboardProvider';
import Overline from '#/ui/text/Overline';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';
import {Emoji, EmojiSize} from './Emoji';
import {EMOJI_SECTIONS} from './emojiSets';
import {getEmojiName} from './getEmojiName';

const Scroller = styled.ScrollView`
  background-color: ${theme.base};
`;

const Title = styled(Overline)`
  margin: ${space.mc} ${space.m} ${space.xs};
  text-transform: uppercase;
`;

const Keys = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  margin: 0 ${space.xs};
`;

/**
 * Slightly less than an eighth of the row. Otherwise rounding could move the eighth key to the next
 * row.
 */
const Key = styled.TouchableOpacity`
  width: 12.49%;
  height: ${sizing(11)}px;
  align-items: center;
  justify-content: center;
`;

/** The keys of the emoji keyboard. They stay visible until the closing animation has ended. */
export function EmojiList({onEmojiPress}: {onEmojiPress?: (text: string) => void}) {
  const {isOpen} = useEmojiKeyboard();
  const wasRecentlyOpen = useDebouncedProp(isOpen, KEYBOARD_TIMING.duration);
  const {bottom} = useSafeAreaInsets();
  if (!isOpen && !wasRecentlyOpen) return null;
  return (
    <Scroller
      keyboardShouldPersistTaps="always"
      // A tap on an iPhone's status bar scrolls the page, unless two lists would react.
      scrollsToTop={false}
      contentContainerStyle={{paddingBottom: bottom}}
    >
      {EMOJI_SECTIONS.map(({title, emoji}) => (
        <Fragment key={title}>
          <Title role="heading" aria-level={2}>
            {title}
          </Title>
          <Keys>
            {emoji.map(({text, src}) => (
              <Key
                key={text}
                accessibilityRole="button"
                aria-label={getEmojiName(text)}
                onPress={() => onEmojiPress?.(text)}
              >
                <Emoji src={src} height={EmojiSize.ImageSize} />
              </Key>
            ))}
          </Keys>
        </Fragment>
      ))}
    </Scroller>
  );
}
