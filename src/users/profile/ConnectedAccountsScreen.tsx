import isEqual from 'fast-deep-equal';
import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {ROW_INSET} from '#/ui/loaded/edges';
import {Icon} from '#/ui/media/Icon';
import {navigationIcons, socialIcons} from '#/ui/media/systemIcons';
import EmptyState from '#/ui/states/EmptyState';
import ListContent from '#/ui/surfaces/ListContent';
import {themed} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';
import {openAccount, selectConnectedAccounts} from './connectedAccounts';

const TITLES = {
  steam: 'Steam',
  twitch: 'Twitch',
  twitter: 'Twitter',
  facebook: 'Facebook',
  youtube: 'Youtube',
};

/** Shows what the profile has loaded. */
export function ConnectedAccountsScreen({route}: ScreenProps<'ConnectedAccounts'>) {
  const {formatMessage} = useIntl();
  const accounts = useAppSelector(
    state => selectConnectedAccounts(state, {userId: route.params.id}),
    isEqual,
  );
  if (!accounts.length)
    return <EmptyState title={formatMessage(sharedMessages.noConnectedAccounts)} />;
  return (
    <ScrollView contentContainerStyle={{padding: ROW_INSET}}>
      {accounts.map(account => (
        <ListContent
          key={account.service}
          leftSlot={<Icon source={socialIcons[account.service]} size={sizing(8)} />}
          middleSlot={TITLES[account.service]}
          rightSlot={<Icon source={navigationIcons.launch} color={white.mediumEmphasis(themed)} />}
          onPress={() => openAccount(account)}
        />
      ))}
    </ScrollView>
  );
}
