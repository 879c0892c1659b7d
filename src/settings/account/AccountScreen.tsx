/*
 * Shows the signed-in player's account as sections of rows, where tapping a row opens the settings
 * screen that edits its value. The account comes from the store, so a row shows a new value once
 * the store holds it. Stored codes for the time zone and the sound are first looked up in the
 * constants tables and then translated. A panel for verifying the email address comes first while
 * the address is unverified, and the button for deleting the account comes last.
 */
import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {selectAccount} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {type MessageKey, sharedMessages} from '#/l10n/sharedMessages';
import {useChosenLanguage} from '#/l10n/useLocales';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Divider from '#/ui/surfaces/Divider';
import styled from '#/ui/theme/styled';
import {EmailVerificationPanel} from '#/verification/EmailVerificationPanel';
import {matchingSoundLabels} from '../constants/matchingSounds';
import {TIMEZONES} from '../constants/timezones';
import {SettingsPage, SettingsRows} from '../shared/SettingsPage';
import {SettingsRow} from '../shared/SettingsRow';
import {DeleteAccountButton} from './DeleteAccountButton';

/**
 * The template expands to nine route names, such as "SettingsNickname". A misspelled route in a
 * row therefore fails to compile instead of failing when the player taps it.
 */
type SettingsRoute =
  `Settings${'Nickname' | 'Email' | 'Language' | 'Timezone' | 'Sound' | 'Name' | 'Gender' | 'Birthday' | 'Address'}`;

const PaddedView = styled.View`
  padding: ${SCREEN_PADDING}px;
`;

/**
 * Drops undefined and empty parts before joining, so no stray separators appear. For example, a
 * missing first name and the last name "Lee" give "Lee", not " Lee". Without any usable part, the
 * result is an empty string rather than undefined.
 */
const joinNonEmpty = (separator: string, ...parts: (string | undefined)[]) =>
  parts.filter(Boolean).join(separator);

const Section = ({title, children}: {title: string; children: ReactNode}) => (
  <>
    <SectionHeading>{title}</SectionHeading>
    <SettingsRows style={{paddingTop: 0}}>{children}</SettingsRows>
    <Divider />
  </>
);

export function Account() {
  const translate = useTranslateSafeMessage();
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const account = useAppSelector(selectAccount);
  const language = useChosenLanguage();
  // This return must stay below the hooks, because React needs the same hooks to run in each
  // render, with or without an account.
  if (!account) return null;

  const {birthdate, address, city} = account;
  // The comparison is between strings, so the account must use the same form as the table: "1.0"
  // matches, but "1" doesn't. An offset that isn't in the table leaves the row without a value.
  const timezone = TIMEZONES.find(({value}) => value === account.timezone);
  const sound = getOwn<MessageKey>(matchingSoundLabels, account.matching_sound);
  // This is called as a plain function, not rendered as a component. A component defined here
  // would get a new identity in each render, and React would remount its rows.
  const renderRow = (title: MessageKey, route: SettingsRoute, value?: string) => (
    <SettingsRow
      title={translate({id: title})}
      value={value}
      onPress={() => navigation.navigate(route, {})}
    />
  );
  return (
    <SettingsPage>
      {!account.email_verified && (
        <>
          <PaddedView>
            <EmailVerificationPanel />
          </PaddedView>
          <Divider />
        </>
      )}
      <Section title={formatMessage(sharedMessages.accountInformation)}>
        {renderRow('nickname', 'SettingsNickname', account.nickname)}
        {renderRow('email', 'SettingsEmail', account.email)}
        {renderRow('language', 'SettingsLanguage', language?.label)}
        {renderRow('timezone', 'SettingsTimezone', timezone && formatMessage(timezone.label))}
      </Section>
      <Section title={formatMessage(sharedMessages.soundSettings)}>
        {renderRow('matchFound', 'SettingsSound', sound && translate({id: sound}))}
      </Section>
      <Section title={formatMessage(sharedMessages.personalDetails)}>
        {renderRow(
          'personName',
          'SettingsName',
          joinNonEmpty(' ', account.firstname, account.lastname),
        )}
        {renderRow('gender', 'SettingsGender', account.gender)}
        {renderRow(
          'birthday',
          'SettingsBirthday',
          joinNonEmpty(' ', birthdate?.date, birthdate?.month, birthdate?.year),
        )}
        {renderRow(
          'address',
          'SettingsAddress',
          joinNonEmpty(', ', address || formatMessage(sharedMessages.notSet), city),
        )}
      </Section>
      <PaddedView>
        <DeleteAccountButton />
      </PaddedView>
    </SettingsPage>
  );
}
