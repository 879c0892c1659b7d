/*
 * Lists the accounts that a player has connected on other services, and opens an account when its
 * row is pressed. The screen fetches the user named in the route params, while the rows come from
 * a selector on the store.
 */
import isEqual from 'fast-deep-equal';
import {useIntl} from 'react-intl';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Icon} from '#/ui/media/Icon';
import {navigationIcons, socialIcons} from '#/ui/media/systemIcons';
import ListContent from '#/ui/surfaces/ListContent';
import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';
import {useGetUser} from '#/users/data/user/hooks';
import {openAccount, selectConnectedAccounts} from './connectedAccounts';

/**
 * These names don't go through `formatMessage`. A service that has no entry here would get a row
 * without a title, so extend this together with the services that the selector can return.
 */
const TITLES = {
  steam: 'Steam',
  twitch: 'Twitch',
  twitter: 'Twitter',
  facebook: 'Facebook',
  youtube: 'Youtube',
};

export function ConnectedAccountsScreen({route}: ScreenProps<'ConnectedAccounts'>) {
  const {formatMessage} = useIntl();
  const user = {userId: route.params.id};
  const request = useGetUser(user);
  // Selectors are compared by reference by default. With `isEqual`, a new array with equal content
  // doesn't cause another render. The rows use `service` as their key, so the list must have at
  // most one account per service.
  const accounts = useAppSelector(state => selectConnectedAccounts(state, user), isEqual);
  return (
    <AsyncScrollView
      request={request}
      data={accounts}
      empty={{title: formatMessage(sharedMessages.noConnectedAccounts)}}
      contentContainerStyle={{paddingTop: ROW_INSET, paddingHorizontal: ROW_INSET}}
    >
      {list =>
        list.map(account => (
          <ListContent
            key={account.service}
            leftSlot={<Icon source={socialIcons[account.service]} size={sizing(8)} />}
            middleSlot={
              <>
                <Text>{TITLES[account.service]}</Text>
                {account.host ? <SecondaryText>{account.host}</SecondaryText> : null}
              </>
            }
            rightSlot={
              <Icon source={navigationIcons.launch} color={white.mediumEmphasis(themeProps)} />
            }
            onPress={() => openAccount(account)}
          />
        ))
      }
    </AsyncScrollView>
  );
}
