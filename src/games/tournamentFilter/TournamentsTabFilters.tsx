/*
 * Lets the player edit a draft of the tournament filter in a sheet and stores it only on
 * confirmation. Opening the sheet copies the applied filter into `pending`, the chips replace that
 * draft with a toggled one, and `apply` dispatches it. Dismissing the sheet with changes first
 * asks what to do with them. `pending` also controls the sheet's visibility, so clearing it both
 * closes the sheet and discards the draft.
 */
import {useNavigation} from '@react-navigation/native';
import isEqual from 'fast-deep-equal';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {setDefaultFilter} from '#/core/memory/searchFilter';
import {useAppDispatch} from '#/core/store/hooks';
import {usePublicGameModes} from '#/games/data/modes/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {TOURNAMENT_STATUSES} from '#/tournaments/data/filters/constants';
import type {TournamentsFilter} from '#/tournaments/data/filters/types';
import {Badge} from '#/ui/avatar/Badge';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import Chip from '#/ui/controls/Chip';
import {useModal} from '#/ui/feedback/useModal';
import {objectIcons} from '#/ui/media/systemIcons';
import ActionSheet from '#/ui/sheets/ActionSheet';
import Divider from '#/ui/surfaces/Divider';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {FilterBar, FilterButton, FilterGroup, FilterSection} from './filterComponents';
import {countActiveFilters, listGameModes, toggleGameMode, toggleStatus} from './rules';

const ModalButtons = styled.View`
  flex-direction: row;
  justify-content: center;
  gap: ${space.s};
`;

/**
 * The check mark is only a sign that the chip is on, so it goes into the slot that doesn't react
 * to presses. An undefined `isOn`, from a filter without that list, counts as off.
 */
const ChoiceChip = ({isOn, ...chip}: {isOn?: boolean; label: string; onPress: () => void}) => (
  <Chip
    {...chip}
    variant={isOn ? 'active' : 'clear'}
    nonInteractiveSlotIcon={isOn ? objectIcons.icon_check : undefined}
  />
);

/** The bar above a game's tournaments, with a sheet for filtering by game mode and status. */
export function TournamentsTabFilters({
  gameId,
  filter,
}: {
  /**
   * Only used to load the game modes on offer. The filter that is stored comes from `filter`.
   */
  gameId: string;
  filter: TournamentsFilter;
}) {
  const {formatMessage, locale} = useIntl();
  const dispatch = useAppDispatch();
  const dialog = useModal();
  const navigation = useNavigation();
  // The filter in the sheet, or undefined while the sheet is closed.
  const [pending, setPending] = useState<TournamentsFilter>();
  // While the sheet is closed, the draft is the applied filter itself, so `isChanged` is false.
  const draft = pending ?? filter;
  // Compare the contents, not the references. The filter is derived again while the page renders,
  // so an equal filter can be a different object.
  const isChanged = !isEqual(draft, filter);
  // Counted from the applied filter, not from the draft, so the badge doesn't change while the
  // player is still choosing.
  const activeCount = countActiveFilters(filter);
  // The filter stores regions as a list, and the modes are loaded for the first one.
  const {data} = usePublicGameModes({game: gameId, region: filter.region?.[0] ?? ''});
  // Add the selected modes even if this region or language doesn't have them, because the player
  // couldn't deselect them otherwise.
  const modes = [...new Set([...listGameModes(data ?? [], locale), ...(filter.gameMode ?? [])])];

  // Shared by the cancel buttons of the sheet and of the dialog, and by `apply`. It closes the
  // dialog as well, because the sheet and the dialog can both be open.
  function closeFilters() {
    dialog.close();
    setPending(undefined);
  }
  function apply() {
    // `setDefaultFilter` replaces the current filter too, so the search uses the draft from now
    // on. The draft is a complete filter, so settings without a chip here are kept.
    dispatch(setDefaultFilter({type: 'tournaments', filters: draft}));
    closeFilters();
  }
  // Runs when the sheet is dismissed, but not for its own buttons, which call `apply` or
  // `closeFilters` directly. Without changes there is nothing to lose, so the sheet closes at
  // once.
  function handleDismiss() {
    // The sheet also closes when another screen opens. Don't show the dialog in that case, because
    // it would cover the new screen.
    if (!isChanged || !navigation.isFocused()) return setPending(undefined);
    // `pending` stays set while the dialog asks, so the draft isn't lost yet. Confirming applies
    // it, and cancelling discards it. With one mode added, for example, confirming stores the
    // filter with that mode, while cancelling leaves the applied filter as it was.
    dialog.open({
      title: formatMessage(sharedMessages.applyChanges),
      showCloseButton: true,
      content: (
        <Text style={{textAlign: 'center'}}>
          {formatMessage(sharedMessages.yourChangesHaveNotBeenAppliedFilters)}
        </Text>
      ),
      buttons: (
        <ModalButtons>
          <Button color="alternative" onPress={closeFilters}>
            {formatMessage(sharedMessages.cancel)}
          </Button>
          <Button variant="filled" onPress={apply}>
            {formatMessage(sharedMessages.confirm)}
          </Button>
        </ModalButtons>
      ),
    });
  }

  // Each chip toggles its value in `draft`, so presses add up until the sheet closes. The section
  // for game modes is left out together with its divider if there are no modes to list. The apply
  // button is disabled until the draft differs from the filter.
  return (
    <FilterBar>
      <Heading size={6}>{formatMessage(sharedMessages.allTournaments)}</Heading>
      <Badge
        type="primary"
        count={activeCount}
        isCountInLabel
        anchorOrigin={{horizontal: 'right', vertical: 'top'}}
        anchorOffset={{x: 12, y: 6}}
      >
        <FilterButton activeCount={activeCount} onPress={() => setPending(filter)} />
      </Badge>
      <ActionSheet
        isVisible={Boolean(pending)}
        onClose={handleDismiss}
        title={formatMessage(sharedMessages.filters)}
      >
        {modes.length > 0 && (
          <>
            <FilterGroup label={formatMessage(sharedMessages.gameMode)}>
              {modes.map(mode => (
                <ChoiceChip
                  key={mode}
                  label={mode}
                  isOn={draft.gameMode?.includes(mode)}
                  onPress={() => setPending(toggleGameMode(draft, mode))}
                />
              ))}
            </FilterGroup>
            <Divider />
          </>
        )}
        <FilterGroup label={formatMessage(sharedMessages.status)}>
          {TOURNAMENT_STATUSES.map(status => (
            <ChoiceChip
              key={status}
              label={formatMessage(sharedMessages[status])}
              isOn={draft.status?.includes(status)}
              onPress={() => setPending(toggleStatus(draft, status))}
            />
          ))}
        </FilterGroup>
        <Divider />
        <FilterSection>
          <WideButton disabled={!isChanged} onPress={apply}>
            {formatMessage(sharedMessages.apply)}
          </WideButton>
          <WideButton variant="text" color="alternative" onPress={closeFilters}>
            {formatMessage(sharedMessages.cancel)}
          </WideButton>
        </FilterSection>
      </ActionSheet>
    </FilterBar>
  );
}
