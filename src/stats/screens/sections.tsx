/*
 * Renders the sections of a player's stats page for one game: skill level, league, summary,
 * performance, maps and recent results. The sections read most of their data from the store by
 * player and game id, and send no requests themselves. The parent passes in the request states for
 * the two card sections and the list of matches. A section that lacks its configuration or rows
 * renders nothing, while the skill level and league rows show a placeholder value instead. Buttons
 * and cards lead to the screens with more detail.
 */
import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {
  selectUserLeagueDivisionTypeByGameAndRegion,
  selectUserLeagueImageByGameAndRegion,
  selectUserLeagueNameByGameAndRegion,
} from '#/hubs/data/leagues/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncContent} from '#/ui/async/AsyncContent';
import type {LoadingState} from '#/ui/async/loadingState';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {League} from '#/ui/media/League';
import {Level} from '#/ui/media/Level';
import ListContent from '#/ui/surfaces/ListContent';
import SecondaryNav from '#/ui/tabs/SecondaryNav';
import TextBlock from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {selectGameRegion, selectGameSkillLevel} from '#/users/data/user/selectors';
import {selectGameMainStatsLabels, selectStatsPrefsKeys} from '../data/config/selectors';
import {NO_VALUE} from '../data/formatStat';
import type {MatchHistory} from '../data/types';
import {selectGameStatsLifeTimeValues} from '../data/userStats/selectors';
import {UserMatchHistory} from '../history/UserMatchHistory';
import {MapStatsItem, useMapStats} from './maps';
import {CardList, PerformanceStatItem, StatGrid} from './StatCards';

/**
 * `id` is the player's id. `label` is the game's name, which is used in the titles of other
 * screens, for example "CS2 Match History".
 */
export type PlayerGame = {id: string; gameId: string; label: string};

/** How many maps and matches are shown before the player presses "Show more". */
const MAX_ROWS = 3;
/**
 * Shared by the level and league badges, so that the text of the two rows lines up.
 */
const BADGE_SIZE = sizing(12);

/**
 * Shows the player's level in this game. Both a missing level and level 0 give an empty badge
 * value of 0 and the `NO_VALUE` text, because the title tests for a truthy level.
 */
export function GameStatsSkillLevel({id, gameId}: PlayerGame) {
  const {formatMessage} = useIntl();
  const skillLevel = useAppSelector(state => selectGameSkillLevel(state, {userId: id, gameId}));
  return (
    <ListContent
      leftSlot={
        // Screen readers would otherwise announce the level twice.
        <View aria-hidden>
          <Level level={skillLevel ?? 0} size={BADGE_SIZE} />
        </View>
      }
      middleSlot={
        <TextBlock
          size="large"
          title={skillLevel ? formatMessage(sharedMessages.level, {skillLevel}) : NO_VALUE}
          subtitle={formatMessage(sharedMessages.skillLevel)}
        />
      }
    />
  );
}

/**
 * Shows the player's league in this game. The league is looked up by region as well as by game,
 * and the region comes from the player's own user data, so the name can appear only after both the
 * user and the leagues are in the store.
 */
export function GameStatsLeague({id, gameId}: PlayerGame) {
  const {formatMessage} = useIntl();
  const region = useAppSelector(state => selectGameRegion(state, {userId: id, gameId}));
  const leagueArgs = {userId: id, game: gameId, region};
  const type = useAppSelector(state =>
    selectUserLeagueDivisionTypeByGameAndRegion(state, leagueArgs),
  );
  // An empty name is treated like a missing one and shows `NO_VALUE`.
  const name = useAppSelector(state => selectUserLeagueNameByGameAndRegion(state, leagueArgs));
  const image = useAppSelector(state => selectUserLeagueImageByGameAndRegion(state, leagueArgs));
  return (
    <ListContent
      leftSlot={<League league={type} uri={image} size={BADGE_SIZE} />}
      middleSlot={
        <TextBlock
          size="large"
          title={name || NO_VALUE}
          subtitle={formatMessage(sharedMessages.league)}
        />
      }
    />
  );
}

/**
 * `data` is only tested for presence. It tells a failed first load from a failed refresh: with an
 * error and no data the cards are hidden, but with an error and older data they stay visible.
 */
type AsyncStatCardsProps = {request: LoadingState & {data?: unknown}};

/**
 * Shows an error instead of the cards if their request failed. Otherwise, the player would seem to
 * have no stats.
 */
const AsyncStatCards = ({request, children}: AsyncStatCardsProps & {children: ReactNode}) => (
  <AsyncContent request={request} data={!request.error || request.data ? children : undefined}>
    {cards => <CardList>{cards}</CardList>}
  </AsyncContent>
);

