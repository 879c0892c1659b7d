/*
 * Bottom sheets in which a team's players, substitutes or coach are picked from its members.
 * Ticking edits a list of ids local to the sheet, which starts from the ids the draft holds for
 * that role. Confirming either writes the pick into the temporary subscription and returns to the
 * 'manageTeam' sheet, or saves it as the roster and closes the sheet. Closing asks first only when
 * a confirmable pick would be lost.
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
import {assignRole, sameIds} from '../members';
import {PanelAvatar} from '../PanelAvatar';
import {MemberRow, Nickname, useBench} from '../slots';
import {useUnsavedChange} from '../useUnsavedChange';
import {ConfirmOrClose} from './ConfirmOrClose';
import {useQuestions} from './useQuestions';

type Role = (typeof ROLE_LISTS)[number];

/** Anybody can be made a player; for the bench only those come who have no other role. */
export const candidatesFor = (role: Role, members: TeamBannerMember[] = [], lineUp: LineUp = {}) =>
  members.filter(
    ({id}) => role === 'roster' || lineUp[role]?.includes(id) || !includesUser(lineUp, id),
  );

/**
 * `sheet` is compared with the banner's current bottom sheet and `title` is a key of
 * `sharedMessages`; the two differ for substitutes ('selectSubs' and 'selectSubstitutes').
 */
const ROLES = {
  roster: {sheet: 'selectPlayers', title: 'selectPlayers'},
  substitutes: {sheet: 'selectSubs', title: 'selectSubstitutes'},
  coaches: {sheet: 'selectCoaches', title: 'selectCoach'},
} as const;

export const SelectSheets = () => ROLE_LISTS.map(list => <SelectSheet key={list} list={list} />);

/** Chooses who has one role, for the working copy or, where there is none, for the service. */
function SelectSheet({list}: {list: Role}) {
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
  const {maxSubstitutes} = useBench(championshipId);
  const questions = useQuestions();
  const outcome = useResultToasts();

  const name = ROLES[list].sheet;
  const candidates = candidatesFor(list, banner.allTeamMembers, draft);
  const held = draft[list] ?? [];
  // The version holds both the open state and the held ids, for example "true a,b". Opening or
  // closing the sheet therefore drops a leftover pick, as does a change of the held ids, except
  // during a save.
  const [changed, setChanged] = useUnsavedChange<string[]>(
    `${banner.currentBottomSheet === name} ${held}`,
    isSaving,
  );
  // Undefined means the user hasn't touched the list, while an empty array is a real choice of
  // nobody.
  const chosen = changed ?? held;
  // Only exceeding the limit blocks confirming: with a roster size of 5, six picks are refused but
  // four are accepted.
  const limit = {roster: rosterSize, substitutes: maxSubstitutes, coaches: 1}[list];
  const isOverLimit = chosen.length > limit;
  const canConfirm = !isOverLimit && !sameIds(chosen, held);
  const bringsTeam = draft.team?.status === 'TEMPORARY';
  // With substitutes and coaches enabled, closing never asks. A pick over the limit can't be
  // confirmed, so it closes without a question too.
  const wouldLoseChanges = canConfirm && !subsAndCoachesEnabled;

  function toggle(id: string) {
    // Both branches build new arrays, so the draft's own list isn't mutated, and `sort` works on
    // the copy. Adding a to b,c gives a,b,c. For coaches a new pick replaces the old one, and
    // pressing the chosen coach again leaves none.
    if (chosen.includes(id)) setChanged(chosen.filter(other => other !== id));
    else setChanged(list === 'coaches' ? [id] : [...chosen, id].sort());
  }

  const leave = () =>
    setCurrentBottomSheet(subsAndCoachesEnabled && !bringsTeam ? 'manageTeam' : undefined);
  const close = () => (wouldLoseChanges ? questions.confirmDiscard(closeBottomSheet) : leave());
  const sheet = useBannerSheet(name, close);

  async function confirm() {
    // This path changes only the temporary subscription and doesn't call `save`.
    if (subsAndCoachesEnabled && !bringsTeam) {
      const lineUp = assignRole(draft, list, chosen);
      // Who was about to become captain and no longer plays leaves it to the one who is.
      const leader = lineUp.roster.includes(lineUp.leader ?? '')
        ? lineUp.leader
        : banner.subscription?.leader;
      // `leader` comes after the spread so that it overrides the one in `lineUp`. If the draft's
      // leader is c, the new roster a,b and the subscription's leader a, then a is written.
      banner.updateTemporarySubscription({...lineUp, leader});
      return leave();
    }
    // Without a team, or when `save` reports failure, the sheet stays open and no success toast
    // appears.
    if (!team || !(await banner.save({roster: chosen, teamId: team.guid}))) return;
    closeBottomSheet();
    outcome.showSuccess(
      formatMessage(
        bringsTeam ? sharedMessages.addTeamSuccess : sharedMessages.yourChangesHaveBeenSaved,
      ),
    );
  }

  const footer = (
    <>
      {list !== 'coaches' && (
        <Text weight="bold" style={isOverLimit && {color: alert.enabled(themeProps)}}>
          {formatMessage(sharedMessages.selectedOutOf, {count: chosen.length, total: limit})}
        </Text>
      )}
      {isOverLimit && (
        <Animated.View entering={FadeInDown}>
          <MutedText>
            {list === 'roster'
              ? formatMessage(sharedMessages.lineupSizeMessage, {size: limit})
              : formatMessage(sharedMessages.substitutesAddedDescription, {total: limit})}
          </MutedText>
        </Animated.View>
      )}
      <ConfirmOrClose
        canConfirm={canConfirm}
        hasUnsavedChanges={wouldLoseChanges}
        isSaving={isSaving}
        onConfirm={confirm}
        onClose={close}
      />
    </>
  );
  const Mark = list === 'coaches' ? Radio : Checkbox;
  return (
    <BannerSheet
      {...sheet}
      title={formatMessage(sharedMessages[ROLES[list].title])}
      footer={footer}
    >
      <Column>
        <MutedText size="large">{team?.name}</MutedText>
        {candidates.map(({id, nickname, source, skillLevel}) => {
          // The draft's leader can't be unticked from the roster. Row and mark share these props,
          // so both are disabled together.
          const press = {
            disabled: list === 'roster' && id === draft.leader,
            onPress: () => toggle(id),
          };
          return (
            <MemberRow
              key={id}
              {...press}
              leftSlot={<PanelAvatar src={source} />}
              middleSlot={<Nickname>{nickname}</Nickname>}
              rightSlot={<Level level={skillLevel} size={sizing(8)} />}
              rightControl={
                <Mark {...press} selected={chosen.includes(id)} accessibilityLabel={nickname} />
              }
            />
          );
        })}
      </Column>
    </BannerSheet>
  );
}
