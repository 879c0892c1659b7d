/*
 * Draws a game's badge from the store as a round image, with `size` as both width and height.
 */
import {useAppSelector} from '#/core/store/hooks';
import {selectGameLandingPageBadge} from '#/games/data/config/selectors';
import {PlaceholderCircle} from '#/ui/async/PlaceholderRows';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';

export function GameBadge({gameId, size}: {gameId: string; size: number}) {
  const uri = useAppSelector(state => selectGameLandingPageBadge(state, {gameId}));
  // Without a badge, not even an empty circle is drawn.
  if (!uri) return null;
  return (
    <PlaceholderCircle $size={size} style={{overflow: 'hidden'}}>
      <ZelvanFastImage source={{uri}} style={{width: size, height: size}} />
    </PlaceholderCircle>
  );
}
