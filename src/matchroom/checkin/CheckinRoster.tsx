import {useIntl} from 'react-intl';
import {useWindowDimensions} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getLabelProps} from '#/ui/controls/getLabelProps';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import styled, {themeProps} from '#/ui/theme/styled';
import {borderRadii, sizing, space, theme, white} from '#/ui/theme/tokens';

const TILE_SIZE = sizing(6);
/** On narrower screens, the gaps must be smaller so that ten tiles fit on one line. */
const NARROW_SCREEN_WIDTH = 360;

const Row = styled.View<{$gap: number}>`
  flex-direction: row;
  flex-wrap: wrap;
  justify-content: center;
  row-gap: ${space.s};
  column-gap: ${({$gap}) => $gap}px;
`;
const Tile = styled.View`
  width: ${TILE_SIZE}px;
  height: ${TILE_SIZE}px;
  border-radius: ${borderRadii.m};
  background-color: ${theme.base};
`;

interface Props {
  totalCheckedIn: number;
  totalPlayers: number;
}

/** Shows a tile for each player. For each player who has accepted, one tile is highlighted. */
export function CheckinRoster({totalCheckedIn, totalPlayers}: Props) {
  const {formatMessage} = useIntl();
  const {width} = useWindowDimensions();
  const count = Math.max(totalCheckedIn, totalPlayers);
  return (
    <Row
      $gap={width < NARROW_SCREEN_WIDTH ? sizing(1) : sizing(2)}
      accessible
      {...getLabelProps(
        formatMessage(sharedMessages.waitingForPlayers, {totalCheckedIn, totalPlayers}),
      )}
    >
      {Array.from({length: count}, (_, i) => {
        const hasAccepted = i < totalCheckedIn;
        const key = hasAccepted ? `enabled-${i}` : `disabled-${i - totalCheckedIn}`;
        return (
          <Tile key={key}>
            <Icon
              source={appIcons.icon_solo}
              size={TILE_SIZE}
              color={hasAccepted ? white.full(themeProps) : white.disabled(themeProps)}
            />
          </Tile>
        );
      })}
    </Row>
  );
}
