import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';

export const DataTableRow = styled.View`
  flex-direction: row;
`;

/** Takes its share of the row's width through its style. */
export const DataTableCell = styled.View<{variant?: 'normal' | 'title'}>`
  justify-content: center;
  padding-vertical: ${space.s};
  padding-start: ${space.m};
  ${({variant, ...props}) => variant === 'title' && `background-color: ${theme.base(props)};`}
`;
