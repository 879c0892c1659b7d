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
import {combineLoading, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import Checkbox from '#/ui/controls/Checkbox';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import ListContent from '#/ui/surfaces/ListContent';
import {sizing} from '#/ui/theme/tokens';
import {withoutDeparted} from '../banner/members';
import {Nickname} from '../banner/slots';
import {useUnsavedChange} from '../banner/useUnsavedChange';
import {MutedText} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {useTournamentEntry} from '../useTournamentEntry';
import type {LineUpPosition} from './picking';
import {applyChoice, canPick, canSaveLineUp, getInitialSelection} from './picking';

export interface TeamPlayersSelectionParams extends ChampionshipTeamArgs, LineUpPosition {
  /** Before joining: the line-up to change and hand back. Without it the change is sent at once. */
  localSubscription?: LineUp;
}

/** Chooses who takes one place of a line-up, or a whole list of them. */
export function TeamPlayersSelection({route: {params}}: ScreenProps<'TeamPlayersSelection'>) {
  const {championshipId, teamId, localSubscription, mode, playerId, multipleSelect} = params;
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {championship, subscription} = useTournamentEntry(championshipId);
  const team = useLiveTeam(teamId);
  const {loading: entry} = useOwnSubscription(localSubscription ? undefined : championshipId);
  const {dispatchAndWait, isLoading: isSaving} = useUpdateSubscription();
  const {describe} = useJoinErrorToast();
  const alerts = useAlerts();

  const stored = localSubscription ?? subscription;
  const lineUp = stored && withoutDeparted<LineUp>(stored, team.data?.members_ids);
  const held = getInitialSelection(params, lineUp ?? {});
  // Whoever leaves meanwhile must not come in again with an earlier choice.
  const [changed, setChanged] = useUnsavedChange<string[]>(`${held}`, isSaving);
  const chosen = changed?.filter(id => team.data?.members_ids?.includes(id) ?? true) ?? held;
  const limit =
    (mode === 'player'
      ? championship?.matchConfiguration?.overview?.team_size
      : championship?.substitutionConfiguration?.maxSubstitutes) ?? undefined;
  const picking = {mode, playerId, multipleSelect, lineUp: lineUp ?? {}, chosen, limit};

  function toggle(id: string) {
    if (chosen.includes(id)) setChanged(chosen.filter(other => other !== id));
    else setChanged(multipleSelect ? [...chosen, id] : [id]);
  }

  function tellRefusal(error: unknown) {
    const {title, description} = describe(error);
    alerts.explain(
      title || formatMessage(sharedMessages.uncaughtErrorTitle),
      description,
      formatMessage(sharedMessages.ok),
    );
  }

  const save = async () => {
    const handsOver = applyChoice(picking).leader !== picking.lineUp.leader;
    const title = formatMessage(sharedMessages.changeCaptain);
    const text = formatMessage(sharedMessages.changeCaptainDescription);
    if (!handsOver || (await alerts.confirm(title, text))) await send(handsOver);
  };
  const send = useLatestCallback(async (handsOver: boolean) => {
    const next = applyChoice(picking);
    // Whoever was to be captain may have left while the question was open.
    if (handsOver && !next.roster?.includes(next.leader ?? '')) return tellRefusal(undefined);
    if (localSubscription)
      return dispatchToOwnNavigator(
        navigation,
        StackActions.popTo('TeamManage', {lineUp: next}, {merge: true}),
      );
    const isSaved = await waitForSuccess(
      dispatchAndWait({championshipId, teamId, changes: {teamId, ...next}}),
      tellRefusal,
    );
    // Who is no longer captain has nothing to manage on the screen below.
    if (isSaved) dispatchToOwnNavigator(navigation, StackActions.pop(handsOver ? 2 : 1));
  });

  const isReady = Boolean(lineUp) && canSaveLineUp(picking);
  useHeaderButtons({
    right: (
      <Button
        // The primary colour, dimmed, can't be told from the header.
        color={isReady ? 'primary' : 'alternative'}
        disabled={!isReady}
        isLoading={isSaving}
        onPress={save}
      >
        {formatMessage(sharedMessages.save)}
      </Button>
    ),
  });
  const title = formatMessage(
    mode === 'player' ? sharedMessages.startingLineup : sharedMessages.substitutes,
  );
  const count = multipleSelect && limit !== undefined && `${chosen.length}/${limit}`;
  useLayoutEffect(() => {
    if (!count) return;
    navigation.setOptions({
      headerStyle: {height: sizing(18)},
      headerTitle: () => (
        <View style={{flexShrink: 1, alignItems: 'center'}}>
          <BarTitle size={6}>{title}</BarTitle>
          <MutedText maxFontSizeMultiplier={1.15}>{count}</MutedText>
        </View>
      ),
    });
  }, [navigation, title, count]);

  return (
    <AsyncScrollView
      loading={combineLoading(treatNotFoundAsGone(team), entry)}
      data={lineUp && team.data?.members}
    >
      {members => (
        <View style={{paddingHorizontal: ROW_INSET}}>
          {mode === 'coach' && (
            <MutedText style={{textAlign: 'center', margin: sizing(2)}}>
              {formatMessage(sharedMessages.coachesDescription)}
            </MutedText>
          )}
          {members.map(({guid, nickname, avatar}) => {
            const press = {disabled: !canPick(picking, guid), onPress: () => toggle(guid)};
            return (
              <ListContent
                key={guid}
                {...press}
                style={press.disabled && {opacity: 0.5}}
                leftSlot={<Avatar src={avatar} size={sizing(12)} />}
                middleSlot={<Nickname>{nickname}</Nickname>}
                rightControl={
                  <Checkbox
                    {...press}
                    selected={chosen.includes(guid)}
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
