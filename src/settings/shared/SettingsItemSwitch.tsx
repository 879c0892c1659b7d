/*
 * Renders a switch row with a title translated from `message`. Its props exclude `title`, because
 * the spread `row` would replace the translation.
 */
import type {ComponentProps} from 'react';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import {SwitchRow} from '#/ui/controls/SwitchRow';

type Props = Omit<ComponentProps<typeof SwitchRow>, 'title'> & {message: MessageKey};

export function SettingsItemSwitch({message, ...row}: Props) {
  const translate = useTranslateSafeMessage();
  return <SwitchRow title={translate({id: message})} {...row} />;
}
