/*
 * Turns the nicknames of the others typing in a channel into one localized line, and optionally
 * reveals it in a strip that grows and shrinks. The store selector supplies the names, the
 * formatter picks the message, and the container animates its height by whether there is any text.
 */
import {type ReactNode, useEffect, useState} from 'react';
import {type IntlShape, useIntl} from 'react-intl';
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';
import type {WithChannelId} from '#/chat/state/ids';
import {makeSelectOthersComposingInChannelNicknames} from '#/chat/state/typing/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';

const STRIP_HEIGHT = sizing(10);

const TypingText = styled(Text).attrs({size: 'small', numberOfLines: 1})`
  flex-shrink: 1;
  color: ${white.mediumEmphasis};
`;

const AnimatedContainer = styled(Animated.View)`
  justify-content: center;
  overflow: hidden;
  padding: 0 ${space.m};
`;

/**
 * Returns undefined if nobody is typing. One to three people are listed, while four or more become
 * a single "several people" message.
 */
export function formatTypingText(nicknames: readonly (string | undefined)[], intl: IntlShape) {
  const {formatMessage} = intl;
  if (nicknames.length > 3) {
    const people = formatMessage(sharedMessages.severalPeople);
    return formatMessage(sharedMessages.messageComposingMore, {people});
  }
  // Unnamed people get a placeholder, so an empty variable below can only mean that there is no
  // such person. For example, `[undefined, 'Ana']` still gives the message for two.
  const [userA, userB, userC] = nicknames.map(
    name => name || formatMessage(sharedMessages.someone),
  );
  if (!userA) return undefined;
  if (!userB) return formatMessage(sharedMessages.messageComposingOne, {user: userA});
  return userC
    ? formatMessage(sharedMessages.messageComposingThree, {userA, userB, userC})
    : formatMessage(sharedMessages.messageComposingTwo, {userA, userB});
}

/** Shows who else is typing. With `isAnimated`, an animation makes room for the text. */
export function Composing({channelId, isAnimated = false}: WithChannelId & {isAnimated?: boolean}) {
  // React calls the factory once per mount, so the component keeps the same selector across
  // renders.
  const [selectTypingNicknames] = useState(makeSelectOthersComposingInChannelNicknames);
  const typingNicknames = useAppSelector(state => selectTypingNicknames(state, {channelId}));
  const text = formatTypingText(typingNicknames, useIntl());
  const typingText = text ? <TypingText testID="composingMessage">{text}</TypingText> : null;
  return isAnimated ? <ExpandingContainer>{typingText}</ExpandingContainer> : typingText;
}

function ExpandingContainer({children}: {children: ReactNode}) {
  const isOpen = Boolean(children);
  const height = useSharedValue(0);
  useEffect(() => {
    // Runs only when the strip opens or closes, so a change from one name to two doesn't restart
    // the animation. On closing, the text disappears at once and the empty strip then shrinks.
    height.set(withTiming(isOpen ? STRIP_HEIGHT : 0, {duration: 150}));
  }, [isOpen, height]);
  const style = useAnimatedStyle(() => ({height: height.get()}));
  return <AnimatedContainer style={style}>{children}</AnimatedContainer>;
}
