/*
 * Lays out tags in a wrapping row to show their variants and what their three slots accept. A slot
 * can take a string, an icon, a status or a level, and the last tag combines them into a range
 * from level 1 to level 10.
 */
import {Status} from '#/ui/avatar/Status';
import Tag from '#/ui/controls/Tag';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {Level} from '#/ui/media/Level';
import styled from '#/ui/theme/styled';
import {inset, sizing, spaceWithoutUnits, white} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  align-items: center;
  gap: ${sizing(2)}px;
  padding: ${inset.m};
`;

/**
 * Serves as the dash between the two levels of that range. It is a drawn bar, so its size doesn't
 * depend on a font.
 */
const Dash = styled.View`
  width: ${sizing(2)}px;
  height: ${sizing(0.5)}px;
  background-color: ${white.mediumEmphasis};
`;

/**
 * Shared by the icons in the tags, so that they keep the same size.
 */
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
      <Tag
        variant="alt1"
        startSlot={<Level level={1} size={spaceWithoutUnits.m} />}
        middleSlot={<Dash />}
        endSlot={<Level level={10} size={spaceWithoutUnits.m} />}
      />
    </Row>
  );
}
