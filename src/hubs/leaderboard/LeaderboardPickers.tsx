import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Select from '#/ui/controls/Select';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {type Option, SEASON_ITEM_VALUE} from './choices';
import type {HubLeaderboardState} from './useHubLeaderboard';

const Row = styled.View`
  flex-direction: row;
  gap: ${space.s};
  padding: ${SCREEN_PADDING}px;
`;

type PickerProps = {
  name: string;
  options: Option[];
  value?: string;
  share: number;
  disabled: boolean;
  onChoose(value: string): void;
};

const Picker = ({name, options, value, share, disabled, onChoose}: PickerProps) => (
  <View style={{flex: share}}>
    <Select
      accessibilityLabel={name}
      items={options.map(({label}) => label)}
      value={options.find(option => option.value === value)?.label ?? ''}
      disabled={disabled}
      onValueChange={(_, index) => onChoose(options[index]?.value ?? '')}
    />
  </View>
);

export function LeaderboardPickers({options, choice, canChoose, ...board}: HubLeaderboardState) {
  const {formatMessage} = useIntl();
  return (
    <Row>
      <Picker
        name={formatMessage(sharedMessages.leaderboard)}
        options={options.leaderboards}
        value={choice.leaderboard}
        share={2}
        disabled={!canChoose}
        onChoose={board.chooseLeaderboard}
      />
      {canChoose && choice.leaderboard === SEASON_ITEM_VALUE && (
        <Picker
          name={formatMessage(sharedMessages.season)}
          options={options.seasons}
          value={choice.season}
          share={3}
          disabled={false}
          onChoose={board.chooseSeason}
        />
      )}
    </Row>
  );
}
