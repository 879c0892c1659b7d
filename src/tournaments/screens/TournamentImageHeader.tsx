/*
 * Renders the cover image with the status, name and organizer of a championship below it. Each
 * text has a placeholder that takes its place until the value is known, so the content below moves
 * as little as possible when the data arrives. `StatusLine` is used for the real status and also
 * inside its own placeholder.
 */
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useNow} from '#/core/hooks/useNow';
import {IN_MILLISECONDS} from '#/core/time/units';
import {sharedMessages} from '#/l10n/sharedMessages';
import {CHAMPIONSHIPS} from '#/tournaments/data/championship/constants/statuses';
import {formatTournamentStartDate} from '#/tournaments/data/championship/startDate';
import type {ChampionshipStatus, WithChampionshipId} from '#/tournaments/data/championship/types';
import {ContentPlaceholder} from '#/ui/async/ContentPlaceholder';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {OrganizerLink} from '#/ui/entity/OrganizerLink';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import {SCROLL_DISTANCE, type ScrollAnimatedValue} from '#/ui/header/scrolling';
import {placeholderImages} from '#/ui/media/systemIcons';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {premium, space, white} from '#/ui/theme/tokens';
import {useChampionship} from './useChampionship';

const Texts = styled.View`
  gap: ${space.xs};
  padding: ${SCREEN_PADDING}px;
`;

/**
 * The keys are the labels that `getStatusLabel` can return, and they are message keys as well. A
 * new label needs an entry here and in `sharedMessages`. The values are functions of the theme,
 * which is why `StatusLine` calls them with `themeProps`.
 */
const LABEL_COLORS = {
  upcoming: white.mediumEmphasis,
  ongoing: premium.enabled,
  finished: premium.enabled,
  cancelled: white.disabled,
};

/**
 * Returns the first group that contains the status, or undefined if none does. `StatusLine` then
 * omits both the label and the separator.
 */
function getStatusLabel(status: ChampionshipStatus) {
  if (status === 'cancelled') return status;
  return (['upcoming', 'ongoing', 'finished'] as const).find(group =>
    CHAMPIONSHIPS.stateGroups[group].includes(status),
  );
}

/**
 * An upcoming tournament with a start shows its label, a dot and the date. Without a start, the
 * text for "as soon as possible" replaces the date. A cancelled or finished one shows just the
 * label.
 */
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

/**
 * Keeps the space for the status line of a tournament that starts within hours, because
 * `JoinPlaceholder` expects such a tournament, too. The line's height depends on its text, which can
 * wrap.
 */
function StatusPlaceholder() {
  const start = useNow() + 5 * IN_MILLISECONDS.ONE_HOUR;
  return (
    <ContentPlaceholder width={120}>
      <StatusLine status="join" start={start} />
    </ContentPlaceholder>
  );
}

export function TournamentImageHeader({
  championshipId,
  scroll,
}: WithChampionshipId & {scroll: ScrollAnimatedValue}) {
  const {top} = useSafeAreaInsets();
  // The empty object allows destructuring before the championship has loaded. All values are then
  // undefined, which selects the placeholder image and the three text placeholders.
  const {name, status, championshipStart, coverImage, organizer, organizerId} =
    useChampionship(championshipId) ?? {};

  // The image area includes the top inset, so the cover extends behind the status bar. The
  // placeholders for the name and the organizer contain a single space, which gives them the
  // height of a real line of text.
  return (
    <View>
      <View style={{height: top + SCROLL_DISTANCE}}>
        <EntityCoverImage
          source={coverImage ? {uri: coverImage} : placeholderImages.placeholder_tournament}
          scrollAnimatedValue={scroll}
        />
      </View>
      <Texts>
        {status ? <StatusLine status={status} start={championshipStart} /> : <StatusPlaceholder />}
        {name ? (
          <Heading isScreenTitle size={4} numberOfLines={1}>
            {name}
          </Heading>
        ) : (
          <ContentPlaceholder width={200}>
            <Heading size={4}> </Heading>
          </ContentPlaceholder>
        )}
        {organizer?.name ? (
          <OrganizerLink id={organizerId} name={organizer.name} />
        ) : (
          <ContentPlaceholder width={116}>
            <Text> </Text>
          </ContentPlaceholder>
        )}
      </Texts>
    </View>
  );
}
