/*
 * Shows how full a tournament is, in one of two forms between which the parent chooses. One is a
 * pressable box with the registered number beside the number of slots. The other is a progress
 * ring for reserved slots, whose fill is a shared value that an effect animates whenever the ratio
 * changes. Missing numbers are shown as 0 in both.
 */
import {useEffect} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {Easing, useSharedValue, withTiming} from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import {MutedText, Row} from '#/tournaments/joining/layout';
import Tag from '#/ui/controls/Tag';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {CircularProgress} from '#/ui/progress/CircularProgress';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, theme, white} from '#/ui/theme/tokens';
import {OverviewBox} from './layout';

/**
 * The equal flex values split the row into two halves, however long the numbers or labels are.
 */
const CountCell = styled.View`
  flex: 1;
  align-items: center;
  padding: ${space.mc};
`;

type Props = {championship: Championship};

export const ParticipantCounts = ({championship, onPress}: Props & {onPress: () => void}) => (
  <CardActionArea onPress={onPress}>
    <OverviewBox style={{flexDirection: 'row'}}>
      <CountCell>
        <Text size="large" weight="bold">
          {championship.currentSubscriptions ?? 0}
        </Text>
        <MutedText>
          <FormattedMessage {...sharedMessages.registeredNumber} />
        </MutedText>
      </CountCell>
      <CountCell>
        <Text size="large" weight="bold">
          {championship.slots ?? 0}
        </Text>
        <MutedText>
          <FormattedMessage {...sharedMessages.slotsOnly} />
        </MutedText>
      </CountCell>
    </OverviewBox>
  </CardActionArea>
);

/** In tournaments with pre-registration, shows how many slots are reserved. */
export function Participants({championship}: Props) {
  const {formatMessage} = useIntl();
  const slots = championship.slots ?? 0;
  const reservedSlots = championship.participants?.withReservedSlot ?? 0;
  // Keeps the ratio between 0 and 1: 24 of 32 slots gives 0.75, and 40 of 32 gives 1 instead of
  // 1.25. The cap also lets the "full" tag below test for exactly 1. With 0 slots the division is
  // skipped and the ratio is 0, so such a tournament isn't marked as full.
  const filledRatio = slots ? Math.min(reservedSlots / slots, 1) : 0;
  // Starts at 0 rather than at the current ratio, so the ring fills up from empty when it first
  // appears.
  const progress = useSharedValue(0);
  // Runs after the first render and again when the ratio changes. A later change animates from the
  // value the ring has at that moment, not from 0 again.
  useEffect(
    () => progress.set(withTiming(filledRatio, {duration: 750, easing: Easing.ease})),
    [progress, filledRatio],
  );

  return (
    <OverviewBox>
      <Row style={{padding: sizing(3)}}>
        <CircularProgress progress={progress} backgroundColor={theme.base(themeProps)}>
          <Icon
            source={appIcons.icon_team_filled}
            size={sizing(4)}
            color={white.highEmphasis(themeProps)}
          />
        </CircularProgress>
        <Text size="large" weight="bold">
          {reservedSlots}{' '}
          <MutedText size="large" weight="bold">
            / {slots}
          </MutedText>
        </Text>
        {filledRatio === 1 && <Tag middleSlot={formatMessage(sharedMessages.full)} />}
      </Row>
    </OverviewBox>
  );
}
