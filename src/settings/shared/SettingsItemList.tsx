/*
 * Renders one row per value on a settings page and reports the ID of a pressed row. It keeps no
 * state, so the selection changes only when the parent passes another `selected`.
 */
import ListContent from '#/ui/surfaces/ListContent';
import {RowCheck} from '#/ui/surfaces/RowCheck';
import {SettingsPage, SettingsRows} from './SettingsPage';

type Props<Id> = {
  values: readonly {id: Id; value: string}[];
  /**
   * Compared with `id`, not with the displayed `value`. If it is undefined or matches no ID, no
   * row is checked or disabled.
   */
  selected?: string;
  onValueChange: (id: Id) => void;
};

/** A list with one selected item. The check mark moves when `selected` changes, not on press. */
export function SettingsItemList<Id extends string>({values, selected, onValueChange}: Props<Id>) {
  return (
    <SettingsPage>
      <SettingsRows>
        {values.map(({id, value}) => (
          <ListContent
            key={id}
            middleSlot={value}
            rightSlot={id === selected && <RowCheck />}
            isSelected={id === selected}
            disabled={id === selected}
            onPress={() => onValueChange(id)}
          />
        ))}
      </SettingsRows>
    </SettingsPage>
  );
}
