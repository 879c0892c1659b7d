import {FormattedMessage} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, theme} from '#/ui/theme/tokens';

const Page = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
  padding: ${sizing(4)}px;
  background-color: ${theme.base};
`;
const Message = styled(Text)`
  text-align: center;
`;

/** Shown instead of a list that can't be loaded while the device is offline. */
export default function OfflineScreen() {
  return (
    <Page>
      <Message>
        <FormattedMessage {...sharedMessages.youAreOffline} />
      </Message>
    </Page>
  );
}
