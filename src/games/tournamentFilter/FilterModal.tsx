/*
 * Edits a copy of some filter settings in a sheet and stores them only when the player applies
 * them. `getChoices` reads the choices from the filter, the controls change them in `pending`, and
 * `applyChoices` writes them back into a filter. `pending` also decides whether the sheet is
 * visible, so opening, editing and closing all go through that one state.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {setFilter} from '#/core/memory/searchFilter';
import {useAppDispatch} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {TOURNAMENT_STATUSES} from '#/tournaments/data/filters/constants';
import type {TournamentsFilter} from '#/tournaments/data/filters/types';
import {WideButton} from '#/ui/buttons/WideButton';
import Switch from '#/ui/controls/Switch';
import ActionSheet from '#/ui/sheets/ActionSheet';
import NavItem from '#/ui/tabs/NavItem';
import Text from '#/ui/text/Text';
import {FilterBar, FilterButton, FilterGroup, FilterSection} from './filterComponents';
import {applyChoices, type FilterChoices, getChoices} from './rules';

/**
 * `undefined` stands for no restriction. It can't be a key or a message name, so the options below
 * use 'any' for it.
 */
const JOIN_OPTIONS = [undefined, 'public', 'invite'] as const;

/** A filter button that opens a sheet. Players choose a status and a way of joining there. */
export function FilterModal({filter}: {filter: TournamentsFilter}) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  // The choices in the sheet, or undefined while the sheet is closed.
  const [pending, setPending] = useState<FilterChoices>();
  // While the sheet is closed, the choices follow the filter. After the first `changeChoices`
  // call, they come from `pending`, and later changes of the filter don't affect them.
  const choices = pending ?? getChoices(filter);
  // An empty change copies the current choices into `pending`, which opens the sheet. A key with
  // the value undefined still overwrites: changing `{join: 'invite'}` by `{join: undefined}`
  // removes the restriction.
  const changeChoices = (change: Partial<FilterChoices>) => setPending({...choices, ...change});
  // This drops the choices that weren't applied, so the sheet starts from the filter again next
  // time.
  const close = () => setPending(undefined);
  const joinableOnly = formatMessage(sharedMessages.joinableOnly);
  function apply() {
    // `setFilter` changes the current filter but not the default one, unlike the chips of
    // `StatusSelector`. The choices are merged into `filter` to keep the settings that the sheet
    // doesn't offer.
    dispatch(setFilter({type: 'tournaments', filters: applyChoices(filter, choices)}));
    close();
  }
  return (
    <>
      <FilterButton onPress={() => changeChoices({})} />
      <ActionSheet
        isVisible={Boolean(pending)}
        onClose={close}
        title={formatMessage(sharedMessages.filter)}
      >
        <FilterGroup label={formatMessage(sharedMessages.status)}>
          {TOURNAMENT_STATUSES.map(status => (
            <NavItem
              key={status}
              selected={status === choices.status}
              onPress={() => changeChoices({status})}
            >
              {formatMessage(sharedMessages[status])}
            </NavItem>
          ))}
        </FilterGroup>
        <FilterGroup label={formatMessage(sharedMessages.join)}>
          {JOIN_OPTIONS.map(join => (
            <NavItem
              key={join ?? 'any'}
              selected={join === choices.join}
              onPress={() => changeChoices({join})}
            >
              {formatMessage(sharedMessages[join ?? 'any'])}
            </NavItem>
          ))}
        </FilterGroup>
        <FilterBar>
          <Text weight="bold">{joinableOnly}</Text>
          <Switch
            accessibilityLabel={joinableOnly}
            value={choices.joinableOnly}
            onValueChange={isOn => changeChoices({joinableOnly: isOn})}
          />
        </FilterBar>
        <FilterSection>
          <WideButton onPress={apply}>{formatMessage(sharedMessages.applyFilters)}</WideButton>
        </FilterSection>
      </ActionSheet>
    </>
  );
}
