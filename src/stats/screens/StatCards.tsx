import {useIntl} from 'react-intl';
import type {StyleProp, TextStyle} from 'react-native';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import StatsItem from '#/ui/display/StatsItem';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import {Title} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {premium, space, white} from '#/ui/theme/tokens';
import {selectStatLabel} from '../data/config/selectors';
import {formatStat} from '../data/formatStat';
import {isValue} from '../graph/axis';
import {useStatSeries} from './useStatSeries';

export const CardList = styled.View`
  gap: ${space.s};
  padding: 0 ${SCREEN_PADDING}px;
`;
const Row = styled.View`
  flex-direction: row;
  gap: ${space.s};
`;
const Cell = styled.View`
  flex: 1;
`;
const StatText = styled(Title).attrs({size: 'large', numberOfLines: 1})``;
const ResultText = styled(Title).attrs({size: 'large'})<{isLoss: boolean}>`
  color: ${props => (props.isLoss ? white.mediumEmphasis : premium.enabled)(props)};
`;

/**
 * Shows "W" or "L" for each match. In `results`, "0" is a loss, and null means that the match has
 * no result.
 */
export function LastResults({
  results,
  style,
}: {
  results: readonly (string | null)[];
  style?: StyleProp<TextStyle>;
}) {
  const playedResults = [...results.entries()].filter(([, result]) => result !== null);
  return (
    <StatText style={style}>
      {playedResults.length
        ? playedResults.map(([index, result]) => (
            <ResultText key={index} isLoss={result === '0'}>
              {result === '0' ? 'L ' : 'W '}
            </ResultText>
          ))
        : 'No results'}
    </StatText>
  );
}

type StatRef = {gameId: string; statId: string};

/**
 * A card with a stat's value and label. If `value` is a list, the card shows the results of recent
 * matches.
 */
export function SummaryStatItem({gameId, statId, value}: StatRef & {value: unknown}) {
  const intl = useIntl();
  const label = useAppSelector(state => selectStatLabel(state, {gameId, statId}));
  return (
    <StatsItem
      title={
        Array.isArray(value) ? (
          <LastResults results={value} />
        ) : (
          <StatText>{formatStat(value, intl)}</StatText>
        )
      }
      subtitle={label}
      style={{flexGrow: 1}}
    />
  );
}

type GridProps = {
  gameId: string;
  statIds: readonly string[];
  values?: Record<string, unknown> | null;
};

/** Shows two cards per row. If the last row has a single card, half of the row stays empty. */
export function StatGrid({gameId, statIds, values}: GridProps) {
  const renderCell = (statId?: string) =>
    statId ? (
      <Cell>
        <SummaryStatItem gameId={gameId} statId={statId} value={getOwn(values, statId)} />
      </Cell>
    ) : (
      <Cell testID="additionalView" />
    );
  return statIds.map(
    (statId, index) =>
      index % 2 === 0 && (
        <Row key={statId}>
          {renderCell(statId)}
          {renderCell(statIds[index + 1])}
        </Row>
      ),
  );
}

type PerformanceProps = StatRef & {id: string; onPress?: (statId: string, label: string) => void};

/** Shows the latest value of a stat. Matches without a value are skipped. */
export function PerformanceStatItem({id, gameId, statId, onPress}: PerformanceProps) {
  const intl = useIntl();
  const label = useAppSelector(state => selectStatLabel(state, {gameId, statId}));
  const lastValue = useStatSeries(id, gameId, statId)?.filter(isValue).at(-1);
  return (
    <StatsItem
      testID="StatItem"
      title={<StatText>{formatStat(lastValue, intl)}</StatText>}
      subtitle={label}
      rightAccessory={onPress && <RowArrow />}
      onPress={onPress && label ? () => onPress(statId, label) : undefined}
    />
  );
}
