/*
 * Shows one chip per tournament status next to the button of `FilterModal`. The chips keep no
 * state of their own: a press dispatches the toggled filter, and the new filter comes back through
 * the `filter` prop.
 */
import {useIntl} from 'react-intl';
import {setDefaultFilter} from '#/core/memory/searchFilter';
import {useAppDispatch} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {TOURNAMENT_STATUSES} from '#/tournaments/data/filters/constants';
import type {TournamentsFilter} from '#/tournaments/data/filters/types';
import Chip from '#/ui/controls/Chip';
import {alertIcons} from '#/ui/media/systemIcons';
import {FilterModal} from './FilterModal';
import {FilterBar, WrappingRow} from './filterComponents';
import {toggleStatus} from './rules';

/** The legacy filter bar above a game's tournaments. Pressing a chip changes the filter at once. */
export function StatusSelector({filter}: {filter: TournamentsFilter}) {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  return (
    <FilterBar>
      <WrappingRow>
        {TOURNAMENT_STATUSES.map(status => {
          // Several statuses can be on at once. If the filter has no status list, `isOn` is
          // undefined and the chip is off. With `['upcoming']`, only that chip is active and has a
          // cross, and pressing it leaves an empty list. `setDefaultFilter` stores the result as
          // both the default and the current filter.
          const isOn = filter.status?.includes(status);
          return (
            <Chip
              key={status}
              label={formatMessage(sharedMessages[status])}
              variant={isOn ? 'active' : 'clear'}
              interactiveSlotIcon={isOn ? alertIcons.circle_cross_filled : undefined}
              onPress={() =>
                dispatch(
                  setDefaultFilter({type: 'tournaments', filters: toggleStatus(filter, status)}),
                )
              }
            />
          );
        })}
      </WrappingRow>
      <FilterModal filter={filter} />
    </FilterBar>
  );
}
