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
import {fillMissingRoles, filterMembersById, withCaptain} from '../members';
import {PanelAvatar} from '../PanelAvatar';
import {PlayerSlots, RoleTitle, unmarked, useBench, useLeaveForProfile} from '../slots';
import {ConfirmOrClose} from './ConfirmOrClose';
import {candidatesFor} from './SelectSheets';
import {useQuestions} from './useQuestions';

/** The captain's sheet. Only a premade team has anything to change in it. */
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
  const {maxSubstitutes, hasCoach} = useBench(championshipId);
  const openProfile = useLeaveForProfile();
  const questions = useQuestions();
  const outcome = useResultToasts();
  /** Who is about to become captain, while the question is open. */
  const [nominee, setNominee] = useState<string>();
  const teamId = draft?.team?.id;
  const isStable = draft?.team?.status === 'STABLE';

  function open() {
    setNominee(undefined);
    setCurrentBottomSheet('manageTeam');
  }

  function discard() {
    banner.resetChanges();
    closeBottomSheet();
  }

  const sheet = useBannerSheet('manageTeam', () => {
    closeBottomSheet();
    if (haveUnsavedChanges && !banner.isSaving) questions.confirmDiscard(discard, open);
  });

  async function save(changes: LineUp): Promise<boolean> {
    if (!(await banner.save({...changes, teamId}))) return false;
    closeBottomSheet();
    outcome.showSuccess(formatMessage(sharedMessages.yourChangesHaveBeenSaved));
    return true;
  }

  const handOver = useLatestCallback(async (asked: LineUp, before: LineUp) => {
    const next = withCaptain(asked, before, draft ?? {});
    if (next) return save(subsAndCoachesEnabled ? next : {leader: next.leader});
    outcome.showFailure(formatMessage(sharedMessages.somethingWentWrong));
    return false;
  });

  function confirm() {
    if (!draft || !subscription) return;
    if (draft.leader === subscription.leader) void save(fillMissingRoles(draft));
    else questions.confirmCaptainChange(() => handOver(draft, subscription));
  }

  function chooseCaptain(leader: string) {
    if (!draft || leader === draft.leader) return;
    if (subsAndCoachesEnabled) return banner.updateTemporarySubscription({leader});
    setNominee(leader);
    questions.confirmCaptainChange(
      () => handOver({...draft, leader}, draft),
      () => setNominee(undefined),
    );
  }

  function editBench(role: 'substitutes' | 'coaches') {
    const isSubs = role === 'substitutes';
    if (candidatesFor(role, allTeamMembers, draft).length)
      return setCurrentBottomSheet(isSubs ? 'selectSubs' : 'selectCoaches');
    questions.explain(
      formatMessage(
        isSubs ? sharedMessages.noSubstitutesAvailable : sharedMessages.noCoachAvailable,
      ),
      formatMessage(sharedMessages.whenYouHaveMoreTeamMembers),
    );
  }

  const title = formatMessage(sharedMessages.manageTeam);
  const substitutes = unmarked(filterMembersById(allTeamMembers, draft?.substitutes));
  const footer =
    isStable && subsAndCoachesEnabled ? (
      <ConfirmOrClose
        canConfirm={haveUnsavedChanges}
        hasUnsavedChanges={haveUnsavedChanges}
        isSaving={banner.isSaving}
        onConfirm={confirm}
        onClose={() =>
          haveUnsavedChanges ? questions.confirmDiscard(discard) : closeBottomSheet()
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
                value={nominee ?? draft.leader ?? ''}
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
                onEdit={() => editBench('substitutes')}
              />
              <PlayerSlots
                members={substitutes}
                count={Math.max(maxSubstitutes, substitutes.length)}
                onPress={openProfile}
              />
            </>
          )}
          {isStable && hasCoach && (
            <>
              <RoleTitle kind="coach" count={1} onEdit={() => editBench('coaches')} />
              <PlayerSlots
                members={unmarked(filterMembersById(allTeamMembers, draft.coaches))}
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
