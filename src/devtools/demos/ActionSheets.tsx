import {useRef, useState} from 'react';
import Button from '#/ui/buttons/Button';
import Switch from '#/ui/controls/Switch';
import {useToggle} from '#/ui/hooks/useToggle';
import {EDGE} from '#/ui/loaded/edges';
import {appIcons} from '#/ui/media/appIcons';
import {actionIcons, alertIcons} from '#/ui/media/systemIcons';
import ActionSheet, {Action} from '#/ui/sheets/ActionSheet';
import ListContent from '#/ui/surfaces/ListContent';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';

/** Has a state of its own, which outlasts the changes of its label. */
function Footer({label}: {label: string}) {
  const [isOn, toggle] = useToggle();
  return (
    <ListContent
      style={{paddingHorizontal: EDGE}}
      middleSlot={label}
      rightSlot={<Switch accessibilityLabel="Remember" value={isOn} onValueChange={toggle} />}
    />
  );
}

export default function ActionSheetScreen() {
  const [isAOpen, , openA, closeA] = useToggle();
  const [isBOpen, , openB, closeB] = useToggle();
  const [isCOpen, , openC, closeC] = useToggle();
  const [chosen, choose] = useState('my choice');
  const pending = useRef<(() => void) | null>(null);
  return (
    <OptimizedSafeAreaView>
      <Button
        color="premium"
        onPress={() => {
          closeB();
          openA();
        }}
      >
        Open action sheet
      </Button>
      <Button
        color="premium"
        onPress={() => {
          closeA();
          openB();
        }}
      >
        Open action sheet with icons
      </Button>
      <ActionSheet
        isVisible={isAOpen}
        onClose={closeA}
        title="Title"
        footer={<Footer label={`Remember ${chosen}`} />}
      >
        {['Action 1', 'Action 2', 'Action 3', 'Action 4'].map(text => (
          <Action key={text} text={text} onPress={() => choose(text)} />
        ))}
      </ActionSheet>
      <ActionSheet
        isVisible={isBOpen}
        onClose={closeB}
        onModalHide={() => {
          pending.current?.();
          pending.current = null;
        }}
        title="What next?"
      >
        <Action
          text="Open second modal"
          icon={alertIcons.pin}
          onPress={() => {
            pending.current = openC;
            closeB();
          }}
        />
        <Action text="Action with an icon 2" icon={actionIcons.delete_icon} />
        <Action text="Action with an icon 3" icon={appIcons.icon_restricted} />
        <Action text="Action with an icon 4" icon={appIcons.share} />
        <Action variant="button" text="Close" onPress={closeB} />
      </ActionSheet>
      <ActionSheet isVisible={isCOpen} onClose={closeC} title="Second sheet">
        <Action text="Action with an icon 1" icon={alertIcons.pin} />
        <Action variant="button" text="Close" onPress={closeC} />
      </ActionSheet>
    </OptimizedSafeAreaView>
  );
}