/**
 * Shows the lifetime values of the game's main stats. The configuration supplies the stat ids and
 * the stats request supplies the values, so the heading sits outside `AsyncStatCards` and stays
 * visible if only the values fail to load.
 */
export function GameStatsSummary({id, gameId, request}: PlayerGame & AsyncStatCardsProps) {
  const {formatMessage} = useIntl();
  const statIds = useAppSelector(state => selectGameMainStatsLabels(state, {gameId}));
  const values = useAppSelector(state =>
    selectGameStatsLifeTimeValues(state, {userId: id, gameId}),
  );
  // Without ids from the configuration there is nothing to label, so the heading is left out too.
  if (!statIds) return null;
  return (
    <View testID="SummaryHolder">
      <SectionHeading>{formatMessage(sharedMessages.summary)}</SectionHeading>
      <AsyncStatCards request={request}>
        <StatGrid gameId={gameId} statIds={statIds} values={values} />
      </AsyncStatCards>
    </View>
  );
}

/**
 * Shows one card per configured stat with its latest value, and opens the graph of that stat when
 * the card is pressed. `request` covers the match stats as a whole, so an error replaces the cards
 * together rather than one by one.
 */
export function GameStatsPerformance({
  id,
  gameId,
  label,
  request,
}: PlayerGame & AsyncStatCardsProps) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const statIds = useAppSelector(state => selectStatsPrefsKeys(state, {gameId}));
  if (!statIds) return null;
  // `PerformanceStatItem` calls this with the stat's id and label. The game's name is put in front
  // for the title, so "CS2" and "Kills" give "CS2 Kills".
  const openGraph = (defaultStatId: string, stat: string) =>
    navigation.navigate('PerformanceGraph', {id, gameId, defaultStatId, label: `${label} ${stat}`});
  return (
    <View testID="PerformanceComponent">
      <SectionHeading>{formatMessage(sharedMessages.performance)}</SectionHeading>
      <AsyncStatCards request={request}>
        {statIds.map(statId => (
          <View key={statId} testID={statId}>
            <PerformanceStatItem id={id} gameId={gameId} statId={statId} onPress={openGraph} />
          </View>
        ))}
      </AsyncStatCards>
    </View>
  );
}

/**
 * Shows the first maps of the selected game mode. The selected mode is passed on to the full list,
 * so that it opens with the same mode as this section.
 */
export function GameStatsMaps({id, gameId, label}: PlayerGame) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  // No default mode is passed, so the hook selects the first available one. `maps` falls back to
  // an empty list, which keeps the mode menu visible when the selected mode has no data.
  const {title, mode, menuItems, maps = []} = useMapStats(id, gameId);
  // The check of `mode` also narrows its type to a string for the rows below.
  if (!menuItems.length || !mode) return null;
  return (
    <View testID="gameStatsMaps">
      <SectionHeading>{title}</SectionHeading>
      <SecondaryNav items={menuItems} contentContainerStyle={{paddingHorizontal: SCREEN_PADDING}} />
      {maps.slice(0, MAX_ROWS).map(([mapId, mapSegment]) => (
        <MapStatsItem
          key={mapId}
          id={id}
          gameId={gameId}
          mode={mode}
          mapId={mapId}
          mapSegment={mapSegment}
        />
      ))}
      {maps.length > MAX_ROWS && (
        <Button
          testID="gameStatsShowMoreMaps"
          onPress={() =>
            navigation.navigate('SeeAllStatsByMap', {id, gameId, label, defaultMode: mode})
          }
        >
          {formatMessage(sharedMessages.showMore)}
        </Button>
      )}
    </View>
  );
}

/**
 * Shows the player's latest matches in the order in which they are passed in. With three matches
 * there are three rows and no button, and a fourth match adds the button but no row.
 */
export function GameStatsRecentResults({
  id,
  gameId,
  label,
  userMatches,
}: PlayerGame & {userMatches?: readonly MatchHistory[]}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  // Hides the section both while the matches are missing and when the player has none. This
  // section shows no progress or error itself.
  if (!userMatches?.length) return null;
  // The history screen takes the player and game inside `data`, unlike the other routes used here,
  // which take them at the top level.
  const showMore = () =>
    navigation.navigate('MatchHistory', {data: {id, gameId}, label: `${label} Match History`});
  return (
    <View>
      <SectionHeading>{formatMessage(sharedMessages.recentResults)}</SectionHeading>
      <View style={{paddingHorizontal: SCREEN_PADDING}}>
        {userMatches.slice(0, MAX_ROWS).map(match => (
          <UserMatchHistory key={match.matchId} match={match} userId={id} gameIds={[gameId]} />
        ))}
      </View>
      {userMatches.length > MAX_ROWS && (
        <Button testID="recentResultsShowMore" onPress={showMore}>
          {formatMessage(sharedMessages.showMore)}
        </Button>
      )}
    </View>
  );
}
