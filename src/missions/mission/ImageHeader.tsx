/*
 * Draws the cover image of a campaign and, below it, its time, name and organizer. The cover
 * receives the page's scroll value, so it can react to scrolling. Each text is checked separately,
 * which lets the header appear before the campaign is loaded and fill in afterwards.
 */
import {View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import type {Campaign} from '#/missions/data/campaigns/types';
import {PlaceholderBar} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {EndsStartsIn} from '#/ui/countdown/EndsStartsIn';
import {OrganizerLink} from '#/ui/entity/OrganizerLink';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import {SCROLL_DISTANCE, type ScrollAnimatedValue} from '#/ui/header/scrolling';
import {placeholderImages} from '#/ui/media/systemIcons';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

/**
 * Clips whatever extends beyond the box, so that an enlarged or shifted image can't overlap the
 * texts below it.
 */
const Cover = styled.View`
  overflow: hidden;
`;
const Texts = styled.View`
  gap: ${space.xs};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;

/** The header of a campaign's page. Missing data is shown as placeholder bars. */
export function ImageHeader({
  campaign,
  scroll,
}: {
  /**
   * Undefined while the page has no campaign data yet.
   */
  campaign?: Campaign;
  scroll: ScrollAnimatedValue;
}) {
  // The inset is added to the cover's height, because the image also fills the area behind the
  // status bar. An inset of 47 makes the cover 47 higher than `SCROLL_DISTANCE`.
  const {top} = useSafeAreaInsets();
  // The empty object allows the destructuring without a campaign. All four values are then
  // undefined, and the cover uses the placeholder image.
  const {name, image, schedule, organizer} = campaign ?? {};
  return (
    <View>
      <Cover style={{height: top + SCROLL_DISTANCE}}>
        <EntityCoverImage
          source={image?.cover ? {uri: image.cover} : placeholderImages.placeholder_tournament}
          scrollAnimatedValue={scroll}
        />
      </Cover>
      <Texts>
        {schedule?.start_date && schedule.end_date ? (
          <Overline size="large">
            <EndsStartsIn startDate={schedule.start_date} endDate={schedule.end_date} />
          </Overline>
        ) : (
          <PlaceholderBar $width="35%" />
        )}
        {name ? (
          <Heading isScreenTitle size={4} numberOfLines={1}>
            {name}
          </Heading>
        ) : (
          <PlaceholderBar $width="70%" />
        )}
        {organizer?.name ? (
          <OrganizerLink id={organizer.id} name={organizer.name} />
        ) : (
          <PlaceholderBar $width="50%" />
        )}
      </Texts>
    </View>
  );
}
