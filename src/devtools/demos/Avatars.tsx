/*
 * Previews one avatar whose picture, role, size and status can be changed with the controls above
 * it. Each control writes to its own local state, and every render builds the avatar from those
 * values and then wraps it in up to two badges, first for the role and then for the status.
 */
import {type ReactElement, useState} from 'react';
import {ScrollView} from 'react-native';
import {selectCurrentUserAvatar} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {Avatar} from '#/ui/avatar/Avatar';
import type {StatusType} from '#/ui/avatar/Status';
import {StatusBadge} from '#/ui/avatar/StatusBadge';
import Switch from '#/ui/controls/Switch';
import ListContent from '#/ui/surfaces/ListContent';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset} from '#/ui/theme/tokens';
import {ChoiceRow} from './ChoiceRow';

/**
 * `SIZE_NAMES` below lists the keys of this object as choices, and the chosen name is looked up
 * here, so 'medium' gives 48. A new size has to be added to both.
 */
const SIZES = {small: 40, medium: 48, large: 64};
const SIZE_NAMES = ['small', 'medium', 'large'] as const;
/**
 * Apart from 'none', these values go to `StatusBadge` as its type, just like the statuses below.
 */
const ROLES = ['none', 'premium', 'staff'] as const;
const STATUSES = ['none', 'online', 'offline', 'playing', 'streaming'] as const;

const Preview = styled.View`
  align-items: center;
  padding: ${inset.l};
`;
const Caption = styled(Text)`
  padding: ${inset.s};
  text-align: center;
`;

/**
 * Returns the view unchanged for 'none', so that calls can be nested. With the role 'premium' and
 * the status 'online', the result is an online badge around a premium badge around the avatar;
 * with 'none' twice, it is the bare avatar.
 */
const addStatusBadge = (view: ReactElement, type: StatusType | 'none') =>
  type === 'none' ? view : <StatusBadge type={type}>{view}</StatusBadge>;

export default function Avatars() {
  const ownAvatar = useAppSelector(selectCurrentUserAvatar);
  const [usesDefault, setUsesDefault] = useState(true);
  const [role, setRole] = useState<(typeof ROLES)[number]>('none');
  const [size, setSize] = useState<(typeof SIZE_NAMES)[number]>('small');
  const [status, setStatus] = useState<(typeof STATUSES)[number]>('none');
  const avatar = <Avatar size={SIZES[size]} src={usesDefault ? undefined : ownAvatar} />;
  return (
    <ScrollView contentContainerStyle={{flexGrow: 1, justifyContent: 'center'}}>
      <ListContent
        middleSlot="Use default avatar"
        rightSlot={
          <Switch
            accessibilityLabel="Use default avatar"
            value={usesDefault}
            onValueChange={setUsesDefault}
          />
        }
      />
      <Caption>Role</Caption>
      <ChoiceRow options={ROLES} chosen={role} onChoose={setRole} />
      <Caption>Size</Caption>
      <ChoiceRow options={SIZE_NAMES} chosen={size} onChoose={setSize} />
      <Caption>Status</Caption>
      <ChoiceRow options={STATUSES} chosen={status} onChoose={setStatus} />
      <Preview>{addStatusBadge(addStatusBadge(avatar, role), status)}</Preview>
    </ScrollView>
  );
}
