/*
 * Shows one game of the library as a tile with its poster, name and badges. The tile gets only the
 * `gameId` and looks up everything else itself. Pressing it makes the game the current one and
 * then resets the tab to that game's page.
 */
import {useIntl} from 'react-intl';
import {selectHasGameRegistered} from '#/auth/currentUser/games';
import {setCurrentGame} from '#/core/memory/currentGame';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectGameIsInAlpha, selectGameIsInBeta} from '#/games/data/config/selectors';
import {GamePoster} from '#/games/GamePoster';
import {useGamePosterAndName} from '#/games/useGamePosterAndName';
import {useResetTab} from '#/games/useResetTab';
import {sharedMessages} from '#/l10n/sharedMessages';
import Tag from '#/ui/controls/Tag';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';

/**
 * Exported so that the library's placeholder posters have the same shape as the loaded ones.
 */
export const POSTER_RATIO = 0.7;

const Tile = styled.TouchableOpacity`
  gap: ${space.s};
`;
/**
 * Fills the poster's height. The tag sits at the top, and the automatic top margin of the check
 * icon pushes it to the bottom.
 */
const Badges = styled.View`
  flex: 1;
  align-items: flex-end;
  padding: ${space.s};
`;

export function GameBox({gameId}: {gameId: string}) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  const resetTab = useResetTab();
  const {posterUrl, name} = useGamePosterAndName(gameId);
  // Games in alpha get the "BETA" tag too. `beta` is unknown and `||` passes it through, so the
  // result may be truthy without being a boolean.
  const isBeta = useAppSelector(
    state => selectGameIsInBeta(state, {gameId}) || selectGameIsInAlpha(state, {gameId}),
  );
  const isLinked = useAppSelector(state => selectHasGameRegistered(state, gameId));
  function openGame() {
    dispatch(setCurrentGame(gameId));
    resetTab('CurrentGame', {id: gameId, type: 'game'});
  }
  // The label repeats in words what the badges show. Falsy parts are filtered out, so a beta game
  // that isn't linked reads as its name, a comma and "BETA".
  return (
    <Tile
      accessibilityRole="button"
      accessibilityLabel={[
        name,
        isBeta && 'BETA',
        isLinked && formatMessage(sharedMessages.gameRegistered),
      ]
        .filter(Boolean)
        .join(', ')}
      activeOpacity={0.7}
      onPress={openGame}
    >
      <GamePoster uri={posterUrl} ratio={POSTER_RATIO}>
        <Badges>
          {isBeta ? <Tag middleSlot="BETA" /> : null}
          {isLinked && (
            <Icon
              source={appIcons.icon_check_circle}
              color={white.full(themeProps)}
              style={{marginTop: 'auto'}}
            />
          )}
        </Badges>
      </GamePoster>
      <Text weight="bold" numberOfLines={2}>
        {name}
      </Text>
    </Tile>
  );
}
