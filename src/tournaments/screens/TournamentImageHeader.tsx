import {useNavigation} from '@react-navigation/native';
import {FormattedMessage, useIntl} from 'react-intl';
import {TouchableOpacity, View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sharedMessages} from '#/l10n/sharedMessages';
import {CHAMPIONSHIPS} from '#/tournaments/data/championship/constants/statuses';
import {formatTournamentStartDate} from '#/tournaments/data/championship/startDate';
import type {ByChampionship, ChampionshipStatus} from '#/tournaments/data/championship/types';
import {Muted, Row} from '#/tournaments/joining/layout';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import {SCROLL_DISTANCE, type ScrollAnimatedValue} from '#/ui/header/scrolling';
import {EDGE} from '#/ui/loaded/edges';
import {PlaceholderBar} from '#/ui/loaded/PlaceholderRows';
import {placeholderImages} from '#/ui/media/systemIcons';
import {slopFor} from '#/ui/surfaces/touchTarget';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import styled, {themed} from '#/ui/theme/styled';
import {premium, primary, sizing, space, white} from '#/ui/theme/tokens';
import {Accented, Arrow} from './parts';
import {useChampionship} from './useChampionship';

const Texts = styled.View`
  gap: ${space.xs};
  padding: ${EDGE}px;
`;

const LABEL_COLORS = {
  upcoming: white.mediumEmphasis,
  ongoing: premium.enabled,
  finished: premium.enabled,
  cancelled: white.disabled,
};

function labelOf(status: ChampionshipStatus) {
  if (status === 'cancelled') return status;
  return (['upcoming', 'ongoing', 'finished'] as const).find(group =>
    CHAMPIONSHIPS.stateGroups[group].includes(status),
  );
}

function StatusLine({status, start}: {status: ChampionshipStatus; start?: number}) {
  const {formatMessage} = useIntl();
  const label = labelOf(status);
  const isOver = status === 'cancelled' || status === 'finished';

  return (
    <Overline size="large">
      {label && (
        <Overline size="large" style={{color: LABEL_COLORS[label](themed)}}>
          {formatMessage(sharedMessages[label])}
        </Overline>
      )}
      {label && !isOver && ' · '}
      {!isOver &&
        (start
          ? formatTournamentStartDate({time: start, status})
          : formatMessage(sharedMessages.asap))}
    </Overline>
  );
}

export function TournamentImageHeader({
  championshipId,
  scroll,
}: ByChampionship & {scroll: ScrollAnimatedValue}) {
  const navigation = useNavigation();
  const {top} = useSafeAreaInsets();
  const {name, status, championshipStart, coverImage, organizer, organizerId} =
    useChampionship(championshipId) ?? {};

  return (
    <View>
      <View style={{height: top + SCROLL_DISTANCE}}>
        <EntityCoverImage
          source={coverImage ? {uri: coverImage} : placeholderImages.placeholder_tournament}
          scrollAnimatedValue={scroll}
        />
      </View>
      <Texts>
        {status ? (
          <StatusLine status={status} start={championshipStart} />
        ) : (
          <PlaceholderBar $width={120} />
        )}
        {name ? (
          <Heading size={4} numberOfLines={1}>
            {name}
          </Heading>
        ) : (
          <PlaceholderBar $width={200} style={{height: sizing(7)}} />
        )}
        {organizer?.name ? (
          <Row style={{gap: sizing(1)}}>
            <Muted style={{flexShrink: 0}}>
              <FormattedMessage {...sharedMessages.organizedBy} />
            </Muted>
            <TouchableOpacity
              accessibilityRole="link"
              hitSlop={slopFor(sizing(5))}
              style={{flexShrink: 1}}
              onPress={() => organizerId && navigation.navigate('Organizer', {id: organizerId})}
            >
              <Row style={{gap: 0}}>
                <Accented weight="bold" numberOfLines={1} style={{flexShrink: 1}}>
                  {organizer.name}
                </Accented>
                <Arrow color={primary.enabled(themed)} />
              </Row>
            </TouchableOpacity>
          </Row>
        ) : (
          <PlaceholderBar $width={116} />
        )}
      </Texts>
    </View>
  );
}
