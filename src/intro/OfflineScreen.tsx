/*
 * Tells the player that the connection is lost and offers a manual refresh. A press dispatches
 * `initApp`, and the fetching flag in the store drives the button's loading state. Nothing here
 * navigates away, so whatever renders this screen also has to replace it.
 */
import {useIntl} from 'react-intl';
import {selectIsFetching} from '#/auth/tokens/selectors';
import {initApp} from '#/core/device/init';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {space, theme, white} from '#/ui/theme/tokens';

const Page = styled(OptimizedSafeAreaView)`
  flex: 1;
  background-color: ${theme.body};
`;
/**
 * The content is centered within the upper 70%, so its middle lies at about 35% of the height
 * instead of 50%.
 */
const Content = styled.View`
  height: 70%;
  align-items: center;
  justify-content: center;
  gap: ${space.m};
  padding: ${space.l};
`;
const Title = styled(Heading)`
  text-align: center;
`;
const Explanation = styled(Text)`
  text-align: center;
  color: ${white.mediumEmphasis};
`;

/** Shown instead of the login screen until the app can reach the sign-in service again. */
export function OfflineScreen() {
  const {formatMessage} = useIntl();
  const dispatch = useAppDispatch();
  // The flag comes from the store and not from the press, so the button can also show as loading
  // during a fetch that was started elsewhere.
  const isSigningIn = useAppSelector(selectIsFetching);
  return (
    <Page>
      <Content>
        <Title isScreenTitle size={5}>
          {formatMessage(sharedMessages.connectionLost)}
        </Title>
        <Explanation size="large">{formatMessage(sharedMessages.pageWillRefresh)}</Explanation>
        <Button
          variant="outline"
          color="alternative"
          isLoading={isSigningIn}
          onPress={() => dispatch(initApp())}
        >
          {formatMessage(sharedMessages.refresh)}
        </Button>
      </Content>
    </Page>
  );
}
