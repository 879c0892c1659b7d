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
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {selectAvatar} from '#/users/data/user/selectors';
import {useOpenFaction} from '../shared/FactionRow';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';
import {WithMark} from '../shared/WithMark';
import {Score} from './Score';
import {describeState} from './stateText';

const AVATAR_SIZE = sizing(12);
const SHRINK = {
  startHeight: AVATAR_SIZE,
  startWidth: AVATAR_SIZE,
  endX: 8,
  endY: 8,
  scaleTo: 0.66,
  extrapolate: 'clamp',
} as const;

const SCORED: unknown[] = [MatchState.Finished, MatchState.Ongoing, MatchState.ManualResult];
/** The teams are still being made. */
const FORMING: unknown[] = [MatchState.CaptainPick, MatchState.Substitution];

const Row = styled.View`
  flex-direction: row;
  justify-content: center;
`;
const Middle = styled.View`
  flex: 0 1 ${sizing(33)}px;
  min-height: ${AVATAR_SIZE}px;
  align-items: center;
  justify-content: center;
  align-self: flex-start;
`;
const Touch = styled.Pressable`
  flex: 1;
  min-width: ${sizing(16)}px;
  max-width: ${sizing(30)}px;
  align-items: center;
  gap: ${space.xs};
`;
const Name = styled(Text).attrs({size: 'small', numberOfLines: 1})`
  color: ${white.mediumEmphasis};
`;

/** A finished match may have been aborted or cancelled. */
function selectStanding(state: RootState, args: WithMatchId) {
  const match = selectMatch(state, args);
  return (match?.state === MatchState.Finished && match.status) || match?.state;
}

interface SideProps {
  faction: Faction;
  /** Whose avatar marks the faction, if they play in it without leading it. */
  userId?: string;
  progress: SharedValue<number>;
  onPress?: (faction: Faction) => void;
}

function Side({faction, userId, progress, onPress}: SideProps) {
  const member = userId === faction.leader ? undefined : findMember(faction, userId);
  const avatar = useAppSelector(state =>
    userId === selectCurrentUserId(state)
      ? selectCurrentUserAvatar(state)
      : selectAvatar(state, {userId}),
  );
  const shrinking = useAnimatedStyle(() =>
    makeAnimatedTransform({animatedValue: progress.value, ...SHRINK}),
  );
  const fading = useAnimatedStyle(() => ({
    opacity: interpolate(progress.value, [0, 0.5], [1, 0], Extrapolation.CLAMP),
    transform: [{translateY: interpolate(progress.value, [0, 1], [0, -16], Extrapolation.CLAMP)}],
  }));
  return (
    <Touch accessibilityRole="button" disabled={!onPress} onPress={() => onPress?.(faction)}>
      <Animated.View style={shrinking}>
        <WithMark mark={member ? <Avatar src={avatar ?? member.avatar} size={sizing(6)} /> : null}>
          <Avatar src={faction.avatar} size={AVATAR_SIZE} />
        </WithMark>
      </Animated.View>
      <Animated.View style={[{maxWidth: '100%'}, fading]}>
        <Name>{faction.name}</Name>
      </Animated.View>
    </Touch>
  );
}

interface Props extends WithMatchId {
  /** From whose side the match is seen, if not from the player's own. */
  userId?: string;
  progress: SharedValue<number>;
}

/** Who plays against whom, and how it stands. */
export function TwoFactionHeader({matchId, userId, progress}: Props) {
  const intl = useIntl();
  const teams = useMatchSelector(selectMatchTeams, matchId);
  const state = useMatchSelector(selectStanding, matchId);
  const isFfa = useMatchSelector(selectMatchIsFFA, matchId);
  const rounds = useMatchSelector(selectMatchRoundsToPlay, matchId) ?? 1;
  const scheduledAt = useMatchSelector(selectMatchScheduledAt, matchId);
  const ownId = useAppSelector(selectCurrentUserId);
  const openFaction = useOpenFaction(matchId);
  if (!teams) return null;

  const {title, message} = describeState({state, isFfa, scheduledAt}, intl);
  const drawSide = (faction?: Faction | null) =>
    faction &&
    !isFfa && (
      <Side
        faction={faction}
        userId={state === MatchState.CaptainPick ? undefined : (userId ?? ownId)}
        progress={progress}
        // A bye has no players to show.
        onPress={FORMING.includes(state) || !faction.roster ? undefined : openFaction}
      />
    );

  return (
    <Row>
      {drawSide(teams.faction1)}
      <Middle>
        {!isFfa && SCORED.includes(state) ? (
          <Score matchId={matchId} />
        ) : (
          <>
            {title ? <BarTitle size={6}>{title}</BarTitle> : null}
            {message ? <Subtitle style={{textAlign: 'center'}}>{message}</Subtitle> : null}
            {rounds > 1 && (
              <Subtitle>{intl.formatMessage(sharedMessages.bestOf, {rounds})}</Subtitle>
            )}
          </>
        )}
      </Middle>
      {drawSide(teams.faction2)}
    </Row>
  );
}
