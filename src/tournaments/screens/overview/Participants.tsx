import {useEffect} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {Easing, useSharedValue, withTiming} from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import {Muted, Row} from '#/tournaments/joining/layout';
import Tag from '#/ui/controls/Tag';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {CircularProgress} from '#/ui/progress/CircularProgress';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import Text from '#/ui/text/Text';
import styled, {themed} from '#/ui/theme/styled';
import {sizing, space, theme, white} from '#/ui/theme/tokens';
import {Box} from './layout';

const Count = styled.View`
  flex: 1;
  align-items: center;
  padding: ${space.mc};
`;

type Props = {championship: Championship};

export const Counts = ({championship, onPress}: Props & {onPress: () => void}) => (
  <CardActionArea onPress={onPress}>
    <Box style={{flexDirection: 'row'}}>
      <Count>
        <Text size="large" weight="bold">
          {championship.currentSubscriptions ?? 0}
        </Text>
        <Muted>
          <FormattedMessage {...sharedMessages.registeredNumber} />
        </Muted>
      </Count>
      <Count>
        <Text size="large" weight="bold">
          {championship.slots ?? 0}
        </Text>
        <Muted>
          <FormattedMessage {...sharedMessages.slotsOnly} />
        </Muted>
      </Count>
    </Box>
  </CardActionArea>
);

/** Where teams register before they have a slot: how many slots are taken. */
export function Participants({championship}: Props) {
  const {formatMessage} = useIntl();
  const slots = championship.slots ?? 0;
  const taken = championship.participants?.withReservedSlot ?? 0;
  const ratio = slots ? Math.min(taken / slots, 1) : 0;
  const progress = useSharedValue(0);
  useEffect(
    () => progress.set(withTiming(ratio, {duration: 750, easing: Easing.ease})),
    [progress, ratio],
  );

  return (
    <Box>
      <Row style={{padding: sizing(3)}}>
        <CircularProgress progress={progress} backgroundColor={theme.base(themed)}>
          <Icon
            source={appIcons.icon_team_filled}
            size={sizing(4)}
            color={white.highEmphasis(themed)}
          />
        </CircularProgress>
        <Text size="large" weight="bold">
          {taken}{' '}
          <Muted size="large" weight="bold">
            / {slots}
          </Muted>
        </Text>
        {ratio === 1 && <Tag middleSlot={formatMessage(sharedMessages.full)} />}
      </Row>
    </Box>
  );
}
