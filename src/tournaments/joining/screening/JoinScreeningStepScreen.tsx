import {useIntl} from 'react-intl';
import {Pressable, ScrollView, View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {useCompleteScreeningStep} from '#/tournaments/data/screening/hooks';
import {isStepComplete, titleOfStep} from '#/tournaments/data/screening/steps';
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

const parse = makeDescriptionParser({});

/** A text to read, and perhaps to agree to. */
export function JoinScreeningStep({
  route: {
    params: {championshipId, step, isViewOnly},
  },
}: ScreenProps<'JoinScreeningStep'>) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const {userId, screeningId, progress} = useScreening(championshipId);
  const isDone = isStepComplete(progress, step.id);
  const [isTicked, toggle] = useToggle(isDone);
  const {dispatchAndWait, isLoading} = useCompleteScreeningStep();
  const {showToast} = useJoinErrorToast();
  useGoBackWhen(!isViewOnly && isDone);

  function submit() {
    if (!screeningId || !userId) return;
    void waitForSuccess(
      dispatchAndWait({step_id: step.id, screening_id: screeningId, user_id: userId}),
      showToast,
    );
  }

  const consent = step.text?.consent?.message;
  const lacksConsent = Boolean(consent) && !step.optional && !isTicked;
  return (
    <OptimizedSafeAreaView disableTopSafeArea style={{flex: 1}}>
      <ScrollView>
        <Column>
          <Heading size={5}>{titleOfStep(step)}</Heading>
          <View>{parse({}, step.text?.description ?? '')}</View>
        </Column>
      </ScrollView>
      <Divider />
      <Column>
        {consent ? (
          <Row style={{paddingVertical: sizing(2)}}>
            <Checkbox
              selected={isTicked}
              disabled={isViewOnly}
              onPress={toggle}
              accessibilityLabel={consent}
            />
            <Pressable
              accessible={false}
              tabIndex={-1}
              disabled={isViewOnly}
              style={{flex: 1}}
              onPress={toggle}
            >
              {parse({}, consent)}
            </Pressable>
          </Row>
        ) : null}
        <WideButton
          disabled={isViewOnly || lacksConsent || !screeningId}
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
