/*
 * Draws the row of select boxes above the rankings from the state that `useHubLeaderboard`
 * returns. `Select` deals in labels and indexes, while the hook deals in option values, so
 * `Picker` translates in both directions. A choice goes straight back to the hook, whose new
 * selection then rerenders the row.
 */
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Select from '#/ui/controls/Select';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {type Option, SEASON_ITEM_VALUE} from './leaderboardSelection';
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
  /**
   * Share of the row's width. Next to each other, the pickers split it 2 to 3; a lone picker fills
   * the row.
   */
  flex: number;
  disabled: boolean;
  onSelect(value: string): void;
};

/**
 * The chosen item is looked up by index, not by label, so two events with the same name can still
 * be told apart. A value without an option shows an empty label.
 */
const Picker = ({name, options, value, flex, disabled, onSelect}: PickerProps) => (
  <View style={{flex: flex}}>
    <Select
      accessibilityLabel={name}
      items={options.map(({label}) => label)}
      value={options.find(option => option.value === value)?.label ?? ''}
      disabled={disabled}
      onValueChange={(_, index) => onSelect(options[index]?.value ?? '')}
    />
  </View>
);

/** Lets players choose one of the hub's leaderboards and, for the season leaderboard, a season. */
export function LeaderboardPickers({
  options,
  selection,
  isEnabled,
  ...leaderboard
}: HubLeaderboardState) {
  const {formatMessage} = useIntl();
  // Until the leaderboards are loaded, the selection falls back to the season leaderboard.
  // Checking `isEnabled` as well keeps the season picker from appearing too early.
  return (
    <Row>
      <Picker
        name={formatMessage(sharedMessages.leaderboard)}
        options={options.leaderboards}
        value={selection.leaderboard}
        flex={2}
        disabled={!isEnabled}
        onSelect={leaderboard.chooseLeaderboard}
      />
      {isEnabled && selection.leaderboard === SEASON_ITEM_VALUE && (
        <Picker
          name={formatMessage(sharedMessages.season)}
          options={options.seasons}
          value={selection.season}
          flex={3}
          disabled={false}
          onSelect={leaderboard.chooseSeason}
        />
      )}
    </Row>
  );
}
