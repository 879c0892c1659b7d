import {useAppSelector} from '#/core/store/hooks';
import {selectGame} from '#/games/data/accounts/selectors';
import {selectGameLandingPageImage, selectGameLongLabel} from '#/games/data/config/selectors';

/**
 * Returns a game's poster and name. If the configuration lacks them, they are taken from the record
 * that is used for linking the game.
 */
export function useGamePosterAndName(gameId: string) {
  const posterUrl = useAppSelector(state => selectGameLandingPageImage(state, {gameId}));
  const name = useAppSelector(state => selectGameLongLabel(state, {gameId}));
  const record = useAppSelector(state => selectGame(state, {gameId}));
  return {posterUrl: posterUrl || record?.card, name: name || record?.shortName};
}
