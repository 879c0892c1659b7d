import {selectHasGameRegistered} from '#/auth/currentUser/games';
import {setCurrentGame} from '#/core/memory/currentGame';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {selectGameIsInAlpha, selectGameIsInBeta} from '#/games/data/config/selectors';
import {Poster} from '#/games/Poster';
import {useGameLook} from '#/games/useGameLook';
import {useShowInTab} from '#/games/useShowInTab';
import Tag from '#/ui/controls/Tag';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';

export const TILE_RATIO = 0.7;

const Tile = styled.TouchableOpacity`
  gap: ${space.s};
`;
const Marks = styled.View`
  flex: 1;
  align-items: flex-end;
  padding: ${space.s};
`;

export function GameBox({gameId}: {gameId: string}) {
  const dispatch = useAppDispatch();
  const show = useShowInTab();
  const {art, name} = useGameLook(gameId);
  const isBeta = useAppSelector(
    state => selectGameIsInBeta(state, {gameId}) || selectGameIsInAlpha(state, {gameId}),
  );
  const isLinked = useAppSelector(state => selectHasGameRegistered(state, gameId));
  function pick() {
    dispatch(setCurrentGame(gameId));
    show('CurrentGame', {id: gameId, type: 'game'});
  }
  return (
    <Tile accessibilityRole="button" accessibilityLabel={name} activeOpacity={0.7} onPress={pick}>
      <Poster uri={art} ratio={TILE_RATIO}>
        <Marks>
          {isBeta ? <Tag middleSlot="BETA" /> : null}
          {isLinked && (
            <Icon
              source={appIcons.icon_check_circle}
              color={white.full(themeProps)}
              style={{marginTop: 'auto'}}
            />
          )}
        </Marks>
      </Poster>
      <Text weight="bold" numberOfLines={2}>
        {name}
      </Text>
    </Tile>
  );
}
