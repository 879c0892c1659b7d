/*
 * Shows the two factions at the top of the match room, with the score or texts about the match
 * between them. The match comes from the store, and its status or state decides what the middle
 * shows, whether a faction can be opened, whether a member can get a badge and what is announced.
 * The caller owns `progress`, which shrinks the avatars and fades out the names while the header
 * collapses. In a free-for-all match, the factions and the score are left out and just the texts
 * remain.
 */
import {useIntl} from 'react-intl';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserAvatar, selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {findMember} from '#/matchmaking/data/match/factions';
import {
  selectMatch,
  selectMatchIsFFA,
  selectMatchRoundsToPlay,
  selectMatchScheduledAt,
  selectMatchTeams,
} from '#/matchmaking/data/match/selectors';
import {type Faction, MatchState} from '#/matchmaking/data/match/types';
import {BarTitle} from '#/navigation/header/TranslatedHeaderTitle';
import {Avatar} from '#/ui/avatar/Avatar';
import {makeAnimatedTransform} from '#/ui/header/makeAnimatedTransform';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {selectAvatar} from '#/users/data/user/selectors';
import {AvatarWithBadge} from '../shared/AvatarWithBadge';
import {useOpenFaction} from '../shared/FactionRow';
import {useHasChanged} from '../shared/useHasChanged';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';
import {getStateTexts} from './getStateTexts';
import {Score} from './Score';

const AVATAR_SIZE = sizing(12);
/**
 * `as const` keeps `clamp` a literal type. As a plain `string`, it could be rejected where a fixed
 * set of words is expected.
 */
const AVATAR_SHRINK = {
  startHeight: AVATAR_SIZE,
  startWidth: AVATAR_SIZE,
  endX: 8,
  endY: 8,
  scaleTo: 0.66,
  extrapolate: 'clamp',
} as const;

/**
 * The lists are typed as `unknown[]` so that `includes` accepts a status, a state or undefined
 * without a cast. Canceled and aborted matches aren't listed here, so they show texts instead of a
 * score.
 */
const SCORED_STATES: unknown[] = [MatchState.Finished, MatchState.Ongoing, MatchState.ManualResult];
/** The states that nothing else in the match room announces to screen reader users. */
const ANNOUNCED_STATES: unknown[] = [
  ...[MatchState.Configuring, MatchState.Ongoing, MatchState.Paused, MatchState.ManualResult],
  ...[MatchState.Finished, MatchState.Cancelled, MatchState.Aborted],
];
/** The teams aren't complete in these states, so their players can't be viewed yet. */
const TEAM_FORMING_STATES: unknown[] = [MatchState.CaptainPick, MatchState.Substitution];

const Row = styled.View`
  flex-direction: row;
  justify-content: center;
`;
/**
 * The middle can shrink but doesn't grow, so the factions share the remaining width. It is as high
 * as an avatar and aligned to the top, which centers its content beside the avatars rather than
 * beside the avatars and names together.
 */
const Middle = styled.View`
  flex: 0 1 ${sizing(33)}px;
  min-height: ${AVATAR_SIZE}px;
  align-items: center;
  justify-content: center;
  align-self: flex-start;
`;
/**
 * Both factions grow equally between the same limits, which keeps the middle centered when one
 * name is longer than the other.
 */
const FactionButton = styled.Pressable`
  flex: 1;
  min-width: ${sizing(16)}px;
  max-width: ${sizing(30)}px;
  align-items: center;
  gap: ${space.xs};
`;
const Name = styled(Text).attrs({size: 'small', numberOfLines: 1})`
  color: ${white.mediumEmphasis};
`;

/**
 * Returns the match's state. If the match is finished, returns its status instead, because only the
 * status shows whether the match was canceled or aborted.
 */
function selectStatusOrState(state: RootState, args: WithMatchId) {
  const match = selectMatch(state, args);
  // `FINISHED` with the status `CANCELLED` gives `CANCELLED`, while `ONGOING` is returned whatever
  // the status is. A finished match without a status falls back to its state, and a missing match
  // gives undefined.
  return (match?.state === MatchState.Finished && match.status) || match?.state;
}

interface HeaderFactionProps {
  faction: Faction;
  userId?: string;
  progress: SharedValue<number>;
  /**
   * Without this handler, the faction's button is disabled.
   */
  onPress?: (faction: Faction) => void;
}

/**
 * Shows a faction's avatar and name. If the user plays in the faction but doesn't lead it, the
 * user's avatar is shown as a badge.
 */
