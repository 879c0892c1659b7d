/*
 * Shows the game library as two sections, mobile and other games, in a grid of three columns.
 * `useGetGames` tracks the loading, while the ids come from the store through
 * `selectLibraryGameIds`. The list renders whole rows, so `splitIntoRows` groups the ids first,
 * and each `GameBox` then gets a single id.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/accounts/hooks';
import {GamePoster} from '#/games/GamePoster';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {GameBox, POSTER_RATIO} from './GameBox';
import {selectLibraryGameIds} from './selectLibraryGameIds';

/**
 * The values are also indexes into a row's ids, so they must count up from 0 without gaps.
 */
const COLUMNS = [0, 1, 2];

const Row = styled.View`
  flex-direction: row;
  gap: ${space.mc};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;
const Cell = styled.View`
  flex: 1;
`;

/**
 * Renders a cell for each column even if `children` returns nothing. The empty cells keep the
 * tiles of a short last row at a third of the width.
 */
const GridRow = ({children}: {children: (column: number) => ReactNode}) => (
  <Row>
    {COLUMNS.map(column => (
      <Cell key={column}>{children(column)}</Cell>
    ))}
  </Row>
);

/**
 * Seven ids give ceil(7 / 3) = 3 rows with 3, 3 and 1 ids, as `slice` stops at the end of the
 * list. An empty list gives no rows.
 */
const splitIntoRows = (ids: string[]) =>
  Array.from({length: Math.ceil(ids.length / COLUMNS.length)}, (_, row) =>
    ids.slice(row * COLUMNS.length, (row + 1) * COLUMNS.length),
  );

/** Lists all games. Selecting a game opens its page in this tab. */
export function GameLibraryScreen() {
  const {formatMessage} = useIntl();
  const {top} = useSafeAreaInsets();
  const request = useGetGames({});
  const gameIds = useAppSelector(selectLibraryGameIds);
  // Wait for the complete list, because the store might contain only a single game until then.
  const sections = request.isLoading
    ? undefined
    : (['mobile', 'other'] as const).map(key => ({
        key,
        title: formatMessage(sharedMessages[key]),
        data: splitIntoRows(gameIds[key]),
      }));
  // The joined ids are a row's key, which is unique as long as no two rows hold the same ids.
  return (
    <View style={{flex: 1, paddingTop: top}}>
      <AsyncSectionList
        request={request}
        sections={sections}
        rowInset={0}
        keyExtractor={ids => ids.join()}
        renderItem={({item: ids}) => (
          <GridRow>{column => ids[column] && <GameBox gameId={ids[column]} />}</GridRow>
        )}
        placeholder={
          <View aria-busy style={{paddingTop: sizing(11)}}>
            <GridRow>{() => <GamePoster ratio={POSTER_RATIO} />}</GridRow>
          </View>
        }
        empty={{title: formatMessage(sharedMessages.nothingToShowAtTheMoment)}}
      />
    </View>
  );
}
