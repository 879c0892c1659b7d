/*
 * Renders a table of final placements in which players who share a place are listed together in
 * one row. The sample groups supply the place bounds and the players, and `getBounds` turns the
 * bounds into a label such as "5th - 8th". The two column widths apply to the title row and the
 * group rows alike, so the cells line up.
 */
import {ScrollView} from 'react-native';
import Author from '#/ui/display/Author';
import {DataTableCell, DataTableRow} from '#/ui/display/DataTable';
import Divider from '#/ui/surfaces/Divider';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';
import {getSampleImageUrl} from '../getSampleImageUrl';
import {getBounds, type PlacementGroup} from './ordinals';

const PLACE_COLUMN = {width: '25%'} as const;
const PLAYER_COLUMN = {width: '75%'} as const;
/**
 * React Native views don't shrink by default, so a long name needs this to stay within its column.
 */
const SHRINKING = {flexShrink: 1, minWidth: 0};

/**
 * The name doubles as the ID and later as the React key, so names must be unique within a group.
 */
const createPlayer = (name: string) => ({id: name, name});
const createPlayerWithAvatar = (name: string) => ({
  ...createPlayer(name),
  avatar: getSampleImageUrl('avatar', name),
});
/**
 * A group holds as many players as its bounds span: 5 to 8 needs four. The left bounds must
 * differ, because they are the row keys.
 */
const GROUPS: PlacementGroup[] = [
  {bounds: {left: 1, right: 1}, placements: [createPlayerWithAvatar('Nimbus')]},
  {bounds: {left: 2, right: 2}, placements: [createPlayer('quick_silver')]},
  {
    bounds: {left: 3, right: 4},
    placements: [createPlayerWithAvatar('Ada'), createPlayer('the_one_with_the_long_name')],
  },
  {
    bounds: {left: 5, right: 8},
    placements: [
      createPlayer('Fox'),
      createPlayerWithAvatar('Rook'),
      createPlayerWithAvatar('Juno'),
      createPlayer('Kit'),
    ],
  },
];

/**
 * The map returns a divider and a row as an array for a group, so both need a key. The prefix
 * "above" keeps the two keys apart, and for the first group `false` stands in place of the divider
 * and draws nothing.
 */
export default function ResultsTable() {
  return (
    <ScrollView>
      <DataTableRow>
        <DataTableCell variant="title" style={PLACE_COLUMN}>
          <Text>#</Text>
        </DataTableCell>
        <DataTableCell variant="title" style={PLAYER_COLUMN}>
          <Text>Player</Text>
        </DataTableCell>
      </DataTableRow>
      {GROUPS.map(({bounds, placements}, index) => [
        index > 0 && <Divider key={`above ${bounds.left}`} />,
        <DataTableRow key={bounds.left}>
          <DataTableCell style={PLACE_COLUMN}>
            <Text>{getBounds(bounds)}</Text>
          </DataTableCell>
          <DataTableCell style={PLAYER_COLUMN}>
            {placements.map(({id, name, avatar}) => (
              <Author
                key={id}
                size={sizing(6)}
                title={
                  <Text weight="bold" style={SHRINKING}>
                    {name}
                  </Text>
                }
                avatar={avatar}
              />
            ))}
          </DataTableCell>
        </DataTableRow>,
      ])}
    </ScrollView>
  );
}
