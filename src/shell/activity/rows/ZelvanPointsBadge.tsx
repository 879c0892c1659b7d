/*
 * Draws a square tile that holds the points icon with the formatted amount beneath it.
 */
import {FormattedNumberByThousand} from '#/l10n/FormattedNumberByThousand';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {Title} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, primary, sizing, space} from '#/ui/theme/tokens';

/**
 * React Native lays out children in a column by default, so `align-items` centres them
 * horizontally and `justify-content` vertically.
 */
const Tile = styled.View`
  width: ${sizing(12)}px;
  height: ${sizing(12)}px;
  margin-top: ${space.s};
  border-radius: ${sizing(1)}px;
  background-color: ${black.highEmphasis};
  align-items: center;
  justify-content: center;
`;

/** Shows an amount of points in place of an activity's picture. */
export function ZelvanPointsBadge({points}: {points: number}) {
  return (
    <Tile>
      <Icon source={appIcons.icon_zelvanpoint} color={primary.enabled(themeProps)} />
      <Title>
        <FormattedNumberByThousand value={points} />
      </Title>
    </Tile>
  );
}
