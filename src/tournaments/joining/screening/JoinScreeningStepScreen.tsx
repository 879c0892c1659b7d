/*
 * Presents one text step with its optional consent checkbox and submits it as completed.
 * Submitting does not close the screen by itself: the screen leaves when the stored progress marks
 * the step as complete. In view-only mode the same layout is shown with the checkbox and the
 * submit button disabled.
 */
import {useIntl} from 'react-intl';
import {Pressable, ScrollView, View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {useCompleteScreeningStep} from '#/tournaments/data/screening/hooks';
import {getStepTitle, isStepComplete} from '#/tournaments/data/screening/steps';
import {WideButton} from '#/ui/buttons/WideButton';
import Checkbox from '#/ui/controls/Checkbox';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useGoBack, useGoBackWhen} from '#/ui/header/useGoBack';
import {useToggle} from '#/ui/hooks/useToggle';
import {makeDescriptionParser} from '#/ui/richtext/descriptions';
import Divider from '#/ui/surfaces/Divider';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import {sizing} from '#/ui/theme/tokens';
import {Column, Row} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {useScreening} from './useScreening';

/**
 * Created once for the module, and used for both the description and the consent text.
 */
const parseDescription = makeDescriptionParser({});

/** Shows a text that players must read, and in some cases agree to, before they can play. */
export function JoinScreeningStep({
  route: {
    params: {championshipId, step, isViewOnly},
  },
}: ScreenProps<'JoinScreeningStep'>) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const {userId, screeningId, progress} = useScreening(championshipId);
  // Read from the progress rather than from the step passed in the route, so it changes while the
  // screen is open.
  const isDone = isStepComplete(progress, step.id);
  // A step that is already complete opens with its consent ticked.
  const [isConsentChecked, toggleConsent] = useToggle(isDone);
  const {dispatchAndWait, isLoading} = useCompleteScreeningStep();
  const {showToast} = useJoinErrorToast();
  // View-only mode is excluded, because a completed step opened for reading would otherwise close
  // at once.
  useGoBackWhen(!isViewOnly && isDone);

  function submit() {
    // Both ids are part of the request, so nothing is sent until they are known.
    if (!screeningId || !userId) return;
    // An error is shown as a toast and the screen stays open, so the user can submit again.
    void waitForSuccess(
      dispatchAndWait({step_id: step.id, screening_id: screeningId, user_id: userId}),
      showToast,
    );
  }

  const consentMessage = step.text?.consent?.message;
  // Consent blocks submitting only if the step has a consent message and is not optional. An
  // optional step with an unticked box can be submitted, and so can a step without a message.
  const isConsentMissing = Boolean(consentMessage) && !step.optional && !isConsentChecked;
  // The consent text can be pressed as well as the checkbox. It is kept out of the accessibility
  // tree and the tab order because the checkbox already carries the same text as its label.
  return (
    <OptimizedSafeAreaView disableTopSafeArea style={{flex: 1}}>
      <ScrollView>
        <Column>
          <Heading size={5}>{getStepTitle(step)}</Heading>
          <View>{parseDescription({}, step.text?.description ?? '')}</View>
        </Column>
      </ScrollView>
      <Divider />
      <Column>
        {consentMessage ? (
          <Row style={{paddingVertical: sizing(2)}}>
            <Checkbox
              selected={isConsentChecked}
              disabled={isViewOnly}
              onPress={toggleConsent}
              accessibilityLabel={consentMessage}
            />
            <Pressable
              accessible={false}
              tabIndex={-1}
              disabled={isViewOnly}
              style={{flex: 1}}
              onPress={toggleConsent}
            >
              {parseDescription({}, consentMessage)}
            </Pressable>
          </Row>
        ) : null}
        <WideButton
          disabled={isViewOnly || isConsentMissing || !screeningId}
          isLoading={isLoading}
          onPress={submit}
        >
          {formatMessage(sharedMessages.submit)}
        </WideButton>
        <WideButton variant="text" color="alternative" disabled={isLoading} onPress={goBack}>
          {formatMessage(sharedMessages.back)}
        </WideButton>
      </Column>
    </OptimizedSafeAreaView>
  );
}
