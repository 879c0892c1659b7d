/*
 * Lists the screening steps of a championship and lets the user finish the screening once the
 * required ones are complete. Championship and screening data load as one combined request, while
 * the steps and the user's progress are read from the store. Text steps open on their own screen,
 * and their completion comes back through the shared progress. Finishing closes the screen when
 * that progress becomes complete; a refusal loads the steps again instead.
 */
import {useNavigation} from '@react-navigation/native';
import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {useCompleteScreening} from '#/tournaments/data/screening/hooks';
import {
  selectChampionshipScreeningSteps,
  selectRequiredStepsCompleted,
} from '#/tournaments/data/screening/selectors';
import {
  isAuthStep,
  isPlatformStep,
  isStepComplete,
  isTextStep,
} from '#/tournaments/data/screening/steps';
import {useJoinScreening} from '#/tournaments/data/screening/useJoinScreening';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {combineRequests} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {WideButton} from '#/ui/buttons/WideButton';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {useGoBack, useGoBackWhen} from '#/ui/header/useGoBack';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';
import {Column, MutedText} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {JoinScreeningAuthStep, JoinScreeningPlatformStep, StepRow} from './stepRows';
import {useScreening} from './useScreening';

export function JoinScreeningSteps({
  route: {
    params: {championshipId, isViewOnly},
  },
}: ScreenProps<'JoinScreeningSteps'>) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const goBack = useGoBack();
  // The screening id belongs to the championship, so the championship is requested here too, in
  // case the screen opens without it.
  const championshipRequest = useGetChampionship({championshipId});
  const {isLoadingScreening, revalidateScreening, ...screeningRequest} = useJoinScreening({
    championshipId,
  });
  // The screening hook names its loading flag and its refetch function differently, so they are
  // mapped back to the names that a request has. The scroll view can then treat both requests as
  // one.
  const request = combineRequests(championshipRequest, {
    ...screeningRequest,
    isLoading: isLoadingScreening,
    revalidate: revalidateScreening,
  });
  // The organizer might have added a step since the steps were loaded.
  const refetchSteps = useEffectEvent(() => revalidateScreening({force: true, isBackground: true}));
  // The empty list makes this run on mount and not on each render. The effect event still calls
  // the current refetch function, and the background option is meant for steps that are already on
  // screen.
  useEffect(() => refetchSteps(), []);
  const {userId, screeningId, progress} = useScreening(championshipId);
  const steps = useAppSelector(state => selectChampionshipScreeningSteps(state, {screeningId}));
  // Covers the required steps only, so an open optional step does not keep the user from
  // finishing.
  const canFinish = useAppSelector(state => selectRequiredStepsCompleted(state, {screeningId}));
  const {dispatchAndWait, isLoading: isFinishing} = useCompleteScreening();
  const {showToast} = useJoinErrorToast();
  // This also fires if the screening turns out to be complete on opening. View-only mode is
  // exempt, so that finished steps can be looked at again.
  useGoBackWhen(!isViewOnly && Boolean(progress?.completed));

  function finish() {
    // The button can be enabled before both ids are checked here, and the request needs the two of
    // them.
    if (!screeningId || !userId) return;
    void waitForSuccess(dispatchAndWait({screeningId, userId}), error => {
      // The message comes first, so the user learns why the screen is still open before the list
      // changes.
      showToast(error);
      // The server refuses if the organizer has added a step in the meantime. Show that step.
      revalidateScreening(REFETCH_AFTER_CHANGE);
    });
  }

  // The list needs both progress and steps: without progress, the data is undefined and no step is
  // drawn as open by mistake. The buttons sit outside the scroll view, so they stay in reach under
  // a long list.
  return (
    <OptimizedSafeAreaView disableTopSafeArea style={{flex: 1}}>
      <AsyncScrollView
        request={request}
        data={progress && steps}
        placeholder={<PlaceholderRows count={4} pictureSize={0} />}
      >
        {() => (
          <Column>
            <Text size="large" style={{marginVertical: sizing(2)}}>
              {formatMessage(
                progress?.completed
                  ? sharedMessages.joinScreeningCompleted
                  : sharedMessages.joinScreeningStepsInfo,
              )}
            </Text>
            {steps.map(step => {
              // Worked out once per step, because it decides both how the row looks and how the
              // step opens. A completed step opens view-only even if this screen is not.
              const rowProps = {step, isDone: isStepComplete(progress, step.id)};
              // Steps that link an account or platform have rows of their own and do not open the
              // text screen.
              if (isAuthStep(step)) return <JoinScreeningAuthStep key={step.id} {...rowProps} />;
              if (isPlatformStep(step))
                return <JoinScreeningPlatformStep key={step.id} {...rowProps} />;
              // Takes the remaining steps, including kinds that are not text; those are marked as
              // not readable.
              return (
                <StepRow
                  key={step.id}
                  {...rowProps}
                  isReadable={isTextStep(step)}
                  onPress={() =>
                    navigation.navigate('JoinScreeningStep', {
                      championshipId,
                      step,
                      isViewOnly: isViewOnly || rowProps.isDone,
                    })
                  }
                />
              );
            })}
            <MutedText style={{marginTop: sizing(2)}}>
              {formatMessage(sharedMessages.joinScreeningWillRevoke)}
            </MutedText>
          </Column>
        )}
      </AsyncScrollView>
      {!isViewOnly && (
        <Column>
          <WideButton disabled={!canFinish} isLoading={isFinishing} onPress={finish}>
            {formatMessage(sharedMessages.finish)}
          </WideButton>
          <WideButton variant="text" disabled={isFinishing} onPress={goBack}>
            {formatMessage(sharedMessages.cancel)}
          </WideButton>
        </Column>
      )}
    </OptimizedSafeAreaView>
  );
}