function HeaderFaction({faction, userId, progress, onPress}: HeaderFactionProps) {
  const markedMember = userId === faction.leader ? undefined : findMember(faction, userId);
  // The signed-in user's avatar comes from the account, and another player's from the loaded user
  // data. If neither has one, the badge falls back to the avatar in the roster.
  const userAvatar = useAppSelector(state =>
    userId === selectCurrentUserId(state)
      ? selectCurrentUserAvatar(state)
      : selectAvatar(state, {userId}),
  );
  const avatarStyle = useAnimatedStyle(() =>
    makeAnimatedTransform({animatedValue: progress.value, ...AVATAR_SHRINK}),
  );
  // The name is gone halfway through the collapse, but keeps moving until the end. At 0.25, its
  // opacity is 0.5 and it has moved up by 4. At 0.5, the opacity is 0 and the distance 8. Clamping
  // keeps values outside the range from moving the name further.
  const nameStyle = useAnimatedStyle(() => ({
    opacity: interpolate(progress.value, [0, 0.5], [1, 0], Extrapolation.CLAMP),
    transform: [{translateY: interpolate(progress.value, [0, 1], [0, -16], Extrapolation.CLAMP)}],
  }));
  return (
    <FactionButton
      accessibilityRole="button"
      disabled={!onPress}
      onPress={() => onPress?.(faction)}
    >
      <Animated.View style={avatarStyle}>
        <AvatarWithBadge
          badge={
            markedMember ? (
              <Avatar src={userAvatar ?? markedMember.avatar} size={sizing(6)} />
            ) : null
          }
        >
          <Avatar src={faction.avatar} size={AVATAR_SIZE} />
        </AvatarWithBadge>
      </Animated.View>
      <Animated.View style={[{maxWidth: '100%'}, nameStyle]}>
        <Name>{faction.name}</Name>
      </Animated.View>
    </FactionButton>
  );
}

interface Props extends WithMatchId {
  /** This player's avatar is shown as a badge on their faction. Defaults to the signed-in user. */
  userId?: string;
  /**
   * Runs from 0, where avatars and names are fully shown, to 1, where the header is collapsed.
   */
  progress: SharedValue<number>;
}

/** Shows both factions and, between them, the match's score, state or date. */
export function TwoFactionHeader({matchId, userId, progress}: Props) {
  const intl = useIntl();
  const teams = useMatchSelector(selectMatchTeams, matchId);
  const state = useMatchSelector(selectStatusOrState, matchId);
  const isFfa = useMatchSelector(selectMatchIsFFA, matchId);
  // An unknown number of rounds counts as one, which hides the "best of" text.
  const rounds = useMatchSelector(selectMatchRoundsToPlay, matchId) ?? 1;
  const scheduledAt = useMatchSelector(selectMatchScheduledAt, matchId);
  const currentUserId = useAppSelector(selectCurrentUserId);
  const openFaction = useOpenFaction(matchId);
  const {title, message} = getStateTexts({state, isFfa, scheduledAt}, intl);
  const hasStateChanged = useHasChanged(state);
  // The state in which the match room opens isn't announced, just later changes to one of the
  // listed states. The hook gets false or an empty value when there is nothing to say, because
  // React requires hooks to be called on each render.
  useScreenReaderAnnouncement(hasStateChanged && ANNOUNCED_STATES.includes(state) && message);
  // This return must stay below the hooks. Otherwise their number would change once the teams are
  // loaded, and React would throw an error.
  if (!teams) return null;

  // Called as a plain function, not used as a component. A component defined here would be a new
  // type on each render, so React would mount the factions again each time.
  const renderFaction = (faction?: Faction | null) => {
    if (!faction || isFfa) return null;
    // A faction without a roster stands for a missing opponent, so there are no players to show.
    const canOpenFaction = Boolean(faction.roster) && !TEAM_FORMING_STATES.includes(state);
    // During the captain pick, no user is passed on, so that no badge is chosen by user ID while
    // the teams are still forming. Otherwise, the `userId` from the props takes precedence over
    // the signed-in user.
    return (
      <HeaderFaction
        faction={faction}
        userId={state === MatchState.CaptainPick ? undefined : (userId ?? currentUserId)}
        progress={progress}
        onPress={canOpenFaction ? openFaction : undefined}
      />
    );
  };

  // The texts use a conditional with null because React Native throws an error for an empty string
  // outside a text component. A status such as `CANCELLED` leads to the texts even though the
  // match's state is `FINISHED`.
  return (
    <Row>
      {renderFaction(teams.faction1)}
      <Middle>
        {!isFfa && SCORED_STATES.includes(state) ? (
          <Score matchId={matchId} />
        ) : (
          <>
            {title ? (
              <BarTitle isScreenTitle size={6}>
                {title}
              </BarTitle>
            ) : null}
            {message ? <Subtitle style={{textAlign: 'center'}}>{message}</Subtitle> : null}
            {rounds > 1 && (
              <Subtitle>{intl.formatMessage(sharedMessages.bestOf, {rounds})}</Subtitle>
            )}
          </>
        )}
      </Middle>
      {renderFaction(teams.faction2)}
    </Row>
  );
}
