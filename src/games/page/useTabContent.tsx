/*
 * Chooses what the shared list of the game page shows for each tab: the content above the rows,
 * the sections, the request behind them and the fallback for an empty list. The data is already
 * loaded by `useGamePage`, and this hook only arranges it. Player actions go back through
 * `setSortBy` and `selectTab`, which change the input for the next render.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {selectFeatureFlagValue} from '#/core/flags/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {StatusSelector} from '#/games/tournamentFilter/StatusSelector';
import {TournamentsTabFilters} from '#/games/tournamentFilter/TournamentsTabFilters';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ListedCampaign} from '#/missions/data/campaigns/metadata';
import type {ContentFallbackProps} from '#/ui/async/AsyncContent';
import type {Section} from '#/ui/async/AsyncSectionList';
import {ChipRow} from '#/ui/controls/ChipRow';
import {Discover} from './discover/Discover';
import {NoMissions} from './NoMissions';
import {groupCardsByDay, type TournamentCardData} from './tournamentCards';
import type {GamePageData, GameTab} from './useGamePage';

interface TabContent extends ContentFallbackProps {
  /** Shown above the rows. */
  topContent?: ReactNode;
  /**
   * Rows are either tournament cards or missions, because the tabs share one list. The cases below
   * don't mix the two kinds.
   */
  sections: Section<TournamentCardData | ListedCampaign>[];
}

/** Returns the content of the selected tab. All tabs of the page share one list. */
export function useTabContent(
  page: GamePageData,
  tab: GameTab,
  selectTab: (tab: GameTab) => void,
): TabContent {
  const {formatMessage, locale} = useIntl();
  const hasFilterSheet = useAppSelector(state =>
    selectFeatureFlagValue(state, {flagCode: 'MOBILE_DISCOVERY_FILTERS_UPDATE'}),
  );
  const {gameId, filter, sortBy, setSortBy, missions} = page;

  // Switching the tab alone isn't enough. If the player had last chosen finished tournaments, the
  // tab would open with those.
  function viewUpcomingForYou() {
    setSortBy('upcoming');
    selectTab('myTournaments');
  }

  // There is no default case, so a tab added to `GAME_TABS` needs its own case here.
  switch (tab) {
    case 'discover':
      // `Discover` draws everything itself, so the list has no sections. The request covers the
      // whole page, and its error is removed so that one failed request isn't reported as a
      // failure of the whole tab. `Discover` gets `page` and can read the state of each request
      // there.
      return {
        topContent: (
          <Discover
            page={page}
            onViewAllUpcomingForYou={viewUpcomingForYou}
            onViewAllUpcoming={() => selectTab('tournaments')}
          />
        ),
        sections: [],
        request: {...page.pageRequest, error: undefined},
        placeholder: null,
      };
    case 'tournaments':
      // While the filter is undefined, there is nothing to edit, so no filter bar is shown.
      // `page.search` is reported as loading during that time.
      return {
        topContent:
          filter &&
          (hasFilterSheet ? (
            <TournamentsTabFilters gameId={gameId} filter={filter} />
          ) : (
            <StatusSelector filter={filter} />
          )),
        sections: groupCardsByDay(page.foundTournaments, locale),
        request: page.search,
        empty: {title: formatMessage(sharedMessages.noTournaments)},
      };
    case 'myTournaments': {
      // The order matters: `selected` and `onSelect` use the index, with 0 for upcoming and 1 for
      // finished. The empty text uses the same label, so it names the chosen chip.
      const labels = [
        formatMessage(sharedMessages.upcoming),
        formatMessage(sharedMessages.finished),
      ];
      const selected = sortBy === 'past' ? 1 : 0;
      return {
        topContent: (
          <ChipRow
            labels={labels}
            selected={selected}
            onSelect={index => setSortBy(index ? 'past' : 'upcoming')}
          />
        ),
        sections: groupCardsByDay(page.ownTournaments, locale),
        request: page.memberships,
        empty: {
          title: formatMessage(sharedMessages.noXTournaments, {name: labels[selected]}),
          primaryButton: {
            title: formatMessage(sharedMessages.viewTournaments),
            onPress: () => selectTab('tournaments'),
          },
        },
      };
    }
    case 'missions':
      // Both sections are returned even if their lists are empty, so the number of sections
      // doesn't tell whether there are missions.
      return {
        sections: [
          {
            key: 'active',
            title: formatMessage(sharedMessages.active),
            data: missions.activeMissions,
          },
          {key: 'ongoing', title: formatMessage(sharedMessages.ongoing), data: missions.missions},
        ],
        request: missions.request,
        empty: <NoMissions gameId={gameId} />,
      };
  }
}
