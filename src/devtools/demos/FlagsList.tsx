/*
 * Lists one row per entry of `countryList.LIST`, keyed by `isoValue`, which must therefore be
 * unique.
 */
import {FlatList} from 'react-native';
import {countryList} from '#/l10n/countryList';
import {CountryRow} from '#/ui/display/CountryRow';

export default function FlagsList() {
  return (
    <FlatList
      data={countryList.LIST}
      keyExtractor={({isoValue}) => isoValue}
      renderItem={({item}) => <CountryRow code={item.isoValue} />}
    />
  );
}
