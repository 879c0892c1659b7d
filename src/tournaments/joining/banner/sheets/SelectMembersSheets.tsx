/*
 * Renders one selection sheet per role, in which the captain ticks members of the team. Each sheet
 * starts from the role's list in the shared draft and keeps its own selection until it is
 * confirmed. For a permanent line-up with substitutes and coaches, confirming only updates the
 * draft and returns to the manage sheet, which saves everything later. In the other cases,
 * confirming sends the roster to the server at once.
 */
import {useIntl} from 'react-intl';
import Animated, {FadeInDown} from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import {includesUser, ROLE_LISTS} from '#/tournaments/data/subscriptions/lineUp';
import type {LineUp} from '#/tournaments/data/subscriptions/types';
import Checkbox from '#/ui/controls/Checkbox';
import Radio from '#/ui/controls/Radio';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {Level} from '#/ui/media/Level';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {alert, sizing} from '#/ui/theme/tokens';
import {Column, MutedText} from '../../layout';
import {BannerSheet, useBannerSheet} from '../BannerSheet';
import {useTeamBanner} from '../context';
import type {TeamBannerMember} from '../members';
import {assignRole, hasSameIds} from '../members';
import {PanelAvatar} from '../PanelAvatar';
import {MemberRow, Nickname, useBenchSettings} from '../slots';
import {useUnsavedChange} from '../useUnsavedChange';
import {ConfirmCloseButtons} from './ConfirmCloseButtons';
import {useTeamDialogs} from './useTeamDialogs';

/**
 * Derived from the list of roles, so a new role there causes type errors wherever a record by
 * role, such as the limits below, lacks it.
 */
type Role = (typeof ROLE_LISTS)[number];

/**
 * Returns the team members who can be selected for a role. Any member can become a player, but only
 * members without another role can become substitutes or coaches.
 */
export const getCandidates = (role: Role, members: TeamBannerMember[] = [], lineUp: LineUp = {}) =>
  members.filter(
    ({id}) => role === 'roster' || lineUp[role]?.includes(id) || !includesUser(lineUp, id),
  );

/**
 * Connects each role to the sheet name used in the banner context and to the message key of its
 * title. The sheet names must be the ones that `ManageTeamActionSheet` opens.
 */
const SHEET_BY_ROLE = {
  roster: {sheet: 'selectPlayers', title: 'selectPlayers'},
  substitutes: {sheet: 'selectSubs', title: 'selectSubstitutes'},
  coaches: {sheet: 'selectCoaches', title: 'selectCoach'},
} as const;

export const SelectMembersSheets = () =>
  ROLE_LISTS.map(role => <SelectMembersSheet key={role} role={role} />);

/**
 * Lets the captain select the members for one role. The selection is either saved at once or added
 * to the captain's unsaved changes.
 */
