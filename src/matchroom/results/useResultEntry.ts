import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {saveDraft, selectDraft} from '#/core/memory/drafts';
import {RequestStatus} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {isMatchStateIn, STATES_BEFORE_READY} from '#/matchmaking/data/match/constants';
import {
  useAgreeMatchResult,
  useGetMatch,
  useProposeMatchResult,
  useRejectMatchResult,
} from '#/matchmaking/data/match/hooks';
import {getRounds} from '#/matchmaking/data/match/results';
import {
  selectMatchManualResult,
  selectMatchManualResultsProposalTeam,
  selectMatchRoundsToWin,
  selectMatchState,
} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import {useCreateTicket} from '#/matchmaking/data/tickets/hooks';
import {selectMatchActiveTicket} from '#/matchmaking/data/tickets/selectors';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useGoBack, useGoBackWhen} from '#/ui/header/useGoBack';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import {useOwnFactionId} from '../shared/currentUserHooks';
import {useHasChanged} from '../shared/useHasChanged';
import {useMatchSelector} from '../shared/useMatchSelector';
import {
  findWinner,
  isPartlyFilled,
  removeEmptyRounds,
  type ScoreSide,
  SIDES,
  setRoundScore,
  type TypedRounds,
} from './rounds';

/**
 * The scores that the captain enters. They are saved as a draft if the screen closes by itself, and
 * with each correction while `shouldSave` is true.
 */
function useTypedRounds(matchId: string, shouldSave: boolean) {
  const dispatch = useAppDispatch();
  const draftKey = `results ${matchId}` as const;
  const draft = useAppSelector(state => selectDraft(state, draftKey));
  const [typedRounds, setTypedRounds] = useState<TypedRounds>(
    draft?.map(round => round ?? undefined) ?? [],
  );

  // If an admin lets the teams play again while this form is open, the form closes by itself. It must
  // not save the scores again, because they belong to the previous game.
  const matchState = useMatchSelector(selectMatchState, matchId);
  const isObsolete = isMatchStateIn(STATES_BEFORE_READY, matchState);
  const createSaveAction = () =>
    typedRounds.length > 0 && !isObsolete ? saveDraft(draftKey, typedRounds) : undefined;
  useSaveDraftOnInterruption(createSaveAction);

  const saveTypedRounds = () => {
    const saveAction = createSaveAction();
    if (saveAction) dispatch(saveAction);
  };
  const saveLatest = useEffectEvent(saveTypedRounds);
  // biome-ignore lint/correctness/useExhaustiveDependencies: save each correction, too
  useEffect(() => {
    if (shouldSave) saveLatest();
  }, [shouldSave, typedRounds]);
  return {typedRounds, setTypedRounds, saveTypedRounds};
}

/**
 * The state and actions of the form in which a captain enters the scores or reviews the opponent's
 * proposal.
 */
