/*
 * Provides the row layout that the bracket cards and the full rankings screen share, so that both
 * show position, name and points in the same columns.
 */
import {View} from 'react-native';
import type {Ranking} from '#/hubs/data/leaderboards/types';
import {Row} from '#/tournaments/joining/layout';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {ParticipantName} from '../sharedComponents';

/**
 * The minimum width makes names start at the same offset after "1" and "10".
 */
export const Position = styled(Text)`
  min-width: ${sizing(6)}px;
`;

export const PaddedRow = styled(Row)`
  padding: ${space.s} ${space.m};
`;

/** Shows a participant of a free-for-all match with their position and points. */
export const RankingLine = ({
  ranking: {position, placement, points},
  color,
}: {
  ranking: Ranking;
  /**
   * Applies to the name only, not to the position or points.
   */
  color?: string;
}) => (
  <PaddedRow>
    <Position>{position}</Position>
    <View style={{flex: 1}}>
      <ParticipantName
        name={placement?.entity_name}
        avatar={placement?.entity_avatar}
        color={color}
      />
    </View>
    <Text weight="bold">{points}</Text>
  </PaddedRow>
);
