import {ScrollView} from 'react-native';
import Author from '#/ui/display/Author';
import {DataTableCell, DataTableRow} from '#/ui/display/DataTable';
import Divider from '#/ui/surfaces/Divider';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';
import {samplePicture} from '../samplePicture';
import {getBounds, type PlacementGroup} from './ordinals';

const PLACE = {width: '25%'} as const;
const PLAYER = {width: '75%'} as const;
const SHRINKING = {flexShrink: 1, minWidth: 0};

const player = (name: string) => ({id: name, name});
const playerWithFace = (name: string) => ({...player(name), avatar: samplePicture('avatar', name)});
const GROUPS: PlacementGroup[] = [
  {bounds: {left: 1, right: 1}, placements: [playerWithFace('Nimbus')]},
  {bounds: {left: 2, right: 2}, placements: [player('quick_silver')]},
  {
    bounds: {left: 3, right: 4},
    placements: [playerWithFace('Ada'), player('the_one_with_the_long_name')],
  },
  {
    bounds: {left: 5, right: 8},
    placements: [player('Fox'), playerWithFace('Rook'), playerWithFace('Juno'), player('Kit')],
  },
];

export default function ResultsTable() {
  return (
    <ScrollView>
      <DataTableRow>
        <DataTableCell variant="title" style={PLACE}>
          <Text>#</Text>
        </DataTableCell>
        <DataTableCell variant="title" style={PLAYER}>
          <Text>Player</Text>
        </DataTableCell>
      </DataTableRow>
      {GROUPS.map(({bounds, placements}, index) => [
        index > 0 && <Divider key={`above ${bounds.left}`} />,
        <DataTableRow key={bounds.left}>
          <DataTableCell style={PLACE}>
            <Text>{getBounds(bounds)}</Text>
          </DataTableCell>
          <DataTableCell style={PLAYER}>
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
