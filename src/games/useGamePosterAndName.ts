import {useAppSelector} from '#/core/store/hooks';
import {selectGame} from '#/games/data/accounts/selectors';
import {selectGameLandingPageImage, selectGameLongLabel} from '#/games/data/config/selectors';

/** A game's poster and name: of its configuration, else of the record by which it is linked. */
export function useGamePosterAndName(gameId: string) {
  const posterUrl = useAppSelector(state => selectGameLandingPageImage(state, {gameId}));
  const name = useAppSelector(state => selectGameLongLabel(state, {gameId}));
  const record = useAppSelector(state => selectGame(state, {gameId}));
  return {posterUrl: posterUrl || record?.card, name: name || record?.shortName};
}
