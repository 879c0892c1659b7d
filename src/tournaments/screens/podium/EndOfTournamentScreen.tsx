/*
 * Shows the result of a tournament as a card with the place, prize, game picture, date and name,
 * and shares that card as an image. The route supplies the tournament's ID and the position, and
 * the rest is read from the championship and the store. A ref marks the part of the screen that is
 * captured, so the close and share buttons outside it don't appear in the image.
 */
import {useRef} from 'react';
import {FormattedNumber, useIntl} from 'react-intl';
import {ScrollView, StyleSheet, View} from 'react-native';
import {trackShare} from '#/analytics/trackShare';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameCard} from '#/games/data/accounts/selectors';
import {selectGameLandingPageImage} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {shareView} from '#/platform/shareView';
import {formatTournamentStartDate} from '#/tournaments/data/championship/startDate';
import type {Prize} from '#/tournaments/data/championship/types';
import {MutedText} from '#/tournaments/joining/layout';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import {useCloseScreen} from '#/ui/hooks/useCloseOnEscape';
import {appIcons} from '#/ui/media/appIcons';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Divider from '#/ui/surfaces/Divider';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';
import {AmountWithIcon, SpaceBetweenRow} from '../sharedComponents';
import {useChampionship} from '../useChampionship';
import {findPrize} from './podium';

/**
 * Ordered by place, so that the position minus 1 is the index. The entries are also keys of
 * sharedMessages, and "as const" keeps their literal types so that TypeScript can check the
 * lookup.
 */
const PLACE_MESSAGES = ['1st', '2nd', '3rd'] as const;

const PrizePill = styled.View`
  flex-shrink: 1;
  padding: ${space.xs} ${space.mc};
  border-radius: ${space.m};
  background-color: ${theme.alt1};
`;

/**
 * Points take priority over a name, as in the prize table of the overview. Without a prize, or
 * with one that has neither points nor a name, nothing is rendered and the heading stands alone in
 * its row.
 */
function PrizeChip({prize}: {prize?: Prize}) {
  // An empty name also falls back to the shop item, because the operator is || and not ??.
  const name = prize?.name || prize?.shop_item?.name;
  if (prize?.zelvan_points)
    return (
      <PrizePill>
        <AmountWithIcon isBold>
          <FormattedNumber value={prize.zelvan_points} />
        </AmountWithIcon>
      </PrizePill>
    );
  return name ? (
    <PrizePill>
      <AmountWithIcon isBold icon={appIcons.tag}>
        {name}
      </AmountWithIcon>
    </PrizePill>
  ) : null;
}

/** Shows the user's place in a finished tournament as a card that can be shared as an image. */
export function EndOfTournament({
  route: {
    params: {championshipId, position},
  },
}: ScreenProps<'EndOfTournament'>) {
  const {formatMessage} = useIntl();
  const goBack = useCloseScreen();
  // Points to the card's native view. The card sets collapsable to false because Android may
  // otherwise flatten a View out of the native hierarchy, which would leave nothing to capture.
  const cardRef = useRef<View>(null);
  // The fallback to an empty object lets the screen render while the championship isn't available.
  // The picture, date and prize are then left out, but the place is still shown and the screen can
  // be closed.
  const {
    name,
    game: gameId,
    championshipStart,
    prizeConfiguration,
  } = useChampionship(championshipId) ?? {};
  // Prefers the landing page image and uses the game card if there is none. If both are missing,
  // the art area keeps its size and shows its background color.
  const gameImage = useAppSelector(
    state => selectGameLandingPageImage(state, {gameId}) || selectGameCard(state, {gameId}),
  );
  // Position 1 gives index 0 and so "1st". A position of 4 gives undefined, and the heading then
  // stays empty instead of failing.
  const placeKey = PLACE_MESSAGES[position - 1];

  // Does nothing if the card isn't mounted. The error handler is the second argument of then, so
  // it logs a failed share, but not an error thrown by trackShare.
  const share = () =>
    cardRef.current &&
    shareView(cardRef.current, name).then(
      shareResult => trackShare(shareResult, {image: true}),
      logger.error,
    );

  return (
    <OptimizedSafeAreaView style={{flex: 1}}>
      <View style={styles.top}>
        <Button
          icon={appIcons.icon_close}
          color="alternative"
          accessibilityLabel={formatMessage(sharedMessages.close)}
          onPress={goBack}
        />
      </View>
      <ScrollView>
        <View ref={cardRef} collapsable={false} style={styles.card}>
          <ZelvanFastImage source={appIcons.zelvan_logo} contentFit="contain" style={styles.logo} />
          <SpaceBetweenRow>
            <Heading size={5}>{placeKey && formatMessage(sharedMessages[placeKey])}</Heading>
            <PrizeChip prize={findPrize(prizeConfiguration?.prizes, position)} />
          </SpaceBetweenRow>
          <View style={styles.art}>
            {gameImage ? (
              <ZelvanFastImage
                source={{uri: gameImage}}
                contentFit="cover"
                style={StyleSheet.absoluteFill}
              />
            ) : null}
          </View>
          <View style={{gap: sizing(1)}}>
            {championshipStart ? (
              <MutedText>{formatTournamentStartDate({time: championshipStart})}</MutedText>
            ) : null}
            <Overline>{formatMessage(sharedMessages.tournament)}</Overline>
            <Heading size={6}>{name}</Heading>
          </View>
        </View>
      </ScrollView>
      <Divider />
      <View style={{padding: SCREEN_PADDING}}>
        <WideButton leftIcon={appIcons.share} onPress={share}>
          {formatMessage(sharedMessages.share)}
        </WideButton>
      </View>
    </OptimizedSafeAreaView>
  );
}

/**
 * These styles need plain values, so the theme colors are resolved here by calling them with
 * themeProps, unlike in the styled components above. The card fills the width up to its maximum
 * and is centered on wider screens. The art area derives its height from its width: 300 wide gives
 * 354 high.
 */
const styles = StyleSheet.create({
  top: {alignItems: 'flex-end', paddingHorizontal: SCREEN_PADDING, paddingTop: SCREEN_PADDING},
  // Without a background color, the shared image would be transparent.
  card: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: sizing(102),
    gap: SCREEN_PADDING,
    padding: sizing(6),
    backgroundColor: theme.body(themeProps),
  },
  logo: {alignSelf: 'center', width: '40%', height: sizing(8)},
  art: {
    aspectRatio: 300 / 354,
    overflow: 'hidden',
    borderRadius: sizing(2),
    backgroundColor: theme.base(themeProps),
  },
});
