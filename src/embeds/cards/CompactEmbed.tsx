import {SecondaryText} from '#/ui/text/SecondaryText';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, white} from '#/ui/theme/tokens';

const Block = styled.View`
  padding-start: ${space.s};
  border-start-width: ${space.xxs};
  border-color: ${white.mediumEmphasis};
`;

type Props = {
  referenceUrl: string;
  loading: boolean;
  url?: string;
  title?: string;
  description?: string;
};

/** A two-line preview of a link. It is shown while the user writes a comment. */
export const CompactEmbed = ({referenceUrl, loading, url, title, description}: Props) => (
  <Block>
    <Text numberOfLines={1}>{loading ? 'Loading...' : title || url || referenceUrl}</Text>
    <SecondaryText numberOfLines={1}>{loading ? referenceUrl : description}</SecondaryText>
  </Block>
);
