/*
 * Keeps the children in the layout at zero opacity, so that they set the height, and stretches an
 * absolutely positioned bar over them, which adds no height of its own and leaves a small gap
 * above and below.
 */
import type {ReactNode} from 'react';
import {type DimensionValue, View} from 'react-native';
import {getHiddenProps} from '#/ui/controls/getHiddenProps';
import {sizing} from '#/ui/theme/tokens';
import {PlaceholderBar} from './PlaceholderRows';

interface Props {
  width?: DimensionValue;
  children: ReactNode;
}

/** A gray bar that is as high as `children`, which are invisible. */
export const ContentPlaceholder = ({width = '100%', children}: Props) => (
  <View {...getHiddenProps(true)}>
    <View style={{opacity: 0}}>{children}</View>
    <PlaceholderBar
      $width={width}
      style={{
        position: 'absolute',
        top: 0,
        bottom: 0,
        height: 'auto',
        marginTop: sizing(0.5),
        marginBottom: sizing(0.5),
      }}
    />
  </View>
);