function SelectMembersSheet({role}: {role: Role}) {
  const {formatMessage} = useIntl();
  const {
    championshipId,
    temporarySubscription: draft = {id: ''},
    team,
    rosterSize,
    subsAndCoachesEnabled,
    isSaving,
    setCurrentBottomSheet,
    closeBottomSheet,
    ...banner
  } = useTeamBanner();
  const {maxSubstitutes} = useBenchSettings(championshipId);
  const dialogs = useTeamDialogs();
  const resultToasts = useResultToasts();

  const sheetName = SHEET_BY_ROLE[role].sheet;
  const candidates = getCandidates(role, banner.allTeamMembers, draft);
  // "Saved" here means stored in the draft. The server may not have these ids yet.
  const savedIds = draft[role] ?? [];
  // The first argument ties the selection to one opening of the sheet and one stored list. For the
  // ids a and b it reads "true a,b" while the sheet is open and "false a,b" once it is closed.
  const [unsavedIds, setUnsavedIds] = useUnsavedChange<string[]>(
    `${banner.currentBottomSheet === sheetName} ${savedIds}`,
    isSaving,
  );
  // A new player of a temporary team can be in the saved line-up before the team contains them.
  const hasLeftTeam = (id: string) =>
    team?.members_ids?.includes(id) === false && !savedIds.includes(id);
  // Before the first toggle there is no selection of its own, so the stored list is shown. Members
  // who leave the team while the sheet is open drop out of the selection here, which keeps them
  // out of the count and the request. If the ids of the team's members are unknown, nobody is
  // dropped.
  const selectedIds = unsavedIds?.filter(id => !hasLeftTeam(id)) ?? savedIds;
  const limit = {roster: rosterSize, substitutes: maxSubstitutes, coaches: 1}[role];
  const isOverLimit = selectedIds.length > limit;
  // The order of the ids doesn't matter: with a and b stored, selecting b and a is no change.
  // Fewer members than the limit are accepted, so 3 of 5 can be confirmed.
  const canConfirm = !isOverLimit && !hasSameIds(selectedIds, savedIds);
  const isAddingTeam = draft.team?.status === 'TEMPORARY';
  // With substitutes and coaches enabled, the manage sheet gives the warning about unsaved
  // changes, so this one shows none and closes without asking.
  const hasUnsavedChanges = canConfirm && !subsAndCoachesEnabled;

  // Only one coach is possible, so choosing another replaces the first, while pressing the
  // selected one leaves the list empty. For the other roles the ids are sorted, which makes the
  // list independent of the order of the presses.
  function toggle(id: string) {
    if (selectedIds.includes(id))
      setUnsavedIds(selectedIds.filter(selectedId => selectedId !== id));
    else setUnsavedIds(role === 'coaches' ? [id] : [...selectedIds, id].sort());
  }

  // Goes back to the manage sheet if the selection is part of a larger draft. Otherwise undefined
  // closes the sheet without opening another.
  const openPreviousSheet = () =>
    setCurrentBottomSheet(subsAndCoachesEnabled && !isAddingTeam ? 'manageTeam' : undefined);
  const close = () =>
    hasUnsavedChanges ? dialogs.confirmDiscard(closeBottomSheet) : openPreviousSheet();
  const sheet = useBannerSheet(sheetName, close);

  async function confirmSelection() {
    if (subsAndCoachesEnabled && !isAddingTeam) {
      // Assigning a role also takes the members out of their other roles. If c is a substitute and
      // is now selected as a player, c moves to the roster and disappears from the substitutes.
      const lineUp = assignRole(draft, role, selectedIds);
      // If the newly chosen captain is no longer one of the players, restore the saved captain.
      const leader = lineUp.roster.includes(lineUp.leader ?? '')
        ? lineUp.leader
        : banner.subscription?.leader;
      // Nothing is sent here. The draft now differs from the saved subscription, and the captain
      // confirms it in the manage sheet.
      banner.updateTemporarySubscription({...lineUp, leader});
      return openPreviousSheet();
    }
    // If the entry's own team was disbanded, `team` is undefined. Send the request nevertheless, so
    // that the captain sees the server's error.
    const teamId = team?.guid ?? draft.team?.id;
    // Only the roster is sent, since the other roles aren't edited in this case. If the save
    // fails, the sheet stays open.
    if (!(await banner.save({roster: selectedIds, teamId}))) return;
    closeBottomSheet();
    resultToasts.showSuccess(
      formatMessage(
        isAddingTeam ? sharedMessages.addTeamSuccess : sharedMessages.yourChangesHaveBeenSaved,
      ),
    );
  }

  const footer = (
    <>
      {role !== 'coaches' && (
        <Text weight="bold" style={isOverLimit && {color: alert.enabled(themeProps)}}>
          {formatMessage(sharedMessages.selectedOutOf, {count: selectedIds.length, total: limit})}
        </Text>
      )}
      {isOverLimit && (
        <Animated.View entering={FadeInDown}>
          <MutedText>
            {role === 'roster'
              ? formatMessage(sharedMessages.lineupSizeMessage, {size: limit})
              : formatMessage(sharedMessages.substitutesAddedDescription, {total: limit})}
          </MutedText>
        </Animated.View>
      )}
      <ConfirmCloseButtons
        canConfirm={canConfirm}
        hasUnsavedChanges={hasUnsavedChanges}
        isSaving={isSaving}
        onConfirm={confirmSelection}
        onClose={close}
      />
    </>
  );
  const SelectionControl = role === 'coaches' ? Radio : Checkbox;
  return (
    <BannerSheet
      {...sheet}
      title={formatMessage(sharedMessages[SHEET_BY_ROLE[role].title])}
      footer={footer}
    >
      <Column>
        <MutedText size="large">{team?.name}</MutedText>
        {candidates.map(({id, nickname, source, skillLevel}) => {
          // The row and its control share these props, so pressing either one toggles the member
          // and both are locked together. The captain of the draft can't be removed from the
          // players; another captain has to be chosen first.
          const pressProps = {
            disabled: role === 'roster' && id === draft.leader,
            onPress: () => toggle(id),
          };
          return (
            <MemberRow
              key={id}
              {...pressProps}
              leftSlot={<PanelAvatar src={source} />}
              middleSlot={<Nickname>{nickname}</Nickname>}
              rightSlot={<Level level={skillLevel} size={sizing(8)} />}
              rightControl={
                <SelectionControl
                  {...pressProps}
                  selected={selectedIds.includes(id)}
                  accessibilityLabel={nickname}
                />
              }
            />
          );
        })}
      </Column>
    </BannerSheet>
  );
}
