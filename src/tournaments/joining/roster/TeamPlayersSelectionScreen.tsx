/*
 * Lets the captain pick members for a role and turns the choice into a new line-up. The starting
 * point is the local line-up from the route or else the saved subscription, and toggles are kept
 * apart from it as unsaved changes. One selection object feeds the helpers that decide who can be
 * picked, whether saving is possible and what the new line-up is. Saving then either returns the
 * result to the team screen or updates the subscription on the server, after a confirmation if the
 * captain changes.
 */
import {StackActions, useNavigation} from '@react-navigation/native';
import {useLayoutEffect} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {sharedMessages} from '#/l10n/sharedMessages';
import {BarTitle} from '#/navigation/header/TranslatedHeaderTitle';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import {dispatchToOwnNavigator} from '#/navigation/navigationService';
import type {ScreenProps} from '#/navigation/routes/params';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {useOwnSubscription, useUpdateSubscription} from '#/tournaments/data/subscriptions/hooks';
import type {ChampionshipTeamArgs, LineUp} from '#/tournaments/data/subscriptions/types';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {combineRequests, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import Checkbox from '#/ui/controls/Checkbox';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import ListContent from '#/ui/surfaces/ListContent';
import {sizing} from '#/ui/theme/tokens';
import {removeDepartedMembers} from '../banner/members';
import {Nickname} from '../banner/slots';
import {useUnsavedChange} from '../banner/useUnsavedChange';
import {MutedText} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {useTournamentEntry} from '../useTournamentEntry';
import type {LineUpPosition} from './lineUpSelection';
import {
  applySelection,
  canSaveLineUp,
  canSelectPlayer,
  getInitialSelection,
} from './lineUpSelection';

export interface TeamPlayersSelectionParams extends ChampionshipTeamArgs, LineUpPosition {
  /**
   * The unsaved line-up of a team that hasn't joined yet. The screen returns the changed line-up
   * instead of saving it to the server.
   */
  localSubscription?: LineUp;
}

/** Selects a player for one position of a line-up, or all players of a role at once. */
export function TeamPlayersSelection({route: {params}}: ScreenProps<'TeamPlayersSelection'>) {
  const {championshipId, teamId, localSubscription, mode, playerId, multipleSelect} = params;
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {championship, subscription} = useTournamentEntry(championshipId);
  const teamRequest = useLiveTeam(teamId);
  // A local line-up takes the place of the subscription, so no championship id is passed then.
  const {subscriptionRequest} = useOwnSubscription(localSubscription ? undefined : championshipId);
  const {dispatchAndWait, isLoading: isSaving} = useUpdateSubscription();
  const {getErrorTexts} = useJoinErrorToast();
  const alerts = useAlerts();

  const savedLineUp = localSubscription ?? subscription;
  const lineUp =
    savedLineUp && removeDepartedMembers<LineUp>(savedLineUp, teamRequest.data?.members_ids);
  // Before the line-up has loaded, an empty one stands in for it.
  const initialIds = getInitialSelection(params, lineUp ?? {});
  // The template turns the ids into a text key, for example "Ann,Bob" for two players, so a
  // different initial selection gives a different key. Until the user changes something, the
  // initial ids apply.
  const [changedIds, setChangedIds] = useUnsavedChange<string[]>(`${initialIds}`, isSaving);
  // Ignore selected players who have left the team in the meantime.
  const selectedIds =
    changedIds?.filter(id => teamRequest.data?.members_ids?.includes(id) ?? true) ?? initialIds;
  // The team size limits the players, and each other mode gets the maximum number of substitutes.
  // The final fallback turns null into undefined, so that one comparison is enough below.
  const limit =
    (mode === 'player'
      ? championship?.matchConfiguration?.overview?.team_size
      : championship?.substitutionConfiguration?.maxSubstitutes) ?? undefined;
  // The helpers all receive this one object, so the disabled rows, the save button and the saved
  // line-up follow from the same state.
  const selection = {mode, playerId, multipleSelect, lineUp: lineUp ?? {}, selectedIds, limit};

  // Removes a selected player, or else adds the player. With Ann selected, a press on Bob gives
  // Ann and Bob in a multiple selection, but only Bob in a single one. Nothing is checked here,
  // because rows that can't be selected are disabled.
  function toggle(id: string) {
    if (selectedIds.includes(id))
      setChangedIds(selectedIds.filter(selectedId => selectedId !== id));
    else setChangedIds(multipleSelect ? [...selectedIds, id] : [id]);
  }

  // Keeps the user on this screen with the selection intact. The general title is used if the
  // error has none of its own.
  function showError(error: unknown) {
    const {title, description} = getErrorTexts(error);
    alerts.showAlert(
      title || formatMessage(sharedMessages.uncaughtErrorTitle),
      description,
      formatMessage(sharedMessages.ok),
    );
  }

  // Asks first only if the new line-up has a different captain. Declining the dialog saves nothing
  // and leaves the selection as it was.
  const confirmAndSave = async () => {
    const isCaptainChanging = applySelection(selection).leader !== selection.lineUp.leader;
    const title = formatMessage(sharedMessages.changeCaptain);
    const text = formatMessage(sharedMessages.changeCaptainDescription);
    if (!isCaptainChanging || (await alerts.confirm(title, text))) await save(isCaptainChanging);
  };
  // The dialog can stay open while the team changes, and confirmAndSave still holds the values
  // from the time of the press. This callback uses those of the latest render, which is why it
  // computes the line-up again instead of receiving it.
  const save = useLatestCallback(async (isCaptainChanging: boolean) => {
    const newLineUp = applySelection(selection);
    // Show an error if the new captain has left the team while the dialog was open.
    if (isCaptainChanging && !newLineUp.roster?.includes(newLineUp.leader ?? ''))
      return showError(undefined);
    // Nothing goes to the server before the team has joined. Merging keeps the other params of the
    // team screen, such as its ids, and replaces just the line-up.
    if (localSubscription)
      return dispatchToOwnNavigator(
        navigation,
        StackActions.popTo('TeamManage', {lineUp: newLineUp}, {merge: true}),
      );
    // A failure shows the alert and closes no screen, so the user can correct the selection and
    // try again.
    const isSaved = await waitForSuccess(
      dispatchAndWait({championshipId, teamId, changes: {teamId, ...newLineUp}}),
      showError,
    );
    // A user who is no longer captain can't manage the team, so close the previous screen too.
    if (isSaved) dispatchToOwnNavigator(navigation, StackActions.pop(isCaptainChanging ? 2 : 1));
  });

  const canSave = Boolean(lineUp) && canSaveLineUp(selection);
  useHeaderButtons({
    right: (
      <Button
        // A disabled button in the primary color would hardly be visible on the header.
        color={canSave ? 'primary' : 'alternative'}
        disabled={!canSave}
        isLoading={isSaving}
        onPress={confirmAndSave}
      >
        {formatMessage(sharedMessages.save)}
      </Button>
    ),
  });
  // Two titles are enough, because this text is shown only together with the count, and
  // RosterSections requests a multiple selection just for players and substitutes.
  const title = formatMessage(
    mode === 'player' ? sharedMessages.startingLineup : sharedMessages.substitutes,
  );
  // Reads "3/5" for three selected players and a team size of 5. It is false for a single
  // selection or an unknown limit.
  const countText = multipleSelect && limit !== undefined && `${selectedIds.length}/${limit}`;
  // Without a count, the options of the header stay untouched. A layout effect applies them before
  // the screen is painted, so the title doesn't visibly change.
  useLayoutEffect(() => {
    if (!countText) return;
    navigation.setOptions({
      headerStyle: {height: sizing(18)},
      headerTitle: () => (
        <View style={{flexShrink: 1, alignItems: 'center'}}>
          <BarTitle isScreenTitle size={6}>
            {title}
          </BarTitle>
          <MutedText maxFontSizeMultiplier={1.15}>{countText}</MutedText>
        </View>
      ),
    });
  }, [navigation, title, countText]);

  // The list waits for both the line-up and the members, since the rows come from the members and
  // their state from the line-up.
  return (
    <AsyncScrollView
      request={combineRequests(
        treatNotFoundAsGone(teamRequest),
        treatNotFoundAsGone(subscriptionRequest),
      )}
      data={lineUp && teamRequest.data?.members}
    >
      {members => (
        <View style={{paddingHorizontal: ROW_INSET}}>
          {mode === 'coach' && (
            <MutedText style={{textAlign: 'center', margin: sizing(2)}}>
              {formatMessage(sharedMessages.coachesDescription)}
            </MutedText>
          )}
          {members.map(({guid, nickname, avatar}) => {
            // Shared by the row and its checkbox, so that both are disabled together and a press
            // on either one toggles the same player.
            const pressProps = {
              disabled: !canSelectPlayer(selection, guid),
              onPress: () => toggle(guid),
            };
            return (
              <ListContent
                key={guid}
                {...pressProps}
                style={pressProps.disabled && {opacity: 0.5}}
                leftSlot={<Avatar src={avatar} size={sizing(12)} />}
                middleSlot={<Nickname>{nickname}</Nickname>}
                rightControl={
                  <Checkbox
                    {...pressProps}
                    selected={selectedIds.includes(guid)}
                    accessibilityLabel={nickname}
                  />
                }
              />
            );
          })}
        </View>
      )}
    </AsyncScrollView>
  );
}
