/*
 * Lists the available languages with the chosen one selected, and passes a tapped one straight to
 * the account as `settings.language`, so the screen needs no save button.
 */
import {useChosenLanguage, useLocales} from '#/l10n/useLocales';
import {SettingsItemList} from '../shared/SettingsItemList';
import {useSaveAccount} from '../shared/useSaveAccount';

export function SettingsLanguage() {
  const {availableLanguages} = useLocales();
  const chosen = useChosenLanguage();
  const {saveWithoutToast} = useSaveAccount();
  return (
    <SettingsItemList
      values={availableLanguages.map(({id, label}) => ({id, value: label}))}
      selected={chosen?.id}
      onValueChange={language => saveWithoutToast({settings: {language}})}
    />
  );
}