export function useResultEntry(matchId: string) {
  const {formatMessage} = useIntl();
  const alerts = useAlerts();
  const {showResult} = useResultToasts();
  const goBack = useGoBack();
  const manualResult = useMatchSelector(selectMatchManualResult, matchId);
  const winsNeeded = useMatchSelector(selectMatchRoundsToWin, matchId);
  const matchState = useMatchSelector(selectMatchState, matchId);
  const proposer = useMatchSelector(selectMatchManualResultsProposalTeam, matchId);
  const ownFactionId = useOwnFactionId(matchId);
  const propose = useProposeMatchResult();
  const agree = useAgreeMatchResult();
  const reject = useRejectMatchResult();
  const ticket = useCreateTicket();
  const isAdminCalled = useAppSelector(state => Boolean(selectMatchActiveTicket(state, matchId)));
  // Refetch the match here, because the match room doesn't refetch it while this screen is open.
  useGetMatch({matchId}, {shouldPollFast: true});

  /** The captain's last request. Only its error is shown. */
  const [lastRequest, setLastRequest] = useState<'submit' | 'confirm' | 'dispute'>();
  const reportDispute = useLatestCallback(() => {
    setLastRequest('dispute');
    // Show an error if the call fails, because the dialog has promised to call an admin.
    // `showResult` works even if this screen has been closed by then.
    if (!isAdminCalled) void showResult(ticket.dispatchAndWait({matchGuid: matchId}));
    reject.dispatchRequest({matchId});
  });

  // The match might have been finished, canceled or paused while this screen was open.
  const hasLeftResultState = (matchState ?? MatchState.ManualResult) !== MatchState.ManualResult;
  const isSettled = (manualResult?.blocked || hasLeftResultState) && !ticket.isLoading;
  // The captain's own proposal might have been saved even if the response was lost. The opponent
  // has to review it, so there is nothing left to do here.
  const isOwnProposal = Boolean(proposer) && proposer?.id === ownFactionId;
  const isDone = isSettled || isOwnProposal || propose.status === RequestStatus.Loaded;
  useGoBackWhen(isDone);
  // The captain needs the scores again if the request fails after they have left the screen, if a
  // paused match continues, or if the opponent rejects the proposal.
  const shouldSave = isDone || lastRequest === 'submit';
  const {typedRounds, setTypedRounds, saveTypedRounds} = useTypedRounds(matchId, shouldSave);

  const proposedRounds =
    getRounds(manualResult?.results)?.map(({factions}) => factions ?? undefined) ?? [];
  const hasProposal = proposedRounds.length > 0;
  const isReview = hasProposal && !propose.isLoading && !isDone;
  const rounds = isReview || (isSettled && hasProposal) ? proposedRounds : typedRounds;
  const winner = findWinner(rounds, winsNeeded);
  const proposedScores = proposedRounds.flatMap(round => SIDES.map(side => round?.[side]?.score));
  const formContent = isReview ? `${proposedScores}` : 'entry';
  const hasJustChanged = useHasJustChanged(matchState && formContent);
  // If the opponent submits first, the same button confirms their result.
  const hasFormChanged = useHasChanged(matchState && formContent);
  useScreenReaderAnnouncement(
    isReview &&
      hasFormChanged &&
      formatMessage(sharedMessages.manualResultsSubmittedBy, {name: proposer?.name ?? ''}),
    formContent,
  );
  // Forget the last request when a result arrives or is disputed, even on another device.
  // Otherwise, its error would look like the failure of a later request.
  // biome-ignore lint/correctness/useExhaustiveDependencies: any new content makes the error outdated
  useEffect(() => setLastRequest(undefined), [formContent]);
  // Ignore a press that began before the buttons were disabled, because phones still report it.
  const ignoreIfJustChanged = (onPress: () => void) => () => {
    if (!hasJustChanged) onPress();
  };

  return {
    isReview,
    rounds,
    winner,
    // If the opponent submits first, the captain's submission fails just as the review appears. The
    // effect above runs too late to keep screen readers from announcing that error, so check the
    // form as well.
    hasFailed: Boolean(
      isReview
        ? (lastRequest === 'confirm' && agree.error) || (lastRequest === 'dispute' && reject.error)
        : lastRequest === 'submit' && propose.error,
    ),
    canSubmit:
      !hasJustChanged && winner !== undefined && (isReview || !rounds.some(isPartlyFilled)),
    /**
     * Whether the buttons have just changed their functions. The buttons must then ignore presses
     * for a moment, so that a late press doesn't trigger the wrong function.
     */
    hasJustChanged,
    isSubmitting: propose.isLoading || agree.isLoading || ticket.isLoading,
    isDisputing: reject.isLoading || ticket.isLoading,
    /** Once there is a winner, empty rounds are locked. Entered scores can still be corrected. */
    isEditable: (round: number) => !isReview && (!winner || typedRounds[round] !== undefined),
    setScore: (round: number, side: ScoreSide, text: string) =>
      setTypedRounds(previousRounds => setRoundScore(previousRounds, round, side, text)),
    submit: ignoreIfJustChanged(() => {
      setLastRequest('submit');
      propose.dispatchRequest({matchId, results: removeEmptyRounds(typedRounds)});
    }),
    confirm: ignoreIfJustChanged(() => {
      setLastRequest('confirm');
      agree.dispatchRequest({matchId});
    }),
    saveForLater() {
      if (typedRounds.length === 0) return;
      saveTypedRounds();
      goBack();
    },
    async dispute() {
      const isConfirmed = await alerts.confirm(
        formatMessage(sharedMessages.disputeResults),
        formatMessage(sharedMessages.disputeResultsDescription),
        formatMessage(sharedMessages.dispute),
      );
      if (isConfirmed) reportDispute();
    },
  };
}
