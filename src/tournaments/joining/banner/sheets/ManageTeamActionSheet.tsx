/*
 * Shows the line-up of the team and, for a stable team, lets the captain edit it. Edits collect in
 * a draft held by the banner context, which the role sheets change too, and are sent together when
 * the captain confirms. If substitutes and coaches aren't enabled, a new captain is saved on its
 * own right after a dialog. Both ways of changing the captain end in `changeCaptain`, which checks
 * the request again, because the draft may have changed while the dialog was open.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {LineUp} from '#/tournaments/data/subscriptions/types';
import {WideButton} from '#/ui/buttons/WideButton';
import SelectDropdown from '#/ui/controls/SelectDropdown';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {Column, PanelButton} from '../../layout';
import {BannerSheet, useBannerSheet} from '../BannerSheet';
import {useTeamBanner} from '../context';
import {applyCaptainChange, fillMissingRoles, filterMembersById} from '../members';
import {PanelAvatar} from '../PanelAvatar';
import {
  omitBadges,
  PlayerSlots,
  RoleTitle,
  useBenchSettings,
  useCloseSheetAndOpenProfile,
} from '../slots';
import {ConfirmCloseButtons} from './ConfirmCloseButtons';
import {getCandidates} from './SelectMembersSheets';
import {useTeamDialogs} from './useTeamDialogs';

/**
 * Lets the captain manage the team. The line-up can't be changed if the team is temporary, that is,
 * if it was created only for this tournament.
 */
