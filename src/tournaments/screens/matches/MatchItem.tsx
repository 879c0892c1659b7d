import {DateTime} from 'luxon';
import {useState} from 'react';
import {type IntlShape, useIntl} from 'react-intl';
import {useNow} from '#/core/hooks/useNow';
import {useAppSelector} from '#/core/store/hooks';
import {parseDate} from '#/core/time/dates';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getCurrentResult, summarizeManualResult} from '#/matchmaking/data/match/results';
import type {Match} from '#/matchmaking/data/match/types';
import {openMatchroom} from '#/navigation/openMatch';
import * as history from '#/stats/data/history/competition';
import {Subtitle} from '#/ui/text/TextBlock';
import {MatchCard} from './MatchCard';

function StartedAgo({time}: {time: string}) {
  const {formatMessage, locale} = useIntl();
  const base = DateTime.fromMillis(useNow());
  // `useNow` updates only once a minute. Without a limit, a match that has just started would seem
  // to start in the future.
  const start = DateTime.min(parseDate(time), base.minus({seconds: 1}));
  return (
    <Subtitle>
      {formatMessage(sharedMessages.startedDate, {date: start.toRelative({base, locale})})}
    </Subtitle>
  );
}

const formatMatchDate = (time: string | undefined, {locale}: IntlShape) =>
  time && formatDate(parseDate(time), 'dayAndTime', locale);

function getStatusProps({state, status, schedule, startedAt, finishedAt}: Match, intl: IntlShape) {
  // An aborted or canceled match can have the `state` "FINISHED". In that case, only its `status`
  // says that it was aborted or canceled.
  const finalState = state === 'FINISHED' ? status : state;
  if (finalState === 'CANCELLED')
    return {statusLabel: intl.formatMessage(sharedMessages.cancelled)};
  if (finalState === 'ABORTED') return {statusLabel: intl.formatMessage(sharedMessages.aborted)};
  if (state === 'FINISHED') return {overline: formatMatchDate(finishedAt, intl)};
  if (state === 'SCHEDULED') return {statusLabel: 'VS', overline: formatMatchDate(schedule, intl)};
  // Show no "VS" during the check-in, because the match might not take place.
  if (!state || state === 'CHECK_IN') return {};
  return {statusLabel: 'VS', overline: startedAt && <StartedAgo time={startedAt} />};
}

export function MatchItem({match}: {match: Match}) {
  const intl = useIntl();
  const manualResults = match.manualResult?.results;
  const result = getCurrentResult(match) ?? (manualResults && summarizeManualResult(manualResults));
  const factions = Object.entries(match.teams ?? {}).slice(0, 2);
  if (factions.length < 2) return null;

  // In a bye, a team advances without an opponent. Don't open the match room of a finished bye,
  // because the room is empty.
  const isFinishedBye =
    match.state === 'FINISHED' && factions.filter(([, faction]) => faction?.roster).length === 1;
  // In a match between two players, show the players' names instead of the names of their teams.
  const isDuel =
    match.teams?.faction1?.roster?.length === 1 &&
    factions.every(([, faction]) => faction?.roster?.[0]);
  const sides = factions.map(([key, faction]) => ({
    key,
    name: isDuel ? faction?.roster?.[0]?.nickname : faction?.name,
    avatar: faction?.avatar,
    score: result?.factions?.[key]?.score,
  }));

  return (
    <MatchCard
      {...getStatusProps(match, intl)}
      sides={sides}
      winner={result?.winner}
      onPress={isFinishedBye ? undefined : () => openMatchroom(match.id)}
    />
  );
}

/** Shows a match from the user's own match history. */
export function MyMatchItem({matchId}: {matchId: string}) {
  const intl = useIntl();
  const [selectSummary] = useState(history.makeSelectResultSummary);
  const {teams, winner, finishedAt} =
    useAppSelector(state => history.selectMatch(state, {matchId})) ?? {};
  const scores = useAppSelector(state => selectSummary(state, {matchId}));
  const sides = Object.entries(teams ?? {})
    .slice(0, 2)
    .map(([key, {name, avatar}]) => ({key, name, avatar, score: scores?.[key]?.score}));
  if (sides.length < 2) return null;

  return (
    <MatchCard
      overline={formatMatchDate(finishedAt, intl)}
      sides={sides}
      winner={winner}
      onPress={() => openMatchroom(matchId)}
    />
  );
}
