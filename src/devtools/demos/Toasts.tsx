/*
 * Opens toasts in several forms, one for each button on the screen. Most go straight through the
 * `useToast` hook, whose options can hold JSX for the title and the button. One is dispatched to
 * the store instead, which exercises the path for code that has no access to the hook.
 */
import {openToast} from '#/core/feedback/toasts';
import {useAppDispatch} from '#/core/store/hooks';
import Button from '#/ui/buttons/Button';
import {useToast} from '#/ui/feedback/useToast';
import {appIcons} from '#/ui/media/appIcons';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Text from '#/ui/text/Text';

const SAMPLE = 'Test toast with a sample text';

export default function Toasts() {
  const toast = useToast();
  // The dispatched toast names a shared message and asks for a close button with a flag, where the
  // hook's calls pass a title and a button element.
  const dispatch = useAppDispatch();
  // The toast without a timeout brings a button wired to `toast.close`, so that the user has a way
  // to dismiss it. Its `timeout` is written out as `undefined`, while the other toasts leave the
  // option out.
  return (
    <OptimizedSafeAreaView disableTopSafeArea>
      <Button onPress={() => toast.open({title: SAMPLE})}>Open toast</Button>
      <Button onPress={() => toast.open({title: SAMPLE, position: 'bottom'})}>
        Open bottom toast
      </Button>
      <Button
        onPress={() =>
          toast.open({
            title: 'Test toast with icon and button',
            iconSource: appIcons.icon_warning_circle,
            button: <Button>button</Button>,
          })
        }
      >
        Open toast with icon and button
      </Button>
      <Button
        onPress={() =>
          toast.open({
            title: 'Test toast with no timeout',
            timeout: undefined,
            button: (
              <Button
                icon={appIcons.icon_circle_cross}
                accessibilityLabel="Close the toast"
                onPress={toast.close}
              />
            ),
          })
        }
      >
        Open toast with no timeout
      </Button>
      <Button
        onPress={() =>
          dispatch(
            openToast({
              sharedMessage: 'joined',
              iconSource: appIcons.icon_check_alone,
              showCloseButton: true,
            }),
          )
        }
      >
        Open toast from the store
      </Button>
      <Button
        onPress={() =>
          toast.open({
            title: (
              <Text weight="bold" style={{textAlign: 'center'}}>
                Text centered
              </Text>
            ),
            iconSource: appIcons.icon_check_alone,
          })
        }
      >
        Open toast text centered
      </Button>
    </OptimizedSafeAreaView>
  );
}
