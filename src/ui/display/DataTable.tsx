import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';

export const DataTableRow = styled.View`
  flex-direction: row;
`;

/** A table cell. Set its width in `style`, so that the cells of a column are aligned. */
export const DataTableCell = styled.View<{variant?: 'normal' | 'title'}>`
  justify-content: center;
  padding-vertical: ${space.s};
  padding-start: ${space.m};
  ${({variant, ...props}) => variant === 'title' && `background-color: ${theme.base(props)};`}
`;
