/*
 * Shows a card with the team with which the user entered the tournament, and a button to open that
 * team. The entry supplies the team and its leader, and comparing the leader with the current user
 * decides between managing and viewing.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectTeamAvatar} from '#/teams/data/selectors';
import type {Championship} from '#/tournaments/data/championship/types';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import Card from '#/ui/surfaces/Card';
import ListContent from '#/ui/surfaces/ListContent';
import {sizing} from '#/ui/theme/tokens';

/**
 * In these states the card stays visible but loses its button. A missing status hides the button
 * as well.
 */
const LOCKED_STATUSES: readonly string[] = ['started', 'finished', 'paid', 'cancelled'];

/** Shows the user's team, but only if it existed before the tournament. */
export function TeamSubscription({championship: {id, status}}: {championship: Championship}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {team, leader} = useTournamentEntry(id).subscription ?? {};
  const isLeader = useAppSelector(selectCurrentUserId) === leader;
  // The team may still be undefined here, since the hook has to run before the early return below.
  // The avatar from the store is preferred, and the one in the entry is the fallback.
  const avatar = useAppSelector(state => selectTeamAvatar(state, {teamId: team?.id}));
  if (team?.type !== 'premade') return null;

  // Members other than the leader open the same screen in view mode, matching the label of the
  // button.
  const openTeam = () =>
    navigation.navigate('TeamManage', {teamId: team.id, championshipId: id, viewMode: !isLeader});

  return (
    <Card elevated style={{marginHorizontal: SCREEN_PADDING, marginTop: SCREEN_PADDING}}>
      <ListContent
        leftSlot={<Avatar src={avatar || team.avatar} size={sizing(8)} />}
        middleSlot={team.name}
        rightSlot={
          status &&
          !LOCKED_STATUSES.includes(status) && (
            <Button onPress={openTeam}>
              {formatMessage(isLeader ? sharedMessages.manage : sharedMessages.view)}
            </Button>
          )
        }
      />
    </Card>
  );
}
