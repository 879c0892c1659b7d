import {type DimensionValue, View} from 'react-native';
import ListContent from '#/ui/surfaces/ListContent';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';
import {ROW_INSET, SCREEN_PADDING} from './screenPadding';

/** A gray bar in place of a line of text that is still loading. */
export const PlaceholderBar = styled.View<{$width: DimensionValue}>`
  width: ${({$width}) => (typeof $width === 'number' ? `${$width}px` : String($width))};
  height: ${sizing(4)}px;
  margin: ${space.xs} 0;
  border-radius: ${space.xs};
  background-color: ${theme.alt2};
`;
export const PlaceholderCircle = styled.View<{$size: number}>`
  width: ${({$size}) => $size}px;
  height: ${({$size}) => $size}px;
  border-radius: ${({$size}) => $size / 2}px;
  background-color: ${theme.alt2};
`;
const Title = styled.View`
  padding: ${space.mc} ${SCREEN_PADDING}px 0;
`;

type Props = {
  count?: number;
  /** Use 0 for rows without a picture. */
  pictureSize?: number;
  hasHeading?: boolean;
};

/** Gray rows in place of a list that is still loading. */
export const PlaceholderRows = ({count = 10, pictureSize = sizing(12), hasHeading}: Props) => (
  <View aria-busy testID="placeholder">
    {hasHeading && (
      <Title>
        <PlaceholderBar $width="25%" />
      </Title>
    )}
    {Array.from({length: count}, (_, row) => (
      <ListContent
        // biome-ignore lint/suspicious/noArrayIndexKey: these rows never change their order
        key={row}
        style={{marginHorizontal: ROW_INSET}}
        leftSlot={pictureSize > 0 && <PlaceholderCircle $size={pictureSize} />}
        middleSlot={
          <>
            <PlaceholderBar $width="80%" />
            <PlaceholderBar $width="25%" />
          </>
        }
      />
    ))}
  </View>
);
