import {useNavigation} from '@react-navigation/native';
import {FormattedMessage, useIntl} from 'react-intl';
import {TouchableOpacity, View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sharedMessages} from '#/l10n/sharedMessages';
import {CHAMPIONSHIPS} from '#/tournaments/data/championship/constants/statuses';
import {formatTournamentStartDate} from '#/tournaments/data/championship/startDate';
import type {ChampionshipStatus, WithChampionshipId} from '#/tournaments/data/championship/types';
import {MutedText, Row} from '#/tournaments/joining/layout';
import {PlaceholderBar} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import {SCROLL_DISTANCE, type ScrollAnimatedValue} from '#/ui/header/scrolling';
import {placeholderImages} from '#/ui/media/systemIcons';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import styled, {themeProps} from '#/ui/theme/styled';
import {premium, primary, sizing, space, white} from '#/ui/theme/tokens';
import {AccentText, RowChevron} from './sharedComponents';
import {useChampionship} from './useChampionship';

const Texts = styled.View`
  gap: ${space.xs};
  padding: ${SCREEN_PADDING}px;
`;

const LABEL_COLORS = {
  upcoming: white.mediumEmphasis,
  ongoing: premium.enabled,
  finished: premium.enabled,
  cancelled: white.disabled,
};

function getStatusLabel(status: ChampionshipStatus) {
  if (status === 'cancelled') return status;
  return (['upcoming', 'ongoing', 'finished'] as const).find(group =>
    CHAMPIONSHIPS.stateGroups[group].includes(status),
  );
}

function StatusLine({status, start}: {status: ChampionshipStatus; start?: number}) {
  const {formatMessage} = useIntl();
  const label = getStatusLabel(status);
  const isOver = status === 'cancelled' || status === 'finished';

  return (
    <Overline size="large">
      {label && (
        <Overline size="large" style={{color: LABEL_COLORS[label](themeProps)}}>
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
}: WithChampionshipId & {scroll: ScrollAnimatedValue}) {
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
          <Heading isScreenTitle size={4} numberOfLines={1}>
            {name}
          </Heading>
        ) : (
          <PlaceholderBar $width={200} style={{height: sizing(7)}} />
        )}
        {organizer?.name ? (
          <Row style={{gap: sizing(1)}}>
            <MutedText style={{flexShrink: 0}}>
              <FormattedMessage {...sharedMessages.organizedBy} />
            </MutedText>
            <TouchableOpacity
              accessibilityRole="link"
              hitSlop={getHitSlop(sizing(5))}
              style={{flexShrink: 1}}
              onPress={() => organizerId && navigation.navigate('Organizer', {id: organizerId})}
            >
              <Row style={{gap: 0}}>
                <AccentText weight="bold" numberOfLines={1} style={{flexShrink: 1}}>
                  {organizer.name}
                </AccentText>
                <RowChevron color={primary.enabled(themeProps)} />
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