export function ManageTeamActionSheet() {
  const {formatMessage} = useIntl();
  const {
    championshipId,
    subscription,
    temporarySubscription: draft,
    roster = [],
    allTeamMembers,
    rosterSize,
    haveUnsavedChanges,
    subsAndCoachesEnabled,
    setCurrentBottomSheet,
    closeBottomSheet,
    ...banner
  } = useTeamBanner();
  const {maxSubstitutes, hasCoach} = useBenchSettings(championshipId);
  const openProfile = useCloseSheetAndOpenProfile();
  const dialogs = useTeamDialogs();
  const resultToasts = useResultToasts();
  /** The player who becomes captain if the open dialog is confirmed. */
  const [pendingCaptainId, setPendingCaptainId] = useState<string>();
  const teamId = draft?.team?.id;
  // False while the draft is missing, which leaves the sheet read-only. As a constant condition on
  // `draft`, it also tells TypeScript that `draft` is defined wherever `isStable` is true, as in
  // the value of the dropdown.
  const isStable = draft?.team?.status === 'STABLE';

  // Clears a captain left over from an earlier dialog, so that the dropdown starts with the
  // captain of the draft. The draft itself isn't touched, which lets the discard dialog use this
  // function to bring the sheet back with all changes.
  function open() {
    setPendingCaptainId(undefined);
    setCurrentBottomSheet('manageTeam');
  }

  function discardChanges() {
    banner.resetChanges();
    closeBottomSheet();
  }

  // Runs when the sheet itself is dismissed. It closes first and asks afterwards, so it hands
  // `open` to the dialog as the way back. The close button in the footer asks while the sheet is
  // still open and needs no way back. During a save there is no question, since the changes have
  // already been sent.
  const sheet = useBannerSheet('manageTeam', () => {
    closeBottomSheet();
    if (haveUnsavedChanges && !banner.isSaving) dialogs.confirmDiscard(discardChanges, open);
  });

  // Resolves to false if the save failed, and then keeps the sheet open with the draft.
  // `changeCaptain` passes this result on to the dialog.
  async function save(changes: LineUp): Promise<boolean> {
    if (!(await banner.save({...changes, teamId}))) return false;
    closeBottomSheet();
    resultToasts.showSuccess(formatMessage(sharedMessages.yourChangesHaveBeenSaved));
    return true;
  }

  // The dialog keeps this callback while the component goes on rendering, so it must read the
  // `draft` of the moment of confirmation, not the one from when the dialog opened. The two
  // arguments are the opposite: snapshots taken at opening, which show what the captain agreed to.
  const changeCaptain = useLatestCallback(
    async (requestedLineUp: LineUp, previousLineUp: LineUp) => {
      // Suppose the captain changed from A to B and also edited the roster, and the draft was
      // reset during the dialog. The draft then has A again, and the request differs from the
      // previous line-up in more than the captain, so the result is undefined and the failure
      // toast appears. A missing draft ends the same way.
      const newLineUp = applyCaptainChange(requestedLineUp, previousLineUp, draft ?? {});
      if (newLineUp) return save(subsAndCoachesEnabled ? newLineUp : {leader: newLineUp.leader});
      resultToasts.showFailure(formatMessage(sharedMessages.somethingWentWrong));
      return false;
    },
  );

  function confirmChanges() {
    if (!draft || !subscription) return;
    // With the same captain, no dialog is needed. The missing roles are filled with empty lists so
    // that a role the captain has emptied is really cleared.
    if (draft.leader === subscription.leader) void save(fillMissingRoles(draft));
    else dialogs.confirmCaptainChange(() => changeCaptain(draft, subscription));
  }

  // With substitutes and coaches enabled, the choice only goes into the draft, and the dialog
  // follows in `confirmChanges`. Otherwise the dialog opens at once, and `pendingCaptainId` makes
  // the dropdown show the new captain before anything is saved.
  function chooseCaptain(leader: string) {
    if (!draft || leader === draft.leader) return;
    if (subsAndCoachesEnabled) return banner.updateTemporarySubscription({leader});
    setPendingCaptainId(leader);
    dialogs.confirmCaptainChange(
      () => changeCaptain({...draft, leader}, draft),
      () => setPendingCaptainId(undefined),
    );
  }

  // Members who already have the role count as candidates, so a filled role can still be opened
  // and emptied when nobody else is free. The alert appears only if the sheet would have no rows.
  function openRoleSheet(role: 'substitutes' | 'coaches') {
    const isSubstitutes = role === 'substitutes';
    if (getCandidates(role, allTeamMembers, draft).length)
      return setCurrentBottomSheet(isSubstitutes ? 'selectSubs' : 'selectCoaches');
    dialogs.showAlert(
      formatMessage(
        isSubstitutes ? sharedMessages.noSubstitutesAvailable : sharedMessages.noCoachAvailable,
      ),
      formatMessage(sharedMessages.whenYouHaveMoreTeamMembers),
    );
  }

  const title = formatMessage(sharedMessages.manageTeam);
  const substitutes = omitBadges(filterMembersById(allTeamMembers, draft?.substitutes));
  // Confirming makes sense only where edits collect in the draft. In the other cases there is
  // nothing to confirm here, so a single close button is enough.
  const footer =
    isStable && subsAndCoachesEnabled ? (
      <ConfirmCloseButtons
        canConfirm={haveUnsavedChanges}
        hasUnsavedChanges={haveUnsavedChanges}
        isSaving={banner.isSaving}
        onConfirm={confirmChanges}
        onClose={() =>
          haveUnsavedChanges ? dialogs.confirmDiscard(discardChanges) : closeBottomSheet()
        }
      />
    ) : (
      <WideButton color={isStable ? 'alternative' : 'primary'} onPress={closeBottomSheet}>
        {formatMessage(sharedMessages.close)}
      </WideButton>
    );
  return (
    <>
      <PanelButton color="alternative" onPress={open}>
        {title}
      </PanelButton>
      <BannerSheet {...sheet} title={title} footer={footer}>
        <Column>
          {isStable && (
            <>
              <RoleTitle kind="captain" count={1} />
              <SelectDropdown
                accessibilityLabel={formatMessage(sharedMessages.captain)}
                value={pendingCaptainId ?? draft.leader ?? ''}
                items={roster.map(({id, nickname = '', source}) => ({
                  value: id,
                  label: nickname,
                  icon: <PanelAvatar src={source} />,
                }))}
                setValue={chooseCaptain}
              />
            </>
          )}
          <RoleTitle
            kind="players"
            count={rosterSize}
            onEdit={isStable ? () => setCurrentBottomSheet('selectPlayers') : undefined}
          />
          <PlayerSlots members={roster} count={rosterSize} onPress={openProfile} />
          {isStable && maxSubstitutes > 0 && (
            <>
              <RoleTitle
                kind="substitutes"
                count={maxSubstitutes}
                onEdit={() => openRoleSheet('substitutes')}
              />
              <PlayerSlots members={substitutes} count={maxSubstitutes} onPress={openProfile} />
            </>
          )}
          {isStable && hasCoach && (
            <>
              <RoleTitle kind="coach" count={1} onEdit={() => openRoleSheet('coaches')} />
              <PlayerSlots
                members={omitBadges(filterMembersById(allTeamMembers, draft.coaches))}
                count={1}
                onPress={openProfile}
              />
            </>
          )}
        </Column>
      </BannerSheet>
    </>
  );
}
