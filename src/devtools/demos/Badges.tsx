import type {ReactElement} from 'react';
import {ScrollView} from 'react-native';
import {Avatar} from '#/ui/avatar/Avatar';
import {Badge} from '#/ui/avatar/Badge';
import {Status, type StatusType} from '#/ui/avatar/Status';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset} from '#/ui/theme/tokens';

const withRole = (role: StatusType, activity: StatusType) => (
  <Badge
    badgeContent={<Status type={role} size="medium" />}
    anchorOrigin={{horizontal: 'right', vertical: 'top'}}
    anchorOffset={{x: 4, y: 4}}
  >
    {withActivity(activity)}
  </Badge>
);
const withActivity = (activity: StatusType) => (
  <Badge
    badgeContent={<Status type={activity} />}
    anchorOrigin={{horizontal: 'right', vertical: 'bottom'}}
    anchorOffset={{x: 2, y: 2}}
  >
    <Avatar />
  </Badge>
);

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
  ['User Avatar with status badge', withActivity('online')],
  ['Premium user with playing status badge', withRole('premium', 'playing')],
  ['Staff user with streaming status badge', withRole('staff', 'streaming')],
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
