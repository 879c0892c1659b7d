/*
 * Renders one switch row for each simulated setting. A row reads its state from the platform
 * modules, and its switch passes the new value straight to that setting's setter.
 */
import {overrideLayoutDirection} from '#/l10n/applyLocale';
import {layoutDirection} from '#/platform/layoutDirection';
import {textScale, useTextScale} from '#/platform/textScale';
import Switch from '#/ui/controls/Switch';
import ListContent from '#/ui/surfaces/ListContent';

const LARGE_TEXT_SCALE = 1.5;

/** Simulates settings of a phone, to test components with them. Each change restarts the app. */
export function PhoneSettings() {
  const settings = [
    {
      label: 'Right to left',
      isOn: layoutDirection.isRightToLeft,
      set: overrideLayoutDirection,
    },
    {
      label: 'Large texts',
      isOn: useTextScale() > 1,
      // On restarts with 1.5 and off with 1. Because `isOn` tests for more than 1, a scale of 1.2
      // shows as on too.
      set: (isOn: boolean) => textScale.restartWith(isOn ? LARGE_TEXT_SCALE : 1),
    },
  ];
  return settings.map(({label, isOn, set}) => (
    <ListContent
      key={label}
      middleSlot={label}
      rightSlot={<Switch accessibilityLabel={label} value={isOn} onValueChange={set} />}
    />
  ));
}
