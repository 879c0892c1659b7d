/*
 * Builds the content of a tournament's matches tab: the filter bar, the rows and the request
 * behind them. Each action of the player goes through `handleFilterEvent` into the reducer, and
 * only the applied filter reaches the request arguments, so a selection in the open sheet loads
 * nothing yet. Two requests are set up side by side, one for all matches and one for the user's
 * own, and `showMyMatches` decides which of them runs and supplies the rows. Until the player
 * chooses a phase, the tournament's status supplies it.
 */
import {useReducer} from 'react';
import {type IntlShape, useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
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
import {SpaceBetweenRow} from '../sharedComponents';
import type {TabContent, TabProps, TabRow} from '../tabs';
import {useChampionship} from '../useChampionship';
import {FilterSheet, PhaseChips} from './FilterSheet';
import {
  type FilterEvent,
  filtersReducer,
  getDefaultPhase,
  getFilterGroups,
  groupMatches,
  isSameFilter,
  STATES_BY_PHASE,
} from './filter';
import {MatchPlaceholders} from './MatchCard';
import {MatchItem, MyMatchItem} from './MatchItem';

const FilterBar = styled(SpaceBetweenRow)`
  flex-wrap: wrap;
  gap: 0;
  padding: ${space.s} ${SCREEN_PADDING}px ${space.s} ${ROW_INSET}px;
`;

const SectionTitleText = styled(Text)`
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

/**
 * The date comes from the first match of the section, by its actual start if there is one and
 * otherwise by its schedule. With neither, the title stands alone.
 */
function SectionTitle({title, firstMatch}: {title: string; firstMatch?: Match}) {
  const {locale} = useIntl();
  const time = firstMatch?.startedAt ?? firstMatch?.schedule;
  return (
    <SectionTitleText weight="bold">
      {title}
      {time && ` · ${formatDate(parseDate(time), 'day', locale)}`}
    </SectionTitleText>
  );
}

/** Creates the rows of the list: a title for each group or round, followed by its matches. */
function createMatchRows(
  matches: readonly Match[],
  championship: Championship | undefined,
  {formatMessage}: IntlShape,
) {
  // An empty list means that there is nothing to tell groups apart by, as with a single bracket.
  // Sections are then rounds. The titles and the grouping below both test the length of this list
  // and must keep agreeing, or a group number would be shown as a round.
  const {groups} = getFilterGroups(championship?.groups);
  const getSectionTitle = (key: string | number) => {
    if (!groups.length) return formatMessage(sharedMessages.roundX, {number: key});
    // Section keys can be strings or numbers, so the key is converted before the comparison. Plain
    // groups have no name and fall back to their number, while brackets get a translated name.
    const name = groups.find(({number}) => number === Number(key))?.name;
    return name
      ? formatMessage(sharedMessages[name])
      : formatMessage(sharedMessages.groupX, {group: key});
  };

  // The first match passed to the title is the first one in the order of `matches`, because
  // grouping keeps that order within a section.
  return groupMatches(matches, groups.length ? 'group' : 'round').flatMap(
    ([key, sectionMatches]): TabRow[] => [
      {
        key: `section ${key}`,
        kind: 'title',
        view: <SectionTitle title={getSectionTitle(key)} firstMatch={sectionMatches[0]} />,
      },
      ...sectionMatches.map(match => ({
        key: match.id,
        kind: 'match',
        view: <MatchItem match={match} />,
      })),
    ],
  );
}

export function useMatchesTab({championshipId, isShown}: TabProps): TabContent {
  const intl = useIntl();
  const [filters, dispatch] = useReducer(filtersReducer, {applied: {}});
  const userId = useAppSelector(selectCurrentUserId);
  const championship = useChampionship(championshipId);
  const defaultPhase = getDefaultPhase(championship?.status);
  // The default applies only while `state` is undefined. It isn't stored in the reducer, so it
  // follows the tournament's status when that changes.
  const {state = defaultPhase, round, group, showMyMatches} = filters.applied;

  // The hooks of both requests must run on each render, so the unused one is held back through its
  // arguments. Here the condition is falsy if the tab is hidden, the user's own matches are chosen
  // or no phase is known.
  const allMatches = useGetMatches(() => ({
    entityId: championshipId,
    entityType: 'championship' as const,
    state: STATES_BY_PHASE[skipIfMissing(isShown && !showMyMatches && state)],
    round,
    group,
  }));
  const shouldLoadOwnMatches = isShown && showMyMatches && championship?.rankingType !== 'solo';
  const ownMatches = useGetMatchHistoryByCompetition(
    () => ({
      id: championshipId,
      type: 'championship',
      playerId: skipIfMissing(shouldLoadOwnMatches && userId),
    }),
    // Always refetch, so that a match that the user has just played is included.
    {pagination: {pageSize: 20}, staleTime: 0},
  );

  /** Updates the filters. Applying the same filter again refetches the matches. */
  function handleFilterEvent(event: FilterEvent) {
    // The default is filled in on both sides so that choosing it explicitly counts as no change.
    // With the default `ongoing` and nothing applied, pressing the `ongoing` chip compares
    // `ongoing` with `ongoing` and refetches.
    const previousFilter = {state: defaultPhase, ...filters.applied};
    // The reducer is pure, so it can be run here to preview the result before `dispatch` runs it
    // for the state.
    const newFilter = {state: defaultPhase, ...filtersReducer(filters, event).applied};
    if (
      (event.type === 'applied' || event.type === 'phaseChosen') &&
      isSameFilter(previousFilter, newFilter)
    ) {
      // An unchanged filter leaves the request arguments as they were, so the refetch has to be
      // started by hand.
      allMatches.reset();
      allMatches.revalidate();
    }
    dispatch(event);
  }

  // While the sheet is open, its pending selection decides, so the chips disappear as soon as the
  // user's own matches are selected there, before the filter is applied.
  const hasChips = defaultPhase !== 'past' && !(filters.pending ?? filters.applied).showMyMatches;
  const header = championship && (
    <FilterBar>
      <Button rightIcon={appIcons.icon_filter} onPress={() => handleFilterEvent({type: 'opened'})}>
        {intl.formatMessage(sharedMessages.filter)}
      </Button>
      {hasChips && (
        <Row style={{gap: sizing(1)}}>
          <PhaseChips
            phase={state}
            onChoose={phase => handleFilterEvent({type: 'phaseChosen', phase})}
          />
        </Row>
      )}
      <FilterSheet
        championship={championship}
        filters={filters}
        onFilterEvent={handleFilterEvent}
      />
    </FilterBar>
  );

  const activeRequest = showMyMatches ? ownMatches : allMatches;
  return {
    // Remove the `status`, because an idle request would otherwise hide the empty state. Don't pass
    // the number of rows to `loadMore`, because that number includes the section titles.
    request: {...activeRequest, status: undefined, loadMore: () => activeRequest.loadMore()},
    header,
    rows: showMyMatches
      ? ownMatches.data?.map(({matchId}) => ({
          key: matchId,
          kind: 'ownMatch',
          view: <MyMatchItem matchId={matchId} />,
        }))
      : allMatches.data && createMatchRows(allMatches.data, championship, intl),
    // Past matches no longer change, so they aren't refetched after each round.
    shouldRefetchAfterRound: showMyMatches || state !== 'past',
    // Pages are sorted by time, so a later page can add matches to any of the groups.
    canInsertRows: !showMyMatches && getFilterGroups(championship?.groups).groups.length > 1,
    placeholder: <MatchPlaceholders />,
    empty: {title: intl.formatMessage(sharedMessages.nothingToShowAtTheMoment)},
  };
}
