/*
 * Loads the texts of a locale asynchronously and passes them to react-intl, with the locale taken
 * from a prop or from the store.
 */
import {type ComponentProps, useEffect, useState} from 'react';
import {IntlProvider as FormatterProvider} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {IntlProviderService} from './intlProviderService';

type Props = Partial<ComponentProps<typeof FormatterProvider>>;

const {locale: INITIAL_LOCALE} = IntlProviderService;

/** Provides the texts of `IntlProviderService` to views outside of `LocaleProvider`. */
export function IntlProvider({
  locale = INITIAL_LOCALE,
  defaultLocale = INITIAL_LOCALE,
  ...rest
}: Props) {
  // Children render at once with no messages. Locale and messages share one state so that they
  // change together.
  const [loaded, setLoaded] = useState({locale, messages: {}});
  useEffect(() => {
    // If the locale changes during loading, the cleanup clears this flag and the late result is
    // dropped.
    let isCurrent = true;
    void IntlProviderService.updateLocaleMessages(locale).then(service => {
      if (isCurrent) setLoaded({locale: service.locale, messages: service.messages});
    });
    return () => {
      isCurrent = false;
    };
  }, [locale]);
  // A new key remounts all children when the loaded locale differs, which discards their state.
  return (
    <FormatterProvider key={loaded.locale} {...rest} defaultLocale={defaultLocale} {...loaded} />
  );
}

export function IntlProviderContainer(props: Omit<Props, 'locale'>) {
  return <IntlProvider {...props} locale={useAppSelector(state => state.locale)} />;
}
