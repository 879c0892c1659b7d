/*
 * Draws the card of a hub or championship from store data that is looked up by the link's URL.
 * `InternalEmbed` stacks the cover, a dark gradient and the name above a bar of facts, and lays
 * the avatar over the two areas. `CompetitionFacts` receives only the URL and selects its own
 * values, so it can also update by itself when the start time passes. The whole card is a single
 * press target that leads to `openEmbedLink`.
 */
import {LinearGradient} from 'expo-linear-gradient';
import {FormattedMessage, useIntl} from 'react-intl';
import {StyleSheet, useWindowDimensions} from 'react-native';
import {useHasTimePassed} from '#/core/hooks/useHasTimePassed';
import {useAppSelector} from '#/core/store/hooks';
import {isChampionship, isHub} from '#/embeds/data/schema';
import * as select from '#/embeds/data/selectors';
import {selectGameBoxImage, selectGameCover} from '#/games/data/config/selectors';
import {formatDate} from '#/l10n/dateTexts';
import {SafeFormattedMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, primary, sizing, space, theme, white} from '#/ui/theme/tokens';
import {openEmbedLink, type TrackEmbedPressed} from './openEmbedLink';
import {MediaImage, PressableEmbed, TextFrame} from './parts';
import {UnorderedList} from './UnorderedList';

/**
 * The avatar floats above the layout and takes up no space itself. Both text areas use this
 * padding to stay clear of it and to line up with each other, so change it together with the size
 * of `AvatarBox`.
 */
const AVATAR_SPACE = `${sizing(24)}px`;

const Card = styled(TextFrame)`
  border: ${StyleSheet.hairlineWidth}px solid ${theme.alt1};
  border-radius: ${space.xxs};
`;

const CoverArea = styled.View`
  flex-grow: 1;
  justify-content: flex-end;
  padding-top: ${space.xs};
  padding-bottom: ${space.xs};
  padding-end: ${space.xs};
  padding-start: ${AVATAR_SPACE};
`;

/**
 * This is a minimum height, so that the bar can grow when the facts wrap onto more lines.
 */
const FactsBar = styled.View`
  min-height: ${sizing(12)}px;
  justify-content: center;
  padding-start: ${AVATAR_SPACE};
  background-color: ${theme.base};
`;

/**
 * The box is anchored to the bottom of the card. It is 20 units high and the bar at least 12, so
 * at that minimum it reaches up into the cover. It must be rendered after both areas to lie on top
 * of them.
 */
const AvatarBox = styled.View`
  position: absolute;
  start: ${space.s};
  bottom: ${space.s};
  width: ${sizing(20)}px;
  height: ${sizing(20)}px;
  align-items: center;
  justify-content: center;
  border: ${StyleSheet.hairlineWidth}px solid ${theme.alt1};
  border-radius: ${space.xxs};
  background-color: ${theme.base};
`;

const Name = styled(Text).attrs({size: 'large', numberOfLines: 1})`
  text-transform: uppercase;
`;

/**
 * Text stays on one line unless the caller passes `$lines`. Shrinking keeps long text inside an
 * `IconRow`, next to its icon.
 */
const FactText = styled(Text).attrs<{$lines?: number}>(({$lines = 1}) => ({
  size: 'small',
  numberOfLines: $lines,
}))`
  flex-shrink: 1;
`;

const IconRow = styled.View`
  max-width: 100%;
  flex-direction: row;
  align-items: center;
  gap: ${space.xxs};
`;

const styles = StyleSheet.create({
  gameBox: {position: 'absolute', top: 8, end: 8, width: sizing(10), height: sizing(10)},
});

type Props = {url: string; trackEmbedPressed?: TrackEmbedPressed};

