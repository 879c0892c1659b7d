/*
 * Lists badge examples, each under a caption: plain badges with different types and counts first,
 * then avatars wrapped in one or two status badges. The examples are elements created once with
 * the module, and the component only lays them out.
 */
import type {ReactElement} from 'react';
import {ScrollView} from 'react-native';
import {Avatar} from '#/ui/avatar/Avatar';
import {Badge} from '#/ui/avatar/Badge';
import type {StatusType} from '#/ui/avatar/Status';
import {StatusBadge} from '#/ui/avatar/StatusBadge';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset} from '#/ui/theme/tokens';

const renderActivityBadge = (activity: StatusType) => (
  <StatusBadge type={activity}>
    <Avatar />
  </StatusBadge>
);
/**
 * Puts the role badge around the activity badge, so 'premium' with 'playing' nests two
 * `StatusBadge` elements around one avatar.
 */
const renderRoleBadge = (role: StatusType, activity: StatusType) => (
  <StatusBadge type={role}>{renderActivityBadge(activity)}</StatusBadge>
);

/**
 * The caption is also the React key of its row, so captions must be unique. The counts include
 * edge cases: 0 together with `showZero`, and 24 with a `maxCount` of 20, which is over the limit.
 */
const EXAMPLES: [string, ReactElement][] = [
  ['Empty alert badge', <Badge key="" />],
  ['Alert badge with count', <Badge key="" count={30} />],
  ['Online badge with count', <Badge key="" type="online" count={30} />],
  ['Online badge with 0 count', <Badge key="" type="online" count={0} showZero />],
  ['Secondary badge with count', <Badge key="" type="secondary" count={97} />],
  [
    'Secondary badge with count max count',
    <Badge key="" type="secondary" count={24} maxCount={20} />,
  ],
  ['User Avatar with status badge', renderActivityBadge('online')],
  ['Premium user with playing status badge', renderRoleBadge('premium', 'playing')],
  ['Staff user with streaming status badge', renderRoleBadge('staff', 'streaming')],
];

const Example = styled.View`
  align-items: center;
  padding: ${inset.s};
`;
const Caption = styled(Text)`
  padding: ${inset.s};
`;

export default function Badges() {
  return (
    <ScrollView>
      {EXAMPLES.map(([caption, example]) => (
        <Example key={caption}>
          <Caption>{caption}</Caption>
          {example}
        </Example>
      ))}
    </ScrollView>
  );
}
