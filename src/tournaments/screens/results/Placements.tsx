import {FormattedMessage, useIntl} from 'react-intl';
import {TouchableOpacity} from 'react-native';
import {useOpenPlaced} from '#/hubs/leaderboard/useOpenPlaced';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {
  ChampionshipResults,
  Placement,
  PlacementGroup,
  StoredPlacement,
} from '#/tournaments/data/results/types';
import {DataTableCell, DataTableRow} from '#/ui/display/DataTable';
import {EDGE} from '#/ui/loaded/edges';
import Divider from '#/ui/surfaces/Divider';
import Text from '#/ui/text/Text';
import styled, {themed} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {Entrant, OrdinalRange} from '../parts';
import {keepRows, type TabRow} from '../tabs';

const Range = styled(DataTableCell)`
  width: 30%;
`;

const Who = styled(DataTableCell)`
  flex: 1;
  padding-end: ${EDGE}px;
`;

export const ResultsPlacementHeader = ({isSolo}: {isSolo: boolean}) => (
  <DataTableRow>
    <Range variant="title">
      <Text weight="bold">#</Text>
    </Range>
    <Who variant="title">
      <Text weight="bold">
        <FormattedMessage {...(isSolo ? sharedMessages.player : sharedMessages.team)} />
      </Text>
    </Who>
  </DataTableRow>
);

type Props = {
  placement: Placement;
  /** Of the first who shares these places. */
  bounds?: PlacementGroup['bounds'];
};

function ResultsPlacementItem({placement: {id, type, name, avatar}, bounds}: Props) {
  const {formatMessage} = useIntl();
  const openPlaced = useOpenPlaced();

  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.5}
      disabled={!id}
      onPress={() => openPlaced(id, type)}
    >
      {bounds && <Divider />}
      <DataTableRow>
        <Range>
          {bounds && (
            <Text>
              <OrdinalRange {...bounds} />
            </Text>
          )}
        </Range>
        <Who>
          <Entrant
            name={name ?? formatMessage(sharedMessages.toBeDecided)}
            avatar={avatar}
            color={name ? undefined : white.mediumEmphasis(themed)}
          />
        </Who>
      </DataTableRow>
    </TouchableOpacity>
  );
}

const makeRow = (placement: StoredPlacement, bounds?: Props['bounds']): TabRow => ({
  key: placement.placementId,
  kind: 'placement',
  view: <ResultsPlacementItem placement={placement} bounds={bounds} />,
});
const laterRowOf = keepRows(makeRow);

/** Hundreds may share their places, so each of them is a row of its own. */
export const listPlacements = (groups: ChampionshipResults): TabRow[] =>
  groups.flatMap(({bounds, placements}) =>
    placements.map((placement, index) =>
      index ? laterRowOf(placement) : makeRow(placement, bounds),
    ),
  );
