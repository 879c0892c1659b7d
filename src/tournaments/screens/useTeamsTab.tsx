/*
 * Lists the teams of a tournament, with a row for each subscription that still has a team. The
 * hook requests the subscriptions while the tab is shown and maps them through a row cache shared
 * by the whole module. Pressing a row navigates to a player or to a team's members.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {SafeFormattedMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SUBSCRIPTION_STATUS} from '#/tournaments/data/championship/constants/statuses';
import {useGetChampionshipSubscriptions} from '#/tournaments/data/subscriptions/hooks';
import type {Subscription} from '#/tournaments/data/subscriptions/types';
import {MutedText, Row} from '#/tournaments/joining/layout';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import ListContent from '#/ui/surfaces/ListContent';
import {sizing} from '#/ui/theme/tokens';
import {RowChevron} from './sharedComponents';
import {memoizeRows, type TabContent, type TabProps} from './tabs';

/** Shows a team and its status. A team that has joined is shown as "Registered". */
function TeamRow({subscription: {team, status}}: {subscription: Subscription}) {
  const navigation = useNavigation();
  // A status without an entry in the table leaves `label` undefined, and the row then shows just
  // the chevron.
  const label = SUBSCRIPTION_STATUS[status === 'joined' ? 'registered' : (status ?? '')]?.intlKey;

  function openTeam() {
    // One member opens that user's page directly. Two or more members, or an empty or missing
    // list, open the team page instead. Without a team, a press does nothing.
    const [singleMember, ...others] = team?.members ?? [];
    if (singleMember && !others.length) navigation.navigate('User', {id: singleMember.id});
    else if (team) navigation.navigate('TeamMembers', {tournamentTeam: team});
  }

  return (
    <ListContent
      style={{marginHorizontal: ROW_INSET}}
      leftSlot={<Avatar src={team?.avatar} size={sizing(8)} />}
      middleSlot={team?.name}
      rightSlot={
        <Row>
          {label && (
            <MutedText>
              <SafeFormattedMessage id={label} />
            </MutedText>
          )}
          <RowChevron />
        </Row>
      }
      onPress={openTeam}
    />
  );
}

/**
 * Rows are cached by the identity of the subscription object. A refetch that delivers a new object
 * gets a new row, while an object changed in place would keep showing its old one.
 */
const getTeamRow = memoizeRows((subscription: Subscription) => ({
  key: subscription.id,
  kind: 'team',
  view: <TeamRow subscription={subscription} />,
}));

export function useTeamsTab({championshipId, isShown}: TabProps): TabContent {
  const {formatMessage} = useIntl();
  // Always refetch, because no realtime event reports who has joined or was eliminated.
  const teamsRequest = useGetChampionshipSubscriptions(
    () => skipIfMissing(isShown && {championshipId}),
    {
      staleTime: 0,
    },
  );

  // `rows` stays undefined until data arrives. Filtering creates a new array on each render, but
  // the cached row objects in it stay the same.
  return {
    request: teamsRequest,
    header: <View style={{height: ROW_INSET}} />,
    // Hide the entries of deleted teams, which have no `team`.
    rows: teamsRequest.data?.filter(({team}) => team).map(getTeamRow),
    shouldRefetchAfterRound: true,
    placeholder: <PlaceholderRows pictureSize={sizing(8)} />,
    empty: {title: formatMessage(sharedMessages.noTeamsJoined)},
  };
}
