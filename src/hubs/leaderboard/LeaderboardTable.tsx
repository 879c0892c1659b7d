/*
 * Lays out the header and the rows of a rankings table. Both build on the same styled cells, and
 * their columns line up only because widths and flex values are shared, so change a cell for both
 * at once. Callers supply the value columns and may add a last column through `children`. Pressing
 * a row opens the ranked entity.
 */
import type {ReactNode} from 'react';
import {FormattedMessage} from 'react-intl';
import {TouchableOpacity} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {Level} from '#/ui/media/Level';
import Divider from '#/ui/surfaces/Divider';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space, theme, white} from '#/ui/theme/tokens';
import type {Ranking} from '../data/leaderboards/types';
import {useOpenRankedEntity} from './useOpenRankedEntity';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  padding: ${space.mc} ${space.s} ${space.mc} ${SCREEN_PADDING}px;
`;

/**
 * A minimum width, so that short and long positions start the next column at the same place.
 */
const Position = styled(Text)`
  min-width: ${sizing(10)}px;
  padding-end: ${space.xs};
`;

/** Long names are cut off here, so that the numbers still fit on a narrow phone. */
const Participant = styled.View`
  flex: 2.5;
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;

/**
 * Each value column gets one share of the free width and the participant 2.5. With three value
 * columns, the participant gets 2.5 of 5.5 shares, about 45%.
 */
const ValueCell = styled.View`
  flex: 1;
  align-items: center;
`;

const ValueText = styled(Text)`
  color: ${white.highEmphasis};
`;

type HeaderProps = {
  /**
   * Already translated titles. They also serve as React keys, so no two may be equal.
   */
  headerItems: readonly string[];
  /** An extra last column with its own width. Each `LeaderboardItem` needs the same column. */
  children?: ReactNode;
};

export const LeaderboardHeader = ({headerItems, children}: HeaderProps) => (
  <Row style={{backgroundColor: theme.base(themeProps)}}>
    <Position weight="bold">#</Position>
    <Participant>
      <Text weight="bold" size="small">
        <FormattedMessage {...sharedMessages.participant} />
      </Text>
    </Participant>
    {headerItems.map(title => (
      <ValueCell key={title}>
        <Text weight="bold" size="small" numberOfLines={1} style={{maxWidth: '100%'}}>
          {title}
        </Text>
      </ValueCell>
    ))}
    {children}
  </Row>
);

/**
 * Props of a single row. `values` are matched to the header's titles by position alone, so both
 * lists need the same order.
 */
type Props = {
  ranking: Ranking;
  /** One value for each of the header's `headerItems`. */
  values: readonly ReactNode[];
  /**
   * Highlights the row and shows the position as an ordinal number instead of a plain one.
   */
  isUserRanking?: boolean;
  /**
   * Blocks the press. `RankingRow` sets this during a drag, so that the click that ends the drag
   * doesn't open the entity.
   */
  disabled?: boolean;
  children?: ReactNode;
};

/**
 * A ranking may lack its `placement`. The row then still renders, with level 0 and no name, and a
 * press passes undefined for both the id and the type. The user's own row shows the ordinal of 0
 * if the position is missing, while other rows leave the cell empty.
 */
export function LeaderboardItem({
  ranking: {position, placement},
  values,
  isUserRanking,
  disabled,
  children,
}: Props) {
  const openRankedEntity = useOpenRankedEntity();

  return (
    <TouchableOpacity
      accessibilityRole="button"
      disabled={disabled}
      activeOpacity={0.5}
      onPress={() => openRankedEntity(placement?.entity_id, placement?.type)}
    >
      <Row style={isUserRanking && {backgroundColor: primary.mediumEmphasis(themeProps)}}>
        <Position>
          {isUserRanking ? (
            <FormattedMessage {...sharedMessages.ordinal} values={{value: position ?? 0}} />
          ) : (
            position
          )}
        </Position>
        <Participant>
          <Avatar src={placement?.entity_avatar} size={sizing(6)} />
          <Level level={placement?.entity_skill_level ?? 0} size={sizing(6)} />
          <Text numberOfLines={1} style={{flex: 1}}>
            {placement?.entity_name}
          </Text>
        </Participant>
        {values.map((value, column) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the columns never change their order
          <ValueCell key={column}>
            {renderTextOrElement(value, text => (
              <ValueText>{text}</ValueText>
            ))}
          </ValueCell>
        ))}
        {children}
      </Row>
      <Divider />
    </TouchableOpacity>
  );
}
