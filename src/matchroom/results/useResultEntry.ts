import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useDebounce';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {saveDraft, selectDraft} from '#/core/memory/drafts';
import {RequestStatus} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  useAgreeMatchResult,
  useGetMatch,
  useProposeMatchResult,
  useRejectMatchResult,
} from '#/matchmaking/data/match/hooks';
import {roundsOf} from '#/matchmaking/data/match/results';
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
import {useMatchSelector} from '../shared/useMatchSelector';
import {useOwnFactionId} from '../shared/useOwnPart';
import {
  findWinner,
  isHalfFilled,
  type ScoreSide,
  SIDES,
  type TypedRounds,
  withoutEmpty,
  withScore,
} from './rounds';

/** A captain types the scores and proposes them, or reviews those that are proposed. */
export function useResultEntry(matchId: string) {
  const {formatMessage} = useIntl();
  const alerts = useAlerts();
  const {showResult} = useResultToasts();
  const goBack = useGoBack();
  const dispatch = useAppDispatch();
  const manualResult = useMatchSelector(selectMatchManualResult, matchId);
  const toWin = useMatchSelector(selectMatchRoundsToWin, matchId);
  const knownState = useMatchSelector(selectMatchState, matchId);
  const state = knownState ?? MatchState.ManualResult;
  const proposer = useMatchSelector(selectMatchManualResultsProposalTeam, matchId);
  const ownFactionId = useOwnFactionId(matchId);
  const form = `results ${matchId}` as const;
  const draft = useAppSelector(state => selectDraft(state, form));
  const [typed, setTyped] = useState<TypedRounds>(draft?.map(round => round ?? undefined) ?? []);
  const propose = useProposeMatchResult();
  const agree = useAgreeMatchResult();
  const reject = useRejectMatchResult();
  const ticket = useCreateTicket();
  const isAdminCalled = useAppSelector(state => Boolean(selectMatchActiveTicket(state, matchId)));
  // The room is covered, and catches up only once it is in front again.
  useGetMatch({matchId}, {shouldPollFast: true});

  const reportDispute = useLatestCallback(() => {
    // The question has promised an admin, and the screen may be gone by the answer.
    if (!isAdminCalled) void showResult(ticket.dispatchAndWait({matchGuid: matchId}));
    reject.dispatchRequest({matchId});
  });

  // Finished, cancelled, or paused for a while.
  const hasMovedOn = state !== MatchState.ManualResult;
  const isSettled = (manualResult?.blocked || hasMovedOn) && !ticket.isLoading;
  // A proposal may arrive though its answer is lost, and nobody reviews their own.
  const hasProposed = Boolean(proposer) && proposer?.id === ownFactionId;
  const isDone = isSettled || hasProposed || propose.status === RequestStatus.Loaded;
  useGoBackWhen(isDone);
  const read = () => (typed.length > 0 ? saveDraft(form, typed) : undefined);
  useSaveDraftOnInterruption(read);
  // The match may go on where it was paused, and a rejected proposal is corrected.
  const keep = useEffectEvent(() => {
    const kept = read();
    if (kept) dispatch(kept);
  });
  useEffect(() => {
    if (isDone) keep();
  }, [isDone]);

  const proposal =
    roundsOf(manualResult?.results)?.map(({factions}) => factions ?? undefined) ?? [];
  const isReview = proposal.length > 0 && !propose.isLoading && !isDone;
  const rounds = isReview || (isSettled && proposal.length > 0) ? proposal : typed;
  const winner = findWinner(rounds, toWin);
  const proposed = proposal.flatMap(round => SIDES.map(side => round?.[side]?.score));
  const hasJustChanged = useHasJustChanged(knownState && (isReview ? `${proposed}` : 'entry'));
  // Phones also tell of a press that began before the button was off.
  const unlessJustChanged = (act: () => void) => () => {
    if (!hasJustChanged) act();
  };

  return {
    isReview,
    rounds,
    winner,
    hasFailed: Boolean(isReview ? agree.error || reject.error : propose.error),
    canSend: !hasJustChanged && winner !== undefined && (isReview || !rounds.some(isHalfFilled)),
    /** The buttons have come to do something else, and take no press for a moment. */
    hasJustChanged,
    isSending: propose.isLoading || agree.isLoading || ticket.isLoading,
    isDisputing: reject.isLoading || ticket.isLoading,
    /** Rounds that the winner didn't need are locked; one that was begun can still be corrected. */
    isEditable: (round: number) => !isReview && (!winner || typed[round] !== undefined),
    type: (round: number, side: ScoreSide, text: string) =>
      setTyped(before => withScore(before, round, side, text)),
    submit: unlessJustChanged(() =>
      propose.dispatchRequest({matchId, results: withoutEmpty(typed)}),
    ),
    confirm: unlessJustChanged(() => agree.dispatchRequest({matchId})),
    saveForLater() {
      const kept = read();
      if (!kept) return;
      dispatch(kept);
      goBack();
    },
    async dispute() {
      const isSure = await alerts.confirm(
        formatMessage(sharedMessages.disputeResults),
        formatMessage(sharedMessages.disputeResultsDescription),
        formatMessage(sharedMessages.dispute),
      );
      if (isSure) reportDispute();
    },
  };
}
