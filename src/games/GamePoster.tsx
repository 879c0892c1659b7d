/*
 * Draws an image that fills a frame of fixed proportions. Without a `uri`, the frame keeps its
 * size and shows its background color.
 */
import type {ReactNode} from 'react';
import {StyleSheet} from 'react-native';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import styled from '#/ui/theme/styled';
import {sizing, theme} from '#/ui/theme/tokens';

const Frame = styled.View`
  overflow: hidden;
  border-radius: ${sizing(1)}px;
  background-color: ${theme.alt1};
`;

/**
 * `ratio` is width divided by height: a `width` of 160 and a `ratio` of 2 give a height of 80.
 */
type Props = {uri?: string; ratio: number; width?: number; children?: ReactNode};

/** The poster of a game. `children` are drawn on top of the image. */
export const GamePoster = ({uri, ratio, width, children}: Props) => (
  <Frame style={{aspectRatio: ratio, width: width ?? '100%'}}>
    {uri ? (
      <ZelvanFastImage
        source={{uri}}
        recyclingKey={uri}
        contentFit="cover"
        transition={150}
        style={StyleSheet.absoluteFill}
      />
    ) : null}
    {children}
  </Frame>
);
