import {FlashList} from '@shopify/flash-list';
import {useState} from 'react';
import {View} from 'react-native';
import {searchFor} from '#/core/searchText';
import {countryList, getCountryTranslationKey} from '#/l10n/countryList';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {CountryRow} from '#/ui/display/CountryRow';
import SearchInput from '#/ui/inputs/SearchInput';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import {EDGE, ROW_INSET, useBottomSpace} from '#/ui/loaded/edges';

/** The countries from which a tournament can be joined. */
export function CountriesList({
  route: {
    params: {championshipId},
  },
}: ScreenProps<'CountriesList'>) {
  const translate = useTranslateSafeMessage();
  const paddingBottom = useBottomSpace();
  const [search, setSearch] = useState('');
  const allowed = useGetChampionship({championshipId}).data?.joinChecks?.whitelistGeoCountries;

  const isWanted = searchFor(search);
  const countries = countryList.LIST.filter(({isoValue}) => allowed?.includes(isoValue))
    .map(({isoValue, value}) => ({
      id: isoValue,
      label: translate({id: getCountryTranslationKey(value)}),
    }))
    .filter(({label}) => isWanted(label));

  return (
    <KeyboardAwareView>
      <FlashList
        data={countries}
        keyExtractor={({id}) => id}
        keyboardShouldPersistTaps="handled"
        maintainVisibleContentPosition={{disabled: true}}
        contentContainerStyle={{paddingBottom}}
        ListHeaderComponent={
          <View style={{padding: EDGE}}>
            <SearchInput
              autoCorrect={false}
              onChangeText={setSearch}
              onClearText={() => setSearch('')}
            />
          </View>
        }
        renderItem={({item}) => (
          <View style={{marginHorizontal: ROW_INSET}}>
            <CountryRow code={item.id} />
          </View>
        )}
      />
    </KeyboardAwareView>
  );
}
