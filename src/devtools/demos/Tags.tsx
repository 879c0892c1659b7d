import {Status} from '#/ui/avatar/Status';
import Tag from '#/ui/controls/Tag';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import styled from '#/ui/theme/styled';
import {inset, sizing} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  align-items: center;
  gap: ${sizing(2)}px;
  padding: ${inset.m};
`;

const SMALL = sizing(4);

export default function Tags() {
  return (
    <Row>
      <Tag middleSlot="Tag" />
      <Tag
        startSlot={<Icon source={appIcons.icon_championship} size={SMALL} />}
        middleSlot="Tag"
        endSlot={<Icon source={appIcons.icon_share} size={SMALL} />}
      />
      <Tag variant="alt1" middleSlot="Tag" />
      <Tag
        variant="alt1"
        startSlot={<Status type="online" size="small" />}
        middleSlot="Tag"
        endSlot={<Icon source={appIcons.icon_check_circle} size={SMALL} />}
      />
      <Tag variant="alert" middleSlot="Alert Tag" />
      <Tag variant="alt1" middleSlot={<Status type="premium" />} />
      <Tag variant="premium" middleSlot="Premium" />
    </Row>
  );
}
