import {useIntl} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {useAppSelector} from '#/core/store/hooks';
import {formatTimeParts} from '#/core/time/durations';
import {selectDeviceTime} from '#/core/time/serverTime';
import {GameModeType} from '#/games/data/modes/types';
import {formatDate} from '#/l10n/dateTexts';
import {SafeFormattedMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {CountUp} from '#/matchmaking/bars/CountUp';
import {MATCH_CONSTANTS} from '#/matchmaking/data/match/constants';
import {MatchState} from '#/matchmaking/data/match/types';
import {
  selectIsFfa,
  selectOpponentFactionNickname,
  selectUserFactionName,
} from '#/matchmaking/data/userMatches/currentUserSelectors';
import type {UserMatch as Match} from '#/matchmaking/data/userMatches/types';
import {MatchCard, useModeOverline} from '#/stats/history/MatchCard';
import {Subtitle} from '#/ui/text/TextBlock';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

/**
 * Returns the opponent's name. A free-for-all match has several opponents, so its card shows the
 * name of the player's own team.
 */
const selectTeamName = (state: RootState, args: WithMatchId) =>
  selectIsFfa(state, args.matchId)
    ? selectUserFactionName(state, args)
    : selectOpponentFactionNickname(state, args);

/**
 * Returns both teams' names. Used if the player is a substitute, because the player's list of
 * matches doesn't tell which team a substitute belongs to.
 */
const getBothTeamNames = ({gameModeType, teams}: Match) =>
  gameModeType === GameModeType.Ffa
    ? undefined
    : [teams?.faction1?.name, teams?.faction2?.name].filter(Boolean).join(' · ');

function MatchStatusText({state, createdAt = '', schedule = ''}: Match) {
  const {locale} = useIntl();
  const start = useAppSelector(
    rootState => selectDeviceTime(rootState, Date.parse(createdAt)) || undefined,
  );
  if (state === MatchState.Ongoing) {
    return (
      <CountUp key={start} startFrom={start}>
        {(_days, hours, minutes, seconds) => formatTimeParts(hours, minutes, seconds)}
      </CountUp>
    );
  }
  const scheduledAt = Date.parse(schedule);
  if (state === MatchState.Scheduled && scheduledAt)
    return formatDate(scheduledAt, 'dateAndTime', locale);
  return <SafeFormattedMessage id={MATCH_CONSTANTS.STATES[state]?.messageKey} />;
}

/** A card for one of the player's ongoing or scheduled matches. */
export function UserMatch({match, onPress}: {match: Match; onPress: () => void}) {
  const {formatMessage} = useIntl();
  const teamName = useMatchSelector(selectTeamName, match.id);
  return (
    <MatchCard
      overline={useModeOverline(match)}
      title={
        match.title ||
        teamName ||
        getBothTeamNames(match) ||
        formatMessage(sharedMessages.matchroom)
      }
      subtitle={
        <Subtitle>
          <MatchStatusText {...match} />
        </Subtitle>
      }
      onPress={onPress}
    />
  );
}
