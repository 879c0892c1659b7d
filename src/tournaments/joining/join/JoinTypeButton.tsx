/*
 * Offers the ways to join that a championship allows, in a sheet behind one button. Choosing a
 * team leads to the team selection, while choosing solo either joins directly or leads to the
 * queue screen, depending on the ranking type. The sheet is open if the player pressed the button
 * or the parent asks for it, so closing has to reset both sides.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useDeadlineOnDevice} from '#/core/hooks/useDeadlineOnDevice';
import {useHasTimePassed} from '#/core/hooks/useHasTimePassed';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import {useGetChampionshipJoinQueue} from '#/tournaments/data/joinQueue/hooks';
import {useJoinChampionship} from '#/tournaments/data/subscriptions/hooks';
import {WideButton} from '#/ui/buttons/WideButton';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {appIcons} from '#/ui/media/appIcons';
import {Action} from '#/ui/sheets/Action';
import ActionSheet from '#/ui/sheets/ActionSheet';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {trackJoinStep} from '../useTournamentEntry';
import {createSoloTeam} from './rules';
import {TournamentTimeCounter} from './TournamentTimeCounter';

interface Props {
  championship: Championship;
  isEntryLoading?: boolean;
  /** Opens the sheet even if the player hasn't pressed the button. */
  shouldOpenSheet: boolean;
  /**
   * Has to make the parent set shouldOpenSheet to false, or the sheet would remain visible after
   * closing.
   */
  onSheetClose: () => void;
}

/** Opens a sheet in which the player chooses to join with a team or alone. */
export function JoinTypeButton({
  championship,
  isEntryLoading,
  shouldOpenSheet,
  onSheetClose,
}: Props) {
  const {id: championshipId, game, rankingType, queueConfiguration} = championship;
  // Without a queue configuration all three are undefined, so solo is offered only for the solo
  // ranking and teams aren't held back by soloJoinOnly.
  const {allowedQueueJoin, soloJoinOnly, queueJoinStart} = queueConfiguration ?? {};
  const {formatMessage, locale} = useIntl();
  const navigation = useNavigation();
  const userId = useAppSelector(selectCurrentUserId);
  // If joining by queue isn't allowed, the id is passed on as a missing value, since there is no
  // queue to ask for.
  const queue = useGetChampionshipJoinQueue(() => ({
    championshipId: skipIfMissing(allowedQueueJoin && championshipId),
  }));
  // If the request for the queue failed, treat the queue as open. The player can then open the
  // screen for joining the queue, which repeats the request.
  const isQueueClosed = queue.data !== undefined && !queue.data.queueOpen;
  const hasQueueStarted = useHasTimePassed(useDeadlineOnDevice(queueJoinStart));
  const joinRequest = useJoinChampionship();
  const resultToasts = useResultToasts();
  const joinErrorToast = useJoinErrorToast();
  const [isOpen, setIsOpen] = useState(false);

  function close() {
    setIsOpen(false);
    onSheetClose();
  }

  // The team selection needs a game, which is why the sheet leaves out the team option without
  // one. The check here also narrows the type.
  function chooseTeam() {
    close();
    if (game) navigation.navigate('SelectTeam', {game, championshipId});
  }

  // Returns before closing the sheet if the queue is known to be closed, so the player can still
  // read the reason below the option. Otherwise a championship ranked solo is joined at once with
  // a team of one, and any other ranking goes on to the queue screen.
  async function chooseSolo() {
    if (!userId || isQueueClosed) return;
    // Closing first uncovers the button, which shows the progress of the join request.
    close();
    if (rankingType !== 'solo') return navigation.navigate('JoinSoloQueue', {championshipId});
    const request = joinRequest.dispatchAndWait({championshipId, ...createSoloTeam(userId)});
    const hasJoined = await waitForSuccess(request, error =>
      joinErrorToast.showErrorScreen(error, 'solo'),
    );
    // The error screen has already been shown at this point, so a failed join is neither tracked
    // nor announced as a success.
    if (!hasJoined) return;
    trackJoinStep(EVENTS.CHAMPIONSHIP_JOINED_FROM_MOBILE, championship);
    resultToasts.showSuccess(formatMessage(sharedMessages.joined));
  }

  const title = formatMessage(sharedMessages.joinTournament);
  // If the queue starts at 18:00, the option says at 17:00 when it opens. From 18:00 on, or
  // without a start time, it just says that the queue is closed.
  const closedReason =
    queueJoinStart && !hasQueueStarted
      ? formatMessage(sharedMessages.opens, {
          countdown: formatDate(queueJoinStart, 'shortDateAndTime', locale),
        })
      : formatMessage(sharedMessages.queueCurrentlyClosed);
  // The two options are independent of each other. A team ranking with allowedQueueJoin and
  // without soloJoinOnly shows both, while a solo ranking never shows the team option.
  return (
    <>
      <TournamentTimeCounter championshipId={championshipId} />
      <WideButton
        isLoading={isEntryLoading || joinRequest.isLoading || queue.isLoading}
        onPress={() => setIsOpen(true)}
      >
        {title}
      </WideButton>
      <ActionSheet isVisible={isOpen || shouldOpenSheet} onClose={close} title={title}>
        {rankingType === 'team' && !soloJoinOnly && Boolean(game) && (
          <Action
            icon={appIcons.icon_team}
            text={formatMessage(sharedMessages.team)}
            onPress={chooseTeam}
          />
        )}
        {(rankingType === 'solo' || allowedQueueJoin) && (
          <Action
            icon={appIcons.icon_solo}
            text={formatMessage(sharedMessages.solo)}
            subtitle={isQueueClosed ? closedReason : undefined}
            onPress={chooseSolo}
          />
        )}
        <Action variant="button" text={formatMessage(sharedMessages.cancel)} onPress={close} />
      </ActionSheet>
    </>
  );
}
