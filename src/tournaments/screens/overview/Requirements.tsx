/*
 * Shows the conditions for joining a tournament as table rows: skill levels, region and allowed
 * countries. A row is added only if its data exists, so the table can have from zero to three
 * rows. Countries appear as a short selection of flags, and a button opens a screen with the list.
 */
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

/**
 * The user's own country affects which flags are chosen. For a user from Germany and the allowed
 * countries BR, PT, ES, FR, IT and DE, it shows DE, BR, PT, ES and FR, followed by +1.
 */
function CountryFlags({allowedCountries}: {allowedCountries: string[]}) {
  const {shownCodes, hiddenCount} = chooseFlags(allowedCountries, useAppSelector(selectGeoCountry));

  return (
    <Row style={{gap: sizing(1)}}>
      {shownCodes.map(code => (
        <Flag key={code} country={code} />
      ))}
      {hiddenCount > 0 && <Text>+{hiddenCount}</Text>}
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
  const allowedCountries = joinChecks?.whitelistGeoCountries ?? [];

  // The order of the pushes below is the order on the screen.
  const rows: [string, ReactNode][] = [];
  // Both limits are needed, since the row shows a range. A tournament with only a minimum or only
  // a maximum gets no skill row, and a level of 0 counts as missing.
  if (minSkillLevel && maxSkillLevel) {
    const skillLevels = (
      <Row>
        <Level level={minSkillLevel} size={sizing(5)} />
        <Text>-</Text>
        <Level level={maxSkillLevel} size={sizing(5)} />
      </Row>
    );
    rows.push([formatMessage(sharedMessages.skillLevel), skillLevels]);
  }
  if (region) rows.push([formatMessage(sharedMessages.region), <Text key="region">{region}</Text>]);
  if (allowedCountries.length)
    rows.push([
      formatMessage(sharedMessages.countries),
      <CountryFlags key="flags" allowedCountries={allowedCountries} />,
    ]);

  // Hands over the tournament's ID rather than the countries, so the target screen has to look
  // them up itself.
  const showCountries = () =>
    navigation.navigate('CountriesList', {
      championshipId: id,
      label: formatMessage(sharedMessages.countriesAllowed),
    });

  return (
    <Section title={formatMessage(sharedMessages.requirements)}>
      <Table rows={rows} />
      {allowedCountries.length > 0 && (
        <WideButton color="alternative" onPress={showCountries}>
          {formatMessage(sharedMessages.seeAllSearchResults)}
        </WideButton>
      )}
    </Section>
  );
}
