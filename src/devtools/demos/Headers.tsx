/*
 * Shows a cover image, several top bars and filler text in a scroll view, with an entity header
 * floating above. The scroll handler writes the vertical position to one shared value, which the
 * cover image and the floating header both receive. That way they can follow the scrolling without
 * a React render for each step.
 */
import {StyleSheet, View} from 'react-native';
import Animated, {useAnimatedScrollHandler, useSharedValue} from 'react-native-reanimated';
import Button from '#/ui/buttons/Button';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import EntityHeader from '#/ui/header/EntityHeader';
import TopBar from '#/ui/header/TopBar';
import {appIcons} from '#/ui/media/appIcons';
import {placeholderImages} from '#/ui/media/systemIcons';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset} from '#/ui/theme/tokens';

const Cover = styled.View`
  height: 240px;
`;
/**
 * Absolute positioning takes the header out of the layout, so it covers the top of the content
 * instead of pushing it down. It is rendered after the scroll view and therefore lies above it.
 */
const Floating = styled.View`
  position: absolute;
  top: 0;
  left: 0;
  right: 0;
`;
const Paragraph = styled(Text)`
  padding: ${inset.m};
`;

/**
 * These elements depend on no props or state, so they can be created once and used in several
 * bars.
 */
const backButton = <Button icon={appIcons.icon_back} accessibilityLabel="Back" isRTLAware />;
const moreButton = <Button icon={appIcons.icon_more} accessibilityLabel="More" />;

export default function Headers() {
  // A shared value rather than React state, as setting state at each scroll event would render the
  // whole screen again.
  const offset = useSharedValue(0);
  // Reanimated runs this handler on the UI thread, so the position is updated even while the JS
  // thread is busy.
  const handleScroll = useAnimatedScrollHandler(event => offset.set(event.contentOffset.y));
  // The 30 paragraphs make the content long enough to scroll. The header's `rightSlot` is a
  // function because the button has to apply the fade style that the header passes to it.
  return (
    <View style={StyleSheet.absoluteFill}>
      <Animated.ScrollView onScroll={handleScroll} scrollEventThrottle={16}>
        <Cover>
          <EntityCoverImage
            source={placeholderImages.placeholder_tournament}
            scrollAnimatedValue={offset}
          />
        </Cover>
        <TopBar
          leftSlot={backButton}
          middleSlot={<Heading size={6}>Title</Heading>}
          rightSlot={moreButton}
        />
        <TopBar
          leftSlot={<Button color="alternative">Cancel</Button>}
          middleSlot={<Heading size={6}>Title</Heading>}
          rightSlot={<Button>Save</Button>}
        />
        <TopBar
          leftSlot={backButton}
          middleSlot={
            <Heading size={6} numberOfLines={1}>
              A title that needs most of the row for itself
            </Heading>
          }
        />
        {Array.from({length: 30}, (_, line) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines never change
          <Paragraph key={line}>Scroll to see the header come and its buttons change.</Paragraph>
        ))}
      </Animated.ScrollView>
      <Floating>
        <EntityHeader
          scrollAnimatedValue={offset}
          title="Summer Cup"
          rightSlot={fadeStyle => (
            <Button
              icon={appIcons.icon_more}
              accessibilityLabel="More"
              variant="filled"
              color="alternative"
              style={fadeStyle}
            />
          )}
        />
      </Floating>
    </View>
  );
}
