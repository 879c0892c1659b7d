import type {ReactNode} from 'react';
import {Pressable, StyleSheet} from 'react-native';
import {useOpenProfile} from '#/chat/screens/people/useOpenProfile';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {selectAvatar, selectNickname} from '#/chat/state/vCards/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {PRESS_IN_HIGHLIGHT_DELAY} from '#/ui/surfaces/CardActionArea';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {interaction, sizing, space, white} from '#/ui/theme/tokens';

const Header = styled.View`
  flex-direction: row;
  align-items: baseline;
  gap: ${space.s};
  margin-bottom: ${space.xxs};
`;

const Nickname = styled(Text).attrs({weight: 'bold', numberOfLines: 1})`
  flex-shrink: 1;
`;

/** The text next to the author's name: the time, or the status of an unsent message. */
export const HeaderLabel = styled(Text).attrs({size: 'small'})`
  flex-shrink: 0;
  color: ${white.mediumEmphasis};
`;

const styles = StyleSheet.create({
  row: {
    paddingVertical: sizing(0.5),
    paddingEnd: SCREEN_PADDING,
    paddingStart: SCREEN_PADDING + sizing(14),
  },
  firstInGroup: {marginTop: sizing(3), minHeight: sizing(11)},
  highlighted: {backgroundColor: interaction.hint(themeProps)},
  pressed: {backgroundColor: interaction.pressed(themeProps)},
  avatar: {position: 'absolute', top: sizing(0.5), start: SCREEN_PADDING},
});

function MessageAuthor({userId, children}: {userId: string; children: ReactNode}) {
  useEnsureVCard(userId);
  const avatar = useAppSelector(state => selectAvatar(state, {userId}));
  const nickname = useAppSelector(state => selectNickname(state, {userId}));
  const openProfile = useOpenProfile();
  const openAuthorProfile = () => openProfile(userId);
  return (
    <>
      <Pressable accessible={false} tabIndex={-1} onPress={openAuthorProfile} style={styles.avatar}>
        <Avatar src={avatar} size={sizing(10)} />
      </Pressable>
      <Header>
        <Nickname accessibilityRole="link" onPress={openAuthorProfile}>
          {nickname}
        </Nickname>
        {children}
      </Header>
    </>
  );
}

type Props = {
  from: string;
  /** Only set for the first row of a group, which also shows the author's name and avatar. */
  headerLabel?: ReactNode;
  isHighlighted?: boolean;
  onPress: () => void;
  children: ReactNode;
};

/** The common layout of stored and unsent messages. */
export const MessageRowLayout = ({from, headerLabel, isHighlighted, onPress, children}: Props) => (
  <Pressable
    // If the row were one accessible element, screen readers couldn't reach the links, pictures and
    // reactions inside.
    accessible={false}
    testID="message"
    unstable_pressDelay={PRESS_IN_HIGHLIGHT_DELAY}
    onPress={onPress}
    style={({pressed}) => [
      styles.row,
      headerLabel ? styles.firstInGroup : null,
      isHighlighted && styles.highlighted,
      pressed && styles.pressed,
    ]}
  >
    {headerLabel ? <MessageAuthor userId={from}>{headerLabel}</MessageAuthor> : null}
    {children}
  </Pressable>
);
