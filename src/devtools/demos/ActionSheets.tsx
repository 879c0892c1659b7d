/*
 * Shows three action sheets, each with its own visibility toggle. Two buttons open the first and
 * second sheet, and each closes the other sheet first. The third sheet opens only from an action
 * in the second, and that handover goes through a ref: the action stores what to open, and the
 * second sheet runs it from `onModalHide`.
 */
import {useRef} from 'react';
import Button from '#/ui/buttons/Button';
import {useToggle} from '#/ui/hooks/useToggle';
import {appIcons} from '#/ui/media/appIcons';
import {actionIcons, alertIcons} from '#/ui/media/systemIcons';
import ActionSheet, {Action} from '#/ui/sheets/ActionSheet';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';

export default function ActionSheetScreen() {
  const [isAOpen, , openA, closeA] = useToggle();
  const [isBOpen, , openB, closeB] = useToggle();
  const [isCOpen, , openC, closeC] = useToggle();
  // What to do once the second sheet has hidden. Nothing rendered depends on it, so a ref avoids a
  // needless render.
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
      <ActionSheet isVisible={isAOpen} onClose={closeA} title="Title">
        {['Action 1', 'Action 2', 'Action 3', 'Action 4'].map(text => (
          <Action key={text} text={text} />
        ))}
      </ActionSheet>
      <ActionSheet
        isVisible={isBOpen}
        onClose={closeB}
        onModalHide={() => {
          // This is null when the sheet was closed in another way, such as with its Close button,
          // and then nothing follows.
          pending.current?.();
          // Without this reset, the third sheet would open again the next time the second one
          // hides.
          pending.current = null;
        }}
        title="What next?"
      >
        <Action
          text="Open second modal"
          icon={alertIcons.pin}
          onPress={() => {
            // Store the callback before closing, so that it is in place when `onModalHide` runs.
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
