/*
 * Dialogs for the team banner, all opened through the shared modal: confirming a new captain,
 * discarding unsaved changes, and a plain alert. Callers pass callbacks, and the dialogs' buttons
 * close the modal before running them. The captain dialog is the exception, because its confirm
 * button waits for the save and closes only on success.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {useModal} from '#/ui/feedback/useModal';
import Heading from '#/ui/text/Heading';
import {sizing} from '#/ui/theme/tokens';
import {CenteredText, PanelButton, Row} from '../../layout';

const MODAL_STYLE = {maxWidth: '80%'} as const;

/** Tracks the loading state itself, because an open modal doesn't receive new props. */
function CaptainButtons({
  onConfirm,
  onCancel,
}: {
  /**
   * The resolved value is ignored here; closing the modal is left to the function that is passed
   * in.
   */
  onConfirm: () => Promise<unknown>;
  onCancel: () => void;
}) {
  const {formatMessage} = useIntl();
  const [isSaving, setIsSaving] = useState(false);
  async function confirm() {
    // Set before the request starts, so Cancel is disabled while the save is running.
    setIsSaving(true);
    await onConfirm();
    // After a failed save the modal is still open, so the buttons must become usable again for
    // another try or a cancel.
    setIsSaving(false);
  }
  return (
    <Row>
      <PanelButton color="alternative" disabled={isSaving} onPress={onCancel}>
        {formatMessage(sharedMessages.cancel)}
      </PanelButton>
      <PanelButton isLoading={isSaving} onPress={confirm}>
        {formatMessage(sharedMessages.confirm)}
      </PanelButton>
    </Row>
  );
}

export function useTeamDialogs() {
  const {formatMessage} = useIntl();
  const {open, close} = useModal();
  // Closes first, so that a modal opened by the callback isn't closed again straight away. The
  // callback is optional, and without one the button just closes.
  const createCloseHandler = (callback?: () => void) => () => {
    close();
    callback?.();
  };
  return {
    /** The dialog stays open if `save` fails. */
    confirmCaptainChange: (save: () => Promise<boolean>, onCancel?: () => void) =>
      open({
        title: (
          <Heading size={6} style={{textAlign: 'center'}}>
            {formatMessage(sharedMessages.confirmCaptainChange)}
          </Heading>
        ),
        content: (
          <CenteredText>
            {formatMessage(sharedMessages.confirmCaptainChangeDescription)}
          </CenteredText>
        ),
        buttons: (
          <CaptainButtons
            onConfirm={async () => (await save()) && close()}
            onCancel={createCloseHandler(onCancel)}
          />
        ),
        showCloseButton: true,
        onCloseButtonPress: onCancel,
        onBackdropPress: onCancel,
      }),

    // Only the alert button runs `onDiscard`. Both the back button and a press on the backdrop
    // count as going back and run `onBack`, if given.
    confirmDiscard: (onDiscard: () => void, onBack?: () => void) =>
      open({
        title: formatMessage(sharedMessages.changesWillBeLost),
        content: (
          <CenteredText>
            {formatMessage(sharedMessages.yourChangesHaveNotBeenConfirmed)}
          </CenteredText>
        ),
        buttons: (
          <View style={{gap: sizing(2)}}>
            <WideButton color="alert" onPress={createCloseHandler(onDiscard)}>
              {formatMessage(sharedMessages.discardChanges)}
            </WideButton>
            <WideButton color="alternative" onPress={createCloseHandler(onBack)}>
              {formatMessage(sharedMessages.back)}
            </WideButton>
          </View>
        ),
        onBackdropPress: onBack,
        style: MODAL_STYLE,
      }),

    showAlert: (title: string, text: string) =>
      open({
        title,
        content: <CenteredText>{text}</CenteredText>,
        buttons: <WideButton onPress={close}>{formatMessage(sharedMessages.okay)}</WideButton>,
        showCloseButton: true,
      }),
  };
}
