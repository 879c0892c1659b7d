/*
 * Draws a game's icon as one path in one color, looked up by the game's id, or renders the
 * fallback if there is no outline.
 */
import type {ReactNode} from 'react';
import Svg, {Path} from 'react-native-svg';
import {getOwn} from '#/core/records';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {gameIconAssets} from './generated/gameIconAssets';

type Props = {
  gameId?: string | null;
  size?: number;
  color?: string;
  /** Shown if the game has no icon. */
  fallback?: ReactNode;
};

export const hasGameIcon = (gameId?: string): boolean => Boolean(getOwn(gameIconAssets, gameId));

export function GameIcon({gameId, size = 24, color, fallback = null}: Props) {
  const outline = gameId ? getOwn(gameIconAssets, gameId) : undefined;
  if (!outline) return fallback;
  // The view box scales the outline's 512 units to `size`, so at 24 one pixel covers about 21
  // units.
  return (
    <Svg testID="gameIcon" width={size} height={size} viewBox="0 0 512 512">
      <Path d={outline} fill={color ?? white.full(themeProps)} />
    </Svg>
  );
}
