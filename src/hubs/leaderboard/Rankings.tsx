/*
 * Assembles the wide rankings table from the scrolling row, the generic table cells and the prize
 * column. The caller owns `offset` and must pass the same shared value to the header and to every
 * row, because that value alone keeps them aligned while one of them is dragged.
 */
import {useIntl} from 'react-intl';
import type {SharedValue} from 'react-native-reanimated';
import type {Ranking} from '#/hubs/data/leaderboards/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import {HorizontalScrollIndicator, HorizontalScrollRow} from './HorizontalScrollRow';
import {LeaderboardHeader, LeaderboardItem} from './LeaderboardTable';
import {PrizeCell} from './PrizeCell';

/**
 * Shared by the rows, the header and the scroll bar. Different widths would give them different
 * scroll limits.
 */
const TABLE_WIDTH = sizing(128);

/**
 * Used in the header and in each row. It is slightly wider than the prize cell inside it (28
 * against 25 sizing units), which leaves a gap at the sides.
 */
const PrizeColumn = styled.View`
  align-items: center;
  width: ${sizing(28)}px;
`;

type Props = {offset: SharedValue<number>};

/**
 * The order of `values` must match the titles in `RankingsHeader`: matches, won, points.
 */
export const RankingRow = ({
  offset,
  ranking,
  isUserRanking,
}: Props & {ranking: Ranking; isUserRanking?: boolean}) => (
  <HorizontalScrollRow offset={offset} width={TABLE_WIDTH}>
    {isDragged => (
      <LeaderboardItem
        disabled={isDragged}
        ranking={ranking}
        isUserRanking={isUserRanking}
        values={[ranking.played, ranking.won, ranking.points]}
      >
        <PrizeColumn>
          <PrizeCell prizes={ranking.prizes} />
        </PrizeColumn>
      </LeaderboardItem>
    )}
  </HorizontalScrollRow>
);

/** Shows the column titles and, below them, the current player's own ranking. */
export function RankingsHeader({offset, ownRanking}: Props & {ownRanking?: Ranking}) {
  const {formatMessage} = useIntl();
  const {matches, won, points, prize} = sharedMessages;
  // The titles sit in a scrolling row too, so they follow the columns. They ignore the drag flag
  // because there is nothing to press.
  return (
    <>
      <HorizontalScrollRow offset={offset} width={TABLE_WIDTH}>
        {() => (
          <LeaderboardHeader
            headerItems={[matches, won, points].map(title => formatMessage(title))}
          >
            <PrizeColumn>
              <Text weight="bold">{formatMessage(prize)}</Text>
            </PrizeColumn>
          </LeaderboardHeader>
        )}
      </HorizontalScrollRow>
      <HorizontalScrollIndicator offset={offset} width={TABLE_WIDTH} />
      {ownRanking && <RankingRow offset={offset} ranking={ownRanking} isUserRanking />}
    </>
  );
}
