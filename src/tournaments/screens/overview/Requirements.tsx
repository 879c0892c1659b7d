import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {selectGeoCountry} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import {Row} from '#/tournaments/joining/layout';
import {WideButton} from '#/ui/buttons/WideButton';
import {Flag} from '#/ui/media/Flag';
import {Level} from '#/ui/media/Level';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';
import {Section, Table} from './layout';
import {chooseFlags} from './texts';

function FlagStrip({allowed}: {allowed: string[]}) {
  const {shown, more} = chooseFlags(allowed, useAppSelector(selectGeoCountry));

  return (
    <Row style={{gap: sizing(1)}}>
      {shown.map(code => (
        <Flag key={code} country={code} />
      ))}
      {more > 0 && <Text>+{more}</Text>}
    </Row>
  );
}

export function Requirements({
  championship: {id, joinChecks, region},
}: {
  championship: Championship;
}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {minSkillLevel, maxSkillLevel} = joinChecks ?? {};
  const allowed = joinChecks?.whitelistGeoCountries ?? [];

  const lines: [string, ReactNode][] = [];
  if (minSkillLevel && maxSkillLevel) {
    const levels = (
      <Row>
        <Level level={minSkillLevel} size={sizing(5)} />
        <Text>-</Text>
        <Level level={maxSkillLevel} size={sizing(5)} />
      </Row>
    );
    lines.push([formatMessage(sharedMessages.skillLevel), levels]);
  }
  if (region)
    lines.push([formatMessage(sharedMessages.region), <Text key="region">{region}</Text>]);
  if (allowed.length)
    lines.push([
      formatMessage(sharedMessages.countries),
      <FlagStrip key="flags" allowed={allowed} />,
    ]);

  const showCountries = () =>
    navigation.navigate('CountriesList', {
      championshipId: id,
      label: formatMessage(sharedMessages.countriesAllowed),
    });

  return (
    <Section title={formatMessage(sharedMessages.requirements)}>
      <Table lines={lines} />
      {allowed.length > 0 && (
        <WideButton color="alternative" onPress={showCountries}>
          {formatMessage(sharedMessages.seeAllSearchResults)}
        </WideButton>
      )}
    </Section>
  );
}
