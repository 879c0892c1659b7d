import {use} from 'react';
import {useIntl} from 'react-intl';
import {selectDangerouslyLanguage} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {LocaleProviderContext} from './LocaleProvider';

export const useLocales = () => use(LocaleProviderContext);

/** The account's language; where it has none, the one that the app speaks. */
export function useChosenLanguage() {
  const {availableLanguages} = useLocales();
  const {locale} = useIntl();
  const languageId = useAppSelector(selectDangerouslyLanguage) || locale;
  return availableLanguages.find(({id}) => id === languageId);
}
