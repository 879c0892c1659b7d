import {openModal} from '#/core/feedback/modals';
import {useAppDispatch} from '#/core/store/hooks';
import Button from '#/ui/buttons/Button';
import {useModal} from '#/ui/feedback/useModal';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';

const WIDE = {width: '100%'} as const;

const title = (text: string) => (
  <Heading size={4} style={{textAlign: 'center'}}>
    {text}
  </Heading>
);

const buttons = (
  <>
    <Button variant="filled" style={WIDE}>
      Main Button
    </Button>
    <Button color="hint" style={WIDE}>
      Secondary Button
    </Button>
  </>
);

export default function Modals() {
  const modal = useModal();
  const dispatch = useAppDispatch();
  return (
    <OptimizedSafeAreaView disableTopSafeArea>
      <Button
        style={WIDE}
        onPress={() =>
          modal.open({
            title: title('Title here'),
            showCloseButton: true,
            content: <Text>Some content</Text>,
            buttons,
          })
        }
      >
        Open Modal
      </Button>
      <Button
        style={WIDE}
        onPress={() =>
          dispatch(
            openModal({
              title: title('From the store'),
              showCloseButton: true,
              content: <Text>Content</Text>,
              buttons,
            }),
          )
        }
      >
        Open modal from the store
      </Button>
    </OptimizedSafeAreaView>
  );
}
