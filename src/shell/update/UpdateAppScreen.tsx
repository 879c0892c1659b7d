/*
 * Asks the player to update the app, and opens the store when the button is pressed. The link must
 * be known before this screen is rendered, because the prop doesn't accept the null that
 * `useAppVersion` can return. If the link can't be opened, the error is logged as a warning and
 * the screen stays as it is.
 */
import {useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {sharedMessages} from '#/l10n/sharedMessages';
import {links} from '#/platform/links';
import {WideButton} from '#/ui/buttons/WideButton';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

const Page = styled(OptimizedSafeAreaView)`
  flex: 1;
`;
/**
 * Takes the height that the button leaves, so the text is centered and the button sits at the
 * bottom.
 */
const Message = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
  gap: ${space.s};
  padding: ${space.m};
`;
const Title = styled(Heading)`
  text-align: center;
`;
const Explanation = styled(Text)`
  text-align: center;
`;

/** The only screen that is shown if this version of the app is no longer supported. */
export function UpdateApp({appLink}: {appLink: string}) {
  const {formatMessage} = useIntl();
  return (
    <Page>
      <Message>
        <Title isScreenTitle size={5}>
          {formatMessage(sharedMessages.appNeedsUpdate)}
        </Title>
        <Explanation size="large">{formatMessage(sharedMessages.getLatestVersion)}</Explanation>
      </Message>
      <WideButton style={{margin: 16}} onPress={() => void links.open(appLink).catch(logger.warn)}>
        {formatMessage(sharedMessages.updateNow)}
      </WideButton>
    </Page>
  );
}
