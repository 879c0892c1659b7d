/*
 * Shows the teams of a match, followed by its game, format and game mode. Everything displayed
 * comes from the route's parameters, so whoever opens the screen must pass complete data, and
 * nothing is loaded or refreshed here. Pressing a team opens a profile or a list of members,
 * depending on the type of faction.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {ScrollView, View} from 'react-native';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getFactions} from '#/matchmaking/data/match/factions';
import {type Faction, FactionType} from '#/matchmaking/data/match/types';
import type {ScreenProps} from '#/navigation/routes/params';
import {MatchCard} from '#/stats/history/MatchCard';
import {getTypeIntl} from '#/tournaments/data/championship/constants/formats';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET, SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {FactionRow} from '../shared/FactionRow';

/** Shows what is known about a tournament match that has no match room yet. */
export function MatchOverview({route}: ScreenProps<'MatchOverview'>) {
  const {teams, game, championshipType, gameModeLabel} = route.params;
  const {formatMessage} = useIntl();
  // The format's message ID is looked up from `championshipType` at runtime, unlike the fixed
  // messages that go through `formatMessage`.
  const translate = useTranslateSafeMessage();
  const navigation = useNavigation();
  const paddingBottom = useBottomPadding();

  // A solo faction is a single player, so its leader's ID serves as the user ID. For other
  // factions the whole object is passed on, not just an ID.
  const openFaction = (faction: Faction) => {
    if (faction.type === FactionType.Solo) navigation.navigate('User', {id: faction.leader});
    else navigation.navigate('TeamMembers', {team: faction});
  };
  // A faction without an ID uses its name as the key, so such factions need different names.
  return (
    <ScrollView contentContainerStyle={{paddingBottom}}>
      <SectionHeading>{formatMessage(sharedMessages.teams)}</SectionHeading>
      <View style={{paddingHorizontal: ROW_INSET}}>
        {getFactions(teams).map(faction => (
          <FactionRow
            key={faction.id ?? faction.name}
            faction={faction}
            onPress={() => openFaction(faction)}
          />
        ))}
      </View>
      <SectionHeading>{formatMessage(sharedMessages.matchDetails)}</SectionHeading>
      <View style={{paddingHorizontal: SCREEN_PADDING}}>
        <MatchCard title={game} subtitle={formatMessage(sharedMessages.game)} />
        <MatchCard
          title={translate({id: getTypeIntl(championshipType)})}
          subtitle={formatMessage(sharedMessages.format)}
        />
        <MatchCard title={gameModeLabel} subtitle={formatMessage(sharedMessages.gameMode)} />
      </View>
    </ScrollView>
  );
}
