import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {Poster} from '#/games/Poster';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {GameBox, TILE_RATIO} from './GameBox';
import {selectShelves} from './shelves';

const COLUMNS = [0, 1, 2];

const Row = styled.View`
  flex-direction: row;
  gap: ${space.mc};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;
const Cell = styled.View`
  flex: 1;
`;

const Cells = ({children}: {children: (column: number) => ReactNode}) => (
  <Row>
    {COLUMNS.map(column => (
      <Cell key={column}>{children(column)}</Cell>
    ))}
  </Row>
);

const inRows = (ids: string[]) =>
  Array.from({length: Math.ceil(ids.length / COLUMNS.length)}, (_, row) =>
    ids.slice(row * COLUMNS.length, (row + 1) * COLUMNS.length),
  );

/** All games, from which the player picks the one that the tab shows. */
export function GameLibraryScreen() {
  const {formatMessage} = useIntl();
  const {top} = useSafeAreaInsets();
  const loading = useGetGames({});
  const shelves = useAppSelector(selectShelves);
  // Until the whole list is there, the store may hold a single game's record.
  const sections = loading.isLoading
    ? undefined
    : (['mobile', 'other'] as const).map(key => ({
        key,
        title: formatMessage(sharedMessages[key]),
        data: inRows(shelves[key]),
      }));
  return (
    <View style={{flex: 1, paddingTop: top}}>
      <AsyncSectionList
        loading={loading}
        sections={sections}
        rowInset={0}
        keyExtractor={ids => ids.join()}
        renderItem={({item: ids}) => (
          <Cells>{column => ids[column] && <GameBox gameId={ids[column]} />}</Cells>
        )}
        placeholder={
          <View aria-busy style={{paddingTop: sizing(11)}}>
            <Cells>{() => <Poster ratio={TILE_RATIO} />}</Cells>
          </View>
        }
        empty={{title: formatMessage(sharedMessages.nothingToShowAtTheMoment)}}
      />
    </View>
  );
}
