/*
 * Holds the two promotions of the discover tab: a section for a single featured hub, and a panel
 * that links to the web shop. Both are driven by the constants below, so a change of hub or shop
 * offer is made there and not in the components.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameLandingPageBackground} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOpenWeb} from '#/navigation/links/useOpenWeb';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Card from '#/ui/surfaces/Card';
import Heading from '#/ui/text/Heading';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';

/**
 * The game id also decides on which game's page the section appears, because the discover tab
 * compares it with its own. The title is shown as it is, without translation.
 */
export const FEATURED_HUB = {
  id: 'd6a2e59f-b32b-4a2b-be41-4bfe3dc08c02',
  gameId: 'pubgmobile',
  title: 'PUBG Mobile Community',
};

/**
 * The keys are game ids. Each pitch is a message that is formatted only when the panel is
 * rendered, so it follows the current language.
 */
const SHOPS = {
  pubgmobile: {
    path: 'shop/pubgmobile',
    pitch: sharedMessages.earnPointsAndExchangeForUCAndMobilePrizes,
  },
  cs2: {path: 'shop/cs2', pitch: sharedMessages.earnPointsAndExchangeForInGamePrizes},
};
const DEFAULT_SHOP = {path: 'shop', pitch: sharedMessages.earnPointsAndExchangeForGreatPrizes};

const ALIGNED_TO_START = {alignSelf: 'flex-start'} as const;

const Panel = styled(Card).attrs({elevated: true})`
  margin: ${space.s} ${SCREEN_PADDING}px;
`;
const Content = styled.View`
  align-items: flex-start;
  gap: ${space.m};
  padding: ${space.m};
`;
/**
 * The surrounding content aligns its children to the start, so the row has to stretch itself.
 * Otherwise the text column, which takes the remaining space, would have no full width to fill.
 */
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  align-self: stretch;
  gap: ${space.m};
`;

export function HubsSection() {
  const {formatMessage} = useIntl();
  const {navigate} = useNavigation();
  // The section takes no props and doesn't check the game, so the caller must decide whether to
  // show it.
  const {id, gameId, title} = FEATURED_HUB;
  const uri = useAppSelector(state => selectGameLandingPageBackground(state, {gameId}));
  return (
    <View>
      <SectionHeading>{formatMessage(sharedMessages.hubs)}</SectionHeading>
      <Panel>
        <ZelvanFastImage source={{uri}} contentFit="cover" style={{height: sizing(44)}} />
        <Content>
          <TextBlock
            size="large"
            style={{alignSelf: 'stretch'}}
            title={title}
            subtitle={formatMessage(sharedMessages.joinPUBGMCommunity)}
          />
          <Button
            style={ALIGNED_TO_START}
            variant="filled"
            color="alternative"
            onPress={() => navigate('Hub', {id})}
          >
            {formatMessage(sharedMessages.play)}
          </Button>
        </Content>
      </Panel>
    </View>
  );
}

export function ShopPanel({gameId}: {gameId: string}) {
  const {formatMessage} = useIntl();
  // For "cs2" this gives the path "shop/cs2", while a game without an entry gets the general
  // "shop" and its pitch.
  const {path, pitch} = getOwn(SHOPS, gameId) ?? DEFAULT_SHOP;
  const {openWeb} = useOpenWeb(path, 'CurrentGame-DiscoverTab');
  return (
    <Panel style={{marginTop: sizing(4)}}>
      <Content>
        <Row>
          <Icon source={appIcons.icon_cup_shop_promo} size={sizing(16)} />
          <View style={{flex: 1}}>
            <Heading size={6}>{formatMessage(sharedMessages.winExcitingPrizes)}</Heading>
            <Subtitle>{formatMessage(pitch)}</Subtitle>
          </View>
        </Row>
        <Button style={ALIGNED_TO_START} variant="outline" color="alternative" onPress={openWeb}>
          {formatMessage(sharedMessages.visitShop)}
        </Button>
      </Content>
    </Panel>
  );
}
