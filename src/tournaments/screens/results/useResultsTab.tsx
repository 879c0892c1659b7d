import {useIntl} from 'react-intl';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  getChampionshipFormat,
  hasGroupTables,
} from '#/tournaments/data/championship/constants/formats';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import {
  useGetChampionshipResults,
  useGetPaginatedChampionshipResults,
} from '#/tournaments/data/results/hooks';
import {selectChampionshipResult} from '#/tournaments/data/results/selectors';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {ChipRow} from '#/ui/controls/ChipRow';
import {sizing} from '#/ui/theme/tokens';
import type {TabContent, TabProps} from '../tabs';
import {useChampionship} from '../useChampionship';
import {FFALeaderboardHeader, FFALeaderboardItem} from './FFALeaderboard';
import {GroupTable} from './GroupTable';
import {createPlacementRows, ResultsPlacementHeader} from './Placements';
import {useRankings} from './useRankings';

export function useResultsTab({championshipId, isShown}: TabProps): TabContent {
  const {formatMessage} = useIntl();
  const {type, game, rankingType, status} = useChampionship(championshipId) ?? {};
  const isFfa = getChampionshipFormat(type).isFfa;
  const hasPlacements = !isFfa && !hasGroupTables(type);

  const getResultsArgs = () => skipIfMissing(isShown && hasPlacements && {championshipId});
  const resultPages = useGetPaginatedChampionshipResults(getResultsArgs);
  const placements = useAppSelector(state =>
    isShown ? selectChampionshipResult(state, {championshipId}) : undefined,
  );
  const placementRows = placements && createPlacementRows(placements);
  // Rows that don't come from these pages, but from an earlier visit or a realtime event, would
  // stay outdated. Refetch all placements with one request instead of reloading up to a hundred
  // pages.
  const hasUnpagedRows = (placementRows?.length ?? 0) > (resultPages.data?.length ?? 0);
  const completeResults = useGetChampionshipResults(
    () => skipIfMissing(hasUnpagedRows && getResultsArgs()),
    {staleTime: 0},
  );
  const {request, rankings, groups, selected, setSelected} = useRankings({championshipId, isShown});

  const sharedContent = {
    // Refetch the tables of groups and free-for-all tournaments, because realtime events update
    // only placements.
    shouldRefetchAfterRound: !hasPlacements,
    placeholder: <PlaceholderRows pictureSize={sizing(6)} />,
    empty: {
      title: formatMessage(
        getMacroStatus(status) === 'upcoming'
          ? sharedMessages.noResultAvailableYet
          : sharedMessages.nothingToShowAtTheMoment,
      ),
    },
  };

  if (hasPlacements) {
    return {
      ...sharedContent,
      request: hasUnpagedRows ? completeResults : resultPages,
      columns: placements?.length ? (
        <ResultsPlacementHeader isSolo={rankingType === 'solo'} />
      ) : null,
      rows: placementRows,
    };
  }

  if (isFfa) {
    return {
      ...sharedContent,
      request,
      columns: rankings?.length ? <FFALeaderboardHeader game={game} /> : null,
      rows: rankings?.map(ranking => ({
        key: ranking.id,
        kind: 'ranking',
        view: <FFALeaderboardItem game={game} ranking={ranking} />,
      })),
    };
  }

  return {
    ...sharedContent,
    request,
    header: groups.length > 1 && (
      <ChipRow labels={groups} selected={selected} onSelect={setSelected} />
    ),
    // The table scrolls horizontally as a whole, so it is a single row of the list. Its key changes
    // when the table grows, so that the list renders it again.
    rows: rankings?.length
      ? [
          {
            key: `table ${selected} ${rankings.length}`,
            kind: 'table',
            view: <GroupTable rankings={rankings} />,
          },
        ]
      : [],
  };
}
