/*
 * Shows a searchable list of the countries on a tournament's whitelist. The championship request
 * supplies the allowed codes, and the app's own country list supplies the order and the names. The
 * search text is local state that filters the rows on the device, so typing sends no request.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {createTextMatcher} from '#/core/createTextMatcher';
import {countryList, getCountryTranslationKey} from '#/l10n/countryList';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {AsyncList} from '#/ui/async/AsyncList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {CountryRow} from '#/ui/display/CountryRow';
import SearchInput from '#/ui/inputs/SearchInput';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';

/** Lists the countries from which players can join a tournament. */
export function CountriesList({
  route: {
    params: {championshipId},
  },
}: ScreenProps<'CountriesList'>) {
  const translate = useTranslateSafeMessage();
  const {formatMessage} = useIntl();
  const [search, setSearch] = useState('');
  const championshipRequest = useGetChampionship({championshipId});
  // Undefined until the championship has loaded, or if it has no whitelist. The filter below then
  // lets no country through, so `countries` is an empty array.
  const allowedCodes = championshipRequest.data?.joinChecks?.whitelistGeoCountries;

  // The search runs on the translated label, so players find a country by its name in their own
  // language.
  const matchesSearch = createTextMatcher(search);
  // Codes are checked before the labels are made, so only allowed countries are translated. A
  // whitelisted code that isn't in the app's list produces no row.
  const countries = countryList.LIST.filter(({isoValue}) => allowedCodes?.includes(isoValue))
    .map(({isoValue, value}) => ({
      id: isoValue,
      label: translate({id: getCountryTranslationKey(value)}),
    }))
    .filter(({label}) => matchesSearch(label));

  return (
    <KeyboardAwareView>
      <AsyncList
        request={championshipRequest}
        data={countries}
        empty={{title: formatMessage(sharedMessages.noResultsFound)}}
        keyExtractor={({id}) => id}
        ListHeaderComponent={
          <View style={{padding: SCREEN_PADDING}}>
            <SearchInput
              autoCorrect={false}
              onChangeText={setSearch}
              onClearText={() => setSearch('')}
            />
          </View>
        }
        renderItem={({item}) => <CountryRow code={item.id} />}
      />
    </KeyboardAwareView>
  );
}
