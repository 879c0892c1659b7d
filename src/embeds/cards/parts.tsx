import type {ComponentProps} from 'react';
import {TouchableOpacity, type TouchableOpacityProps, type ViewProps} from 'react-native';
import AspectRatioView from '#/ui/display/AspectRatioView';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import {PRESS_IN_HIGHLIGHT_DELAY} from '#/ui/surfaces/CardActionArea';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';

const RATIO = 16 / 9;

/** Has a fixed aspect ratio, so that lists don't jump when the image or video is loaded. */
export const MediaFrame = styled(AspectRatioView).attrs({ratio: RATIO})`
  justify-content: center;
  overflow: hidden;
  border-radius: ${space.xs};
  background-color: ${theme.alt2};
`;

const FrameRow = styled.View`
  flex-direction: row;
  overflow: hidden;
  border-radius: ${space.xs};
  background-color: ${theme.alt2};
`;
const FrameContent = styled.View`
  width: 100%;
  margin-start: -100%;
`;

/** Has the height of a `MediaFrame`, but grows if large text needs more space. */
export const TextFrame = ({children, ...frame}: ViewProps) => (
  <FrameRow {...frame}>
    <AspectRatioView ratio={RATIO} style={{alignSelf: 'flex-start'}} />
    <FrameContent>{children}</FrameContent>
  </FrameRow>
);

export const MediaImage = (props: ComponentProps<typeof ZelvanFastImage>) => (
  <ZelvanFastImage
    contentFit="cover"
    style={{width: '100%', height: '100%', borderRadius: sizing(1)}}
    {...props}
  />
);

/** Highlights the embed with a delay, so that it doesn't flash when the user scrolls past. */
export const PressableEmbed = (props: TouchableOpacityProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    activeOpacity={0.7}
    delayPressIn={PRESS_IN_HIGHLIGHT_DELAY}
    {...props}
  />
);
