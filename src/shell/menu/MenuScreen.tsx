import {useIntl} from 'react-intl';
import {ScrollView} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {selectCurrentUserAvatar, selectCurrentUserNickname} from '#/auth/currentUser/account';
import {logout} from '#/auth/tokens/actions';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import Divider from '#/ui/surfaces/Divider';
import ListContent from '#/ui/surfaces/ListContent';

/** The player's own corner: profile, links, and the way out. */
export function MenuScreen() {
  const {formatMessage} = useIntl();
  const {top} = useSafeAreaInsets();
  const nickname = useAppSelector(selectCurrentUserNickname);
  const avatar = useAppSelector(selectCurrentUserAvatar);
  const dispatch = useAppDispatch();
  return (
    <ScrollView contentContainerStyle={{padding: 16, paddingTop: top + 16, gap: 16}}>
      <ListContent
        testID="MyProfile"
        leftSlot={<Avatar src={avatar} size={48} />}
        middleSlot={nickname}
      />
      <Divider />
      <Button color="alternative" onPress={() => dispatch(logout())}>
        {formatMessage(sharedMessages.logout)}
      </Button>
    </ScrollView>
  );
}
