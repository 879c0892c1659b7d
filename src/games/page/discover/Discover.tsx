/*
 * Builds the tab from the page data: the hub, the player's upcoming championships, featured
 * tournaments, found tournaments and the shop. Sections without content are left out, but the shop
 * panel is always there. If the page data has nothing to offer, one more request decides whether
 * the empty state is needed.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectFeatureFlagValue} from '#/core/flags/selectors';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {createCardFromMembership, TournamentCard} from '#/games/page/tournamentCards';
import type {GamePageData} from '#/games/page/useGamePage';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useGetFeaturedRecommendations} from '#/tournaments/data/featured/hooks';
import {FeaturedTypes} from '#/tournaments/data/featured/types';
import {makeSelectSortedUpcomingChampionshipMembershipsByGame} from '#/tournaments/data/memberships/selectors';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {combineRequests} from '#/ui/async/loadingState';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {Carousel} from './Carousel';
import {FeaturedTournaments} from './FeaturedTournaments';
import {FEATURED_HUB, HubsSection, ShopPanel} from './promotions';

const MAX_UPCOMING = 4;
const MAX_TOURNAMENTS = 3;

const Cards = styled.View`
  gap: ${space.s};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

/**
 * The first callback belongs to the player's own championships, the second to the tournaments that
 * the search has found.
 */
type Props = {
  page: GamePageData;
  onViewAllUpcomingForYou: () => void;
  onViewAllUpcoming: () => void;
};

/** The "Discover" tab of a game's page. */
export function Discover({page, onViewAllUpcomingForYou, onViewAllUpcoming}: Props) {
  const {gameId, userId, search, foundTournaments, joinedMemberships, featured} = page;
  const {formatMessage} = useIntl();
  // React calls the passed factory once, on the first render, so this component keeps its own
  // memoized selector. Calling the factory in each render would start with an empty cache every
  // time.
  const [selectUpcoming] = useState(makeSelectSortedUpcomingChampionshipMembershipsByGame);
  const upcoming = useAppSelector(state => selectUpcoming(state, {userId, gameId}));
  // Both conditions are needed: the page must be that of the hub's game, and the flag must be on.
  const hasHubs = useAppSelector(
    state =>
      gameId === FEATURED_HUB.gameId &&
      Boolean(selectFeatureFlagValue(state, {flagCode: 'MOBILE_HUBS'})),
  );
  // Regional featured tournaments aren't counted here. While this is false, or the search is still
  // loading, skipIfMissing gets false below instead of the game id.
  const hasNothing = !hasHubs && !foundTournaments.length && !joinedMemberships.length;
  // Before showing the empty state, check whether any region has featured tournaments.
  const featuredAnywhere = useGetFeaturedRecommendations(() => ({
    game: skipIfMissing(hasNothing && !search.isLoading && gameId),
    type: [FeaturedTypes.Championship],
  }));
  // This is also true while the requests are still running, so the fallback gets their combined
  // state and a null placeholder.
  const isEmpty = hasNothing && !featuredAnywhere.data?.length;

  // With five upcoming championships the carousel shows four and the heading gets its button; with
  // exactly four there is no button. The list of found tournaments is cut to three, but its button
  // is shown even for a single one.
  return (
    <View>
      {isEmpty && (
        <ContentFallback
          request={combineRequests(search, featuredAnywhere)}
          placeholder={null}
          empty={{title: formatMessage(sharedMessages.nothingToShowAtTheMoment)}}
        />
      )}
      {hasHubs && <HubsSection />}
      {upcoming.length > 0 && (
        <>
          <SectionHeading
            endSlot={
              upcoming.length > MAX_UPCOMING && (
                <Button onPress={onViewAllUpcomingForYou}>
                  {formatMessage(sharedMessages.viewAll)}
                </Button>
              )
            }
          >
            {formatMessage(sharedMessages.upcomingForYou)}
          </SectionHeading>
          <Carousel items={upcoming.slice(0, MAX_UPCOMING).map(createCardFromMembership)}>
            {card => <TournamentCard card={card} />}
          </Carousel>
        </>
      )}
      <FeaturedTournaments gameId={gameId} featured={featured} />
      {foundTournaments.length > 0 && (
        <>
          <SectionHeading
            endSlot={
              <Button onPress={onViewAllUpcoming}>{formatMessage(sharedMessages.seeMore)}</Button>
            }
          >
            {formatMessage(sharedMessages.tournaments)}
          </SectionHeading>
          <Cards>
            {foundTournaments.slice(0, MAX_TOURNAMENTS).map(card => (
              <TournamentCard key={card.id} card={card} />
            ))}
          </Cards>
        </>
      )}
      <ShopPanel gameId={gameId} />
    </View>
  );
}
