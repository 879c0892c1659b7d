/*
 * Renders the description from the route params as rich text on a scrollable page.
 */
import type {ScreenProps} from '#/navigation/routes/params';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import styled from '#/ui/theme/styled';
import {spaceWithoutUnits} from '#/ui/theme/tokens';
import {makeDescriptionParser} from './descriptions';

const Page = styled(OptimizedSafeAreaView)`
  flex: 1;
`;
/**
 * The padding belongs to the content, so it scrolls along with the text.
 */
const Scroll = styled.ScrollView.attrs({contentContainerStyle: {padding: spaceWithoutUnits.m}})`
  flex: 1;
`;

/**
 * Created once for the module, so that rendering doesn't build a new parser each time.
 */
const parseDescription = makeDescriptionParser({});

/** The full description of a tournament or mission. The navigation header shows its title. */
export function DescriptionDetailsScreen({route: {params}}: ScreenProps<'DescriptionDetails'>) {
  return (
    <Page disableTopSafeArea>
      <Scroll>{params?.description && parseDescription({}, params.description)}</Scroll>
    </Page>
  );
}
