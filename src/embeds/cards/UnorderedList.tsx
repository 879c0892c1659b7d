import {Children, Fragment, type ReactNode} from 'react';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-flow: row wrap;
  align-items: center;
`;

const Separator = () => (
  <Text size="small" style={{marginHorizontal: sizing(1)}}>
    ·
  </Text>
);

/** Shows items side by side, separated by dots. */
export const UnorderedList = ({children}: {children: ReactNode}) => (
  <Row>
    {Children.toArray(children).map((item, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the items have no IDs
      <Fragment key={index}>
        {index > 0 && <Separator />}
        {item}
      </Fragment>
    ))}
  </Row>
);