/** The card of a link to a hub or tournament of the platform. */
export function InternalEmbed({url, trackEmbedPressed}: Props) {
  // The empty object lets the hooks below run and the card render with its fallbacks while there
  // is no data for the URL.
  const data = useAppSelector(state => select.selectCompetitionEmbedData(state, {url})) ?? {};
  const game = {gameId: data.game ?? ''};
  const gameBox = useAppSelector(state => selectGameBoxImage(state, game));
  // The competition's own cover wins, and the game's cover is used only if there is none. If both
  // are missing, the gradient lies directly on the background of the frame.
  const cover = useAppSelector(state => data.cover_image || selectGameCover(state, game));
  // On narrow screens, the game's image would overlap the name.
  const hasRoomForGame = useWindowDimensions().width >= 360;
  // The name is passed into the message as an element, so that each translation can place it where
  // its grammar needs it and it still appears in bold.
  const organizerName = <Text weight="bold">{data.organizer_name}</Text>;
  return (
    <PressableEmbed onPress={() => openEmbedLink(url, 'competition', trackEmbedPressed)}>
      <Card>
        <CoverArea>
          {cover ? <ZelvanFastImage source={{uri: cover}} style={StyleSheet.absoluteFill} /> : null}
          <LinearGradient
            colors={['transparent', black.full(themeProps)]}
            style={StyleSheet.absoluteFill}
          />
          {gameBox && hasRoomForGame ? (
            <ZelvanFastImage source={{uri: gameBox}} contentFit="contain" style={styles.gameBox} />
          ) : null}
          <Name>{data.name}</Name>
          <UnorderedList>
            <FactText style={{textTransform: 'capitalize'}}>
              <SafeFormattedMessage id={data.data_type} />
            </FactText>
            <IconRow>
              <FactText>
                <FormattedMessage {...sharedMessages.byOrganizer} values={{organizerName}} />
              </FactText>
              {data.partner ? <SmallIcon source={appIcons.icon_verified} /> : null}
            </IconRow>
          </UnorderedList>
        </CoverArea>
        <FactsBar>
          <CompetitionFacts url={url} />
        </FactsBar>
        <AvatarBox>
          {data.avatar ? (
            <MediaImage source={{uri: data.avatar}} />
          ) : (
            <Icon
              source={isHub(data) ? appIcons.icon_hub : appIcons.icon_championship}
              size={sizing(10)}
              color={white.full(themeProps)}
            />
          )}
        </AvatarBox>
      </Card>
    </PressableEmbed>
  );
}

const SmallIcon = ({source}: {source: typeof appIcons.icon_verified}) => (
  <Icon source={source} size={sizing(4)} color={primary.enabled(themeProps)} />
);

/**
 * Builds the line of facts in the bar. All hooks run before the early return, because React needs
 * the same hooks in the same order on every render, even if the data changes its kind.
 */
function CompetitionFacts({url}: {url: string}) {
  const {formatMessage, formatNumber, locale} = useIntl();
  const data = useAppSelector(state => select.selectCompetitionEmbedData(state, {url}));
  const memberCount = useAppSelector(state =>
    select.selectInternalEmbedCurrentPlayerJoined(state, {url}),
  );
  const startSeconds = useAppSelector(state => select.selectInternalEmbedStartDate(state, {url}));
  // The store has seconds, but the date functions here work with milliseconds: 1,800,000,000
  // becomes 1,800,000,000,000. A missing or zero start gives `undefined`, and then no date is
  // shown.
  const startTime = startSeconds ? startSeconds * 1000 : undefined;
  // This hook renders the component again when the start time passes, which changes "Starts" to
  // "Started" without any new data.
  const hasStarted = useHasTimePassed(startTime);
  const slots = useAppSelector(state => select.selectInternalEmbedSlot(state, {url}));
  // For other kinds of data the bar remains, but without facts.
  if (!isHub(data) && !isChampionship(data)) return null;
  // The prize is kept out of `facts` because it needs an icon beside its number. A prize of zero
  // is hidden.
  const prize = data?.prize_zelvan_point_total;
  const date = startTime && formatDate(startTime, 'dateAndZonedTime', locale);
  // Each entry is either a finished text or a falsy value, and the order here is the order on
  // screen. A count of 0 is falsy too, so "0 members" never appears. For a hub with the region
  // `EU`, 12 members and neither start nor slots, two texts remain. The rest become `null`, which
  // `UnorderedList` drops before it places its dots, so the result is `EU·12 members`. The texts
  // also serve as React keys, so they must differ from each other.
  const facts = [
    isHub(data) && data?.region,
    memberCount && formatMessage(sharedMessages.numberMembers, {number: memberCount}),
    date &&
      (hasStarted
        ? formatMessage(sharedMessages.startedOnDate, {date})
        : formatMessage(sharedMessages.startsValue, {value: date})),
    slots && formatMessage(sharedMessages.slotsValue, {slots}),
  ];
  return (
    <UnorderedList>
      {facts.map(fact =>
        fact ? (
          // The start time and its time zone need two lines on small screens.
          <FactText key={fact} $lines={2}>
            {fact}
          </FactText>
        ) : null,
      )}
      {prize ? (
        <IconRow>
          <SmallIcon source={appIcons.icon_zelvanpoint} />
          <FactText>{formatNumber(prize)}</FactText>
        </IconRow>
      ) : null}
    </UnorderedList>
  );
}
