/*
 * Opens nearly the same modal in two ways: directly through the `useModal` hook, and by
 * dispatching an `openModal` action to the store. Both use the same title helper and buttons,
 * which makes the results easy to compare.
 */
import {openModal} from '#/core/feedback/modals';
import {useAppDispatch} from '#/core/store/hooks';
import {WideButton} from '#/ui/buttons/WideButton';
import {useModal} from '#/ui/feedback/useModal';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';

const renderTitle = (text: string) => (
  <Heading size={4} style={{textAlign: 'center'}}>
    {text}
  </Heading>
);

/**
 * One element serves both modals. The buttons have no `onPress` here, so this code gives them no
 * action.
 */
const buttons = (
  <>
    <WideButton>Main Button</WideButton>
    <WideButton variant="text" color="hint">
      Secondary Button
    </WideButton>
  </>
);

export default function Modals() {
  const modal = useModal();
  // The second way needs only `dispatch`, so it also suits code that can reach the store but can't
  // call hooks.
  const dispatch = useAppDispatch();
  return (
    <OptimizedSafeAreaView disableTopSafeArea>
      <WideButton
        variant="text"
        onPress={() =>
          modal.open({
            title: renderTitle('Title here'),
            showCloseButton: true,
            content: <Text>Some content</Text>,
            buttons,
          })
        }
      >
        Open Modal
      </WideButton>
      <WideButton
        variant="text"
        onPress={() =>
          dispatch(
            openModal({
              title: renderTitle('From the store'),
              showCloseButton: true,
              content: <Text>Content</Text>,
              buttons,
            }),
          )
        }
      >
        Open modal from the store
      </WideButton>
    </OptimizedSafeAreaView>
  );
}
