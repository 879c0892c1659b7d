import {useIntl} from 'react-intl';
import {requireArg} from '#/core/requests/requestArgsHooks';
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
import {listPlacements, ResultsPlacementHeader} from './Placements';
import {useRankings} from './useRankings';

export function useResultsTab({championshipId, isShown}: TabProps): TabContent {
  const {formatMessage} = useIntl();
  const {type, game, rankingType, status} = useChampionship(championshipId) ?? {};
  const isFfa = getChampionshipFormat(type).isFfa;
  const isPlaced = !isFfa && !hasGroupTables(type);

  const shown = () => requireArg(isShown && isPlaced && {championshipId});
  const pages = useGetPaginatedChampionshipResults(shown);
  const placed = useAppSelector(state =>
    isShown ? selectChampionshipResult(state, {championshipId}) : undefined,
  );
  const placedRows = placed && listPlacements(placed);
  // An earlier visit, a push or the winners' panel has brought rows that no page renews: one call
  // for all of them, where pages would be a hundred from every spectator.
  const isAhead = (placedRows?.length ?? 0) > (pages.data?.length ?? 0);
  const whole = useGetChampionshipResults(() => requireArg(isAhead && shown()), {staleTime: 0});
  const {loading, rankings, groups, selected, select} = useRankings({championshipId, isShown});

  const frame = {
    // Places are pushed, tables aren't.
    followsRounds: !isPlaced,
    placeholder: <PlaceholderRows pictureSize={sizing(6)} />,
    empty: {
      title: formatMessage(
        getMacroStatus(status) === 'upcoming'
          ? sharedMessages.noResultAvailableYet
          : sharedMessages.nothingToShowAtTheMoment,
      ),
    },
  };

  if (isPlaced) {
    return {
      ...frame,
      loading: isAhead ? whole : pages,
      columns: placed?.length ? <ResultsPlacementHeader isSolo={rankingType === 'solo'} /> : null,
      rows: placedRows,
    };
  }

  if (isFfa) {
    return {
      ...frame,
      loading,
      columns: rankings?.length ? <FFALeaderboardHeader game={game} /> : null,
      rows: rankings?.map(ranking => ({
        key: ranking.id,
        kind: 'ranking',
        view: <FFALeaderboardItem game={game} ranking={ranking} />,
      })),
    };
  }

  return {
    ...frame,
    loading,
    header: groups.length > 1 && <ChipRow labels={groups} selected={selected} onSelect={select} />,
    // It scrolls sideways as a whole, so it is one row. Its key tells the list that it has grown.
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
