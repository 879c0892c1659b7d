/*
 * Shows a game's featured tournaments as a carousel of cards, with a placeholder during the first
 * load and nothing at all if there are none. The data comes from the parent, so this code requests
 * nothing itself. Pressing a card tracks the event and opens the championship.
 */
import {useNavigation} from '@react-navigation/native';
import {DateTime} from 'luxon';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {useNow} from '#/core/hooks/useNow';
import {formatStartTime} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {FeaturedTournament} from '#/tournaments/data/featured/types';
import {PlaceholderBar} from '#/ui/async/PlaceholderRows';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {placeholderImages} from '#/ui/media/systemIcons';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Overline from '#/ui/text/Overline';
import {Title} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {Carousel} from './Carousel';

const Texts = styled.View`
  gap: ${space.s};
  padding: ${space.m};
`;
const PlayerCountRow = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;
const Placeholder = styled.View`
  gap: ${space.mc};
  padding: ${space.m} ${SCREEN_PADDING}px ${space.s};
`;

/**
 * The game is passed in separately because the tracked event needs it along with the tournament's
 * id.
 */
function FeaturedCard({game, tournament}: {game: string; tournament: FeaturedTournament}) {
  const intl = useIntl();
  const now = useNow();
  const {navigate} = useNavigation();
  const {id, name, featuring_image: uri, starts_at, slots, number_of_members} = tournament;
  // A missing member count is treated as zero. With 12 members and 64 slots the card shows
  // "12/64", with 12 members and no slots it shows "12", and with neither the row is left out.
  const joinedCount = number_of_members ?? 0;
  function openTournament() {
    mixpanelService.track(EVENTS.FEATURED_TOURNAMENT_OPEN, {entity_id: id, game});
    navigate('Championship', {id});
  }
  // The conditions end in null instead of using &&, because a leftover 0 or empty string would be
  // rendered outside a text element, which React Native doesn't allow.
  return (
    <Card elevated>
      <CardActionArea onPress={openTournament}>
        <ZelvanFastImage
          source={uri ? {uri} : placeholderImages.discovery_tournament_placeholder}
          contentFit="cover"
          transition={150}
          style={{height: sizing(36)}}
        />
        <Texts>
          {starts_at ? (
            <Overline>{formatStartTime(DateTime.fromISO(starts_at), now, intl)}</Overline>
          ) : null}
          <Title size="large" numberOfLines={1}>
            {name}
          </Title>
          {slots || joinedCount ? (
            <PlayerCountRow>
              <Icon source={appIcons.icon_solo} size={sizing(4)} color={white.full(themeProps)} />
              <Title>{slots ? `${joinedCount}/${slots}` : joinedCount}</Title>
            </PlayerCountRow>
          ) : null}
        </Texts>
      </CardActionArea>
    </Card>
  );
}

type Props = {gameId: string; featured: {data?: FeaturedTournament[]; isLoading: boolean}};

export function FeaturedTournaments({gameId, featured: {data, isLoading}}: Props) {
  const {formatMessage} = useIntl();
  // The placeholder needs both conditions: when the data is loaded again, the existing cards stay
  // on the screen instead of being replaced.
  if (!data && isLoading) {
    return (
      <Placeholder aria-busy>
        <PlaceholderBar $width="50%" />
        <Card elevated style={{height: sizing(62)}} />
      </Placeholder>
    );
  }
  // This covers an empty list as well as data that is still undefined after loading has ended, so
  // the heading never appears without cards.
  if (!data?.length) return null;
  return (
    <View>
      <SectionHeading>{formatMessage(sharedMessages.featuredTournaments)}</SectionHeading>
      <Carousel items={data}>{item => <FeaturedCard game={gameId} tournament={item} />}</Carousel>
    </View>
  );
}
