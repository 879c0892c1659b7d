/*
 * Turns the stored results into list rows with a column for the range of places and one for the
 * participant. Each group is flattened into one row per participant, and only the first row of a
 * group receives the bounds. The header uses the same two cells as the rows, which keeps the
 * columns aligned.
 */
import {FormattedMessage, useIntl} from 'react-intl';
import {TouchableOpacity} from 'react-native';
import {useOpenRankedEntity} from '#/hubs/leaderboard/useOpenRankedEntity';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {
  ChampionshipResults,
  Placement,
  PlacementGroup,
  StoredPlacement,
} from '#/tournaments/data/results/types';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {DataTableCell, DataTableRow} from '#/ui/display/DataTable';
import Divider from '#/ui/surfaces/Divider';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {OrdinalRange, ParticipantName} from '../sharedComponents';
import {memoizeRows, type TabRow} from '../tabs';

const RangeCell = styled(DataTableCell)`
  width: 30%;
`;

/**
 * Takes the width that the range column leaves over.
 */
const NameCell = styled(DataTableCell)`
  flex: 1;
  padding-end: ${SCREEN_PADDING}px;
`;

export const ResultsPlacementHeader = ({isSolo}: {isSolo: boolean}) => (
  <DataTableRow>
    <RangeCell variant="title">
      <Text weight="bold">#</Text>
    </RangeCell>
    <NameCell variant="title">
      <Text weight="bold">
        <FormattedMessage {...(isSolo ? sharedMessages.player : sharedMessages.team)} />
      </Text>
    </NameCell>
  </DataTableRow>
);

type Props = {
  placement: Placement;
  /**
   * The range of places that the participant shares with others, such as 5 to 8. The range is shown
   * only beside the first of these participants.
   */
  bounds?: PlacementGroup['bounds'];
};

/**
 * The bounds control both the divider and the range, so a line separates groups but not the
 * participants within one. A placement without an id can't be pressed, and one without a name
 * shows the "to be decided" text in a fainter color.
 */
function ResultsPlacementItem({placement: {id, type, name, avatar}, bounds}: Props) {
  const {formatMessage} = useIntl();
  const openRankedEntity = useOpenRankedEntity();

  return (
    <TouchableOpacity
      accessibilityRole="button"
      activeOpacity={0.5}
      disabled={!id}
      onPress={() => openRankedEntity(id, type)}
    >
      {bounds && <Divider />}
      <DataTableRow>
        <RangeCell>
          {bounds && (
            <Text>
              <OrdinalRange {...bounds} />
            </Text>
          )}
        </RangeCell>
        <NameCell>
          <ParticipantName
            name={name ?? formatMessage(sharedMessages.toBeDecided)}
            avatar={avatar}
            color={name ? undefined : white.mediumEmphasis(themeProps)}
          />
        </NameCell>
      </DataTableRow>
    </TouchableOpacity>
  );
}

/**
 * The key comes from placementId and not from the participant's id, which can be missing while a
 * place is undecided.
 */
const createPlacementRow = (placement: StoredPlacement, bounds?: Props['bounds']): TabRow => ({
  key: placement.placementId,
  kind: 'placement',
  view: <ResultsPlacementItem placement={placement} bounds={bounds} />,
});
/**
 * Only rows without a range are memoized, since they depend on the placement alone. For places 5
 * to 8 with four participants, the first row is created with the bounds and the other three come
 * from here.
 */
const getRowWithoutRange = memoizeRows(createPlacementRow);

/**
 * Creates a row for each participant instead of one for each range of places, because hundreds of
 * participants can share a range. The list then renders only the visible ones.
 */
export const createPlacementRows = (groups: ChampionshipResults): TabRow[] =>
  groups.flatMap(({bounds, placements}) =>
    placements.map((placement, index) =>
      index === 0 ? createPlacementRow(placement, bounds) : getRowWithoutRange(placement),
    ),
  );
