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

type Route =
  `Settings${'Nickname' | 'Email' | 'Language' | 'Timezone' | 'Sound' | 'Name' | 'Gender' | 'Birthday' | 'Address'}`;

const Block = styled.View`
  padding: ${SCREEN_PADDING}px;
`;

const joined = (separator: string, ...parts: (string | undefined)[]) =>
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
  if (!account) return null;

  const {birthdate, address, city} = account;
  const timezone = TIMEZONES.find(({value}) => value === account.timezone);
  const sound = getOwn<MessageKey>(matchingSoundLabels, account.matching_sound);
  const row = (title: MessageKey, route: Route, value?: string) => (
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
          <Block>
            <EmailVerificationPanel />
          </Block>
          <Divider />
        </>
      )}
      <Section title={formatMessage(sharedMessages.accountInformation)}>
        {row('nickname', 'SettingsNickname', account.nickname)}
        {row('email', 'SettingsEmail', account.email)}
        {row('language', 'SettingsLanguage', language?.label)}
        {row('timezone', 'SettingsTimezone', timezone && formatMessage(timezone.label))}
      </Section>
      <Section title={formatMessage(sharedMessages.soundSettings)}>
        {row('matchFound', 'SettingsSound', sound && translate({id: sound}))}
      </Section>
      <Section title={formatMessage(sharedMessages.personalDetails)}>
        {row('personName', 'SettingsName', joined(' ', account.firstname, account.lastname))}
        {row('gender', 'SettingsGender', account.gender)}
        {row(
          'birthday',
          'SettingsBirthday',
          joined(' ', birthdate?.date, birthdate?.month, birthdate?.year),
        )}
        {row(
          'address',
          'SettingsAddress',
          joined(', ', address || formatMessage(sharedMessages.notSet), city),
        )}
      </Section>
      <Block>
        <DeleteAccountButton />
      </Block>
    </SettingsPage>
  );
}
