import {useReducer} from 'react';
import {type IntlShape, useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {parseDate} from '#/core/time/dates';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetMatches} from '#/matchmaking/data/match/hooks';
import type {Match} from '#/matchmaking/data/match/types';
import {useGetMatchHistoryByCompetition} from '#/stats/data/history/competition';
import type {Championship} from '#/tournaments/data/championship/types';
import {Row} from '#/tournaments/joining/layout';
import {ROW_INSET, SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {SpaceBetweenRow} from '../parts';
import type {TabContent, TabProps, TabRow} from '../tabs';
import {useChampionship} from '../useChampionship';
import {FilterSheet, PhaseChips} from './FilterSheet';
import {
  chooseGroups,
  defaultPhase,
  type FilterEvent,
  isSameFilter,
  nextFilters,
  STATES_OF,
  sectionMatches,
} from './filter';
import {MatchPlaceholders} from './MatchCard';
import {MatchItem, MyMatchItem} from './MatchItem';

const Bar = styled(SpaceBetweenRow)`
  flex-wrap: wrap;
  gap: 0;
  padding: ${space.s} ${SCREEN_PADDING}px ${space.s} ${ROW_INSET}px;
`;

const Title = styled(Text)`
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

function SectionTitle({title, first}: {title: string; first?: Match}) {
  const {locale} = useIntl();
  const time = first?.startedAt ?? first?.schedule;
  return (
    <Title weight="bold">
      {title}
      {time && ` · ${formatDate(parseDate(time), 'day', locale)}`}
    </Title>
  );
}

function listMatches(
  matches: readonly Match[],
  championship: Championship | undefined,
  {formatMessage}: IntlShape,
) {
  const {groups} = chooseGroups(championship?.groups);
  const titleOf = (key: string | number) => {
    if (!groups.length) return formatMessage(sharedMessages.roundX, {number: key});
    const name = groups.find(({number}) => number === Number(key))?.name;
    return name
      ? formatMessage(sharedMessages[name])
      : formatMessage(sharedMessages.groupX, {group: key});
  };

  return sectionMatches(matches, groups.length ? 'group' : 'round').flatMap(
    ([key, list]): TabRow[] => [
      {
        key: `section ${key}`,
        kind: 'title',
        view: <SectionTitle title={titleOf(key)} first={list[0]} />,
      },
      ...list.map(match => ({key: match.id, kind: 'match', view: <MatchItem match={match} />})),
    ],
  );
}

export function useMatchesTab({championshipId, isShown}: TabProps): TabContent {
  const intl = useIntl();
  const [filters, dispatch] = useReducer(nextFilters, {applied: {}});
  const userId = useAppSelector(selectCurrentUserId);
  const championship = useChampionship(championshipId);
  const usual = defaultPhase(championship?.status);
  const {state = usual, round, group, showMyMatches} = filters.applied;

  const all = useGetMatches(() => ({
    entityId: championshipId,
    entityType: 'championship' as const,
    state: STATES_OF[requireArg(isShown && !showMyMatches && state)],
    round,
    group,
  }));
  const isOwnAsked = isShown && showMyMatches && championship?.rankingType !== 'solo';
  const own = useGetMatchHistoryByCompetition(
    () => ({id: championshipId, type: 'championship', playerId: requireArg(isOwnAsked && userId)}),
    // The match that the user has just played belongs here at once.
    {pagination: {pageSize: 20}, staleTime: 0},
  );

  /** Applying what is shown already loads it anew. */
  function send(event: FilterEvent) {
    const before = {state: usual, ...filters.applied};
    const after = {state: usual, ...nextFilters(filters, event).applied};
    if ((event.type === 'applied' || event.type === 'phaseChosen') && isSameFilter(before, after)) {
      all.reset();
      all.revalidate();
    }
    dispatch(event);
  }

  const hasChips = usual !== 'past' && !(filters.pending ?? filters.applied).showMyMatches;
  const header = championship && (
    <Bar>
      <Button rightIcon={appIcons.icon_filter} onPress={() => send({type: 'opened'})}>
        {intl.formatMessage(sharedMessages.filter)}
      </Button>
      {hasChips && (
        <Row style={{gap: sizing(1)}}>
          <PhaseChips phase={state} onChoose={phase => send({type: 'phaseChosen', phase})} />
        </Row>
      )}
      <FilterSheet championship={championship} filters={filters} send={send} />
    </Bar>
  );

  const list = showMyMatches ? own : all;
  return {
    // Where nothing can be asked for, there is nothing to show. Titles are rows of no page.
    loading: {...list, status: undefined, loadMore: () => list.loadMore()},
    header,
    rows: showMyMatches
      ? own.data?.map(({matchId}) => ({
          key: matchId,
          kind: 'ownMatch',
          view: <MyMatchItem matchId={matchId} />,
        }))
      : all.data && listMatches(all.data, championship, intl),
    // What is past only grows, at its top.
    followsRounds: showMyMatches || state !== 'past',
    // Pages come by time, and each has matches of every group.
    growsWithin: !showMyMatches && chooseGroups(championship?.groups).groups.length > 1,
    placeholder: <MatchPlaceholders />,
    empty: {title: intl.formatMessage(sharedMessages.nothingToShowAtTheMoment)},
  };
}
