/*
 * Renders an error page purely from its route params: an optional title above a description that
 * is either plain text or a mix of plain and bold passages. Both forms are brought into one array
 * first, so a single mapping draws them.
 */
import type {ScreenProps} from '#/navigation/routes/params';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, sizing, space, stack, theme, white} from '#/ui/theme/tokens';

const Page = styled.View`
  padding: ${inset.m};
`;
const Box = styled.View`
  padding: ${space.m};
  border-radius: ${sizing(1)}px;
  background-color: ${theme.base};
`;
const Title = styled(Heading)`
  margin: ${stack.s};
  text-align: center;
`;
const Description = styled(Text)`
  margin: ${stack.l};
  color: ${white.highEmphasis};
  text-align: center;
`;

/**
 * A text with bold passages, e.g. `['Join ', {bold: 'a team'}, ' first.']`. Bold passages are
 * objects, because route params can't contain React elements.
 */
export type Passages = readonly (string | {bold: string})[];

/**
 * Both fields are optional, and `params` itself may be missing, so the page also renders without
 * them.
 */
export interface ErrorScreenParams {
  title?: string;
  description?: string | Passages;
}

/**
 * Wrapping the description in an array and flattening it one level turns `'Oops'` into `['Oops']`
 * and keeps a list of passages as it is. A missing description becomes an empty list.
 */
export function ErrorScreen({route: {params}}: ScreenProps<'ErrorScreen'>) {
  return (
    <OptimizedSafeAreaView disableTopSafeArea>
      <Page>
        <Box>
          {params?.title && (
            <Title isScreenTitle size={5}>
              {params.title}
            </Title>
          )}
          <Description>
            {[params?.description ?? []].flat().map((passage, i) =>
              typeof passage === 'string' ? (
                passage
              ) : (
                // biome-ignore lint/suspicious/noArrayIndexKey: the passages never change
                <Text key={i} weight="bold">
                  {passage.bold}
                </Text>
              ),
            )}
          </Description>
        </Box>
      </Page>
    </OptimizedSafeAreaView>
  );
}
