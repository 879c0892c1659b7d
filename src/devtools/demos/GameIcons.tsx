/*
 * Shows each key of `gameIconAssets` with its icon, so a new asset appears here without a change.
 * `ScrollView` renders all cells at once, even those outside the screen.
 */
import {ScrollView} from 'react-native';
import {GameIcon} from '#/ui/media/GameIcon';
import {gameIconAssets} from '#/ui/media/generated/gameIconAssets';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, sizing} from '#/ui/theme/tokens';

const Grid = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  padding: ${inset.s};
`;

/**
 * A fifth of the width, so five cells fit before the grid wraps.
 */
const Cell = styled.View`
  width: 20%;
  align-items: center;
  padding: ${inset.xs};
`;

export default function GameIcons() {
  return (
    <ScrollView>
      <Grid>
        {Object.keys(gameIconAssets).map(gameId => (
          <Cell key={gameId}>
            <GameIcon gameId={gameId} size={sizing(8)} />
            <Text size="small" numberOfLines={1} style={{maxWidth: '100%'}}>
              {gameId}
            </Text>
          </Cell>
        ))}
      </Grid>
    </ScrollView>
  );
}
