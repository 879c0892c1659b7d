import {useIsFocused} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {
  selectHasGameRegistered,
  selectIsCurrentUserGameManualTagged,
} from '#/auth/currentUser/games';
import {useAppSelector} from '#/core/store/hooks';
import {RegisterGameButton} from '#/games/accounts/RegisterGameButton';
import {useRegistrationGame} from '#/games/accounts/useRegistrationGame';
import {makeSelectGameChildren} from '#/games/data/accounts/offeredGames';
import {selectGameCanUpdateGameProfile} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOpenWeb} from '#/navigation/links/useOpenWeb';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import ActionSheet from '#/ui/sheets/ActionSheet';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';

const GAMES_WITH_SHOP_WELCOME = ['pubgmobile', 'pubgmobile-auto'];

const selectAllChildren = makeSelectGameChildren({ignoreConnected: true});

const ButtonContainer = styled.View`
  padding: 0 ${SCREEN_PADDING}px ${space.s};
`;
const Content = styled.View`
  align-items: center;
  gap: ${space.m};
  padding: ${space.m};
`;
const Description = styled(Text)`
  color: ${white.mediumEmphasis};
  text-align: center;
`;

function ShopOnboarding({isOpen, onClose}: {isOpen: boolean; onClose: () => void}) {
  const {formatMessage} = useIntl();
  const {openWeb} = useOpenWeb('shop/pubgmobile', 'shopOnboarding');
  function viewShop() {
    void openWeb();
    onClose();
  }
  return (
    <ActionSheet isVisible={isOpen} onClose={onClose} enableScrollView>
      <Content>
        <Heading size={5} style={{textAlign: 'center'}}>
          Welcome to PUBG Mobile
        </Heading>
        <Description size="large">
          {formatMessage(sharedMessages.shopTournamentsOnboardingDescription)}
        </Description>
        <ZelvanFastImage
          source={appIcons.shop_onboarding}
          style={{width: '100%', aspectRatio: 1, borderRadius: sizing(2)}}
        />
        <WideButton color="alternative" onPress={viewShop}>
          {formatMessage(sharedMessages.viewShop)}
        </WideButton>
      </Content>
    </ActionSheet>
  );
}

/** The button for linking the game, and a welcome sheet that some games show afterward. */
export function GameButtons({id: gameId}: {id: string}) {
  const isLinked = useAppSelector(state => selectHasGameRegistered(state, gameId));
  // If the player has typed in the name of the game account instead of linking it, offer to
  // reconnect the account. Only some games support this.
  const isReconnect = useAppSelector(state =>
    Boolean(
      selectGameCanUpdateGameProfile(state, {gameId}) &&
        selectIsCurrentUserGameManualTagged(state, {gameId}),
    ),
  );
  const {game, children: unlinkedChildren} = useRegistrationGame(gameId);
  const hasChildren = useAppSelector(
    state => Object.keys(selectAllChildren(state, {parentId: gameId})).length > 0,
  );
  const hasLinkedAllChildren = Boolean(game) && hasChildren && unlinkedChildren.length === 0;
  // The player can also link the game on a hub's page. Show the welcome sheet only after the player
  // has returned to this screen, so that the sheet doesn't cover the hub.
  const isFocused = useIsFocused();
  const [isWelcomeVisible, setIsWelcomeVisible] = useState(false);
  const [wasLinked, setWasLinked] = useState(isLinked);
  if (wasLinked !== isLinked) {
    setWasLinked(isLinked);
    // Ignore a change from undefined to true, because the account might just have been loaded.
    if (wasLinked === false && isLinked) setIsWelcomeVisible(true);
  }
  return (
    <>
      {(!isLinked || isReconnect) && !hasLinkedAllChildren && (
        <ButtonContainer>
          <RegisterGameButton gameId={gameId} isReconnect={isReconnect} />
        </ButtonContainer>
      )}
      {GAMES_WITH_SHOP_WELCOME.includes(gameId) && (
        <ShopOnboarding
          isOpen={isWelcomeVisible && isFocused}
          onClose={() => setIsWelcomeVisible(false)}
        />
      )}
    </>
  );
}
