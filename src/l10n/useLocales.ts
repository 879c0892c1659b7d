import {use} from 'react';
import {useIntl} from 'react-intl';
import {selectDangerouslyLanguage} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {LocaleProviderContext} from './LocaleProvider';

export const useLocales = () => use(LocaleProviderContext);

/** Returns the language of the account or, if it has none, the current language of the app. */
export function useChosenLanguage() {
  const {availableLanguages} = useLocales();
  const {locale} = useIntl();
  const languageId = useAppSelector(selectDangerouslyLanguage) || locale;
  return availableLanguages.find(({id}) => id === languageId);
}
