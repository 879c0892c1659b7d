/*
 * Renders a line-up as sections for the players, substitutes, coach and captain. The line-up holds
 * only ids, which are first resolved to members and then drawn as rows. Whether onSelectPosition
 * is passed switches between two modes: with it, sections show what the tournament allows,
 * including empty positions to fill; without it, substitutes and coaches appear only if there are
 * some. A press changes nothing here, but reports the position to the parent, which has to supply
 * the new line-up.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import type {LineUp, SubscriptionMember} from '#/tournaments/data/subscriptions/types';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET, SCREEN_PADDING} from '#/ui/async/screenPadding';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space} from '#/ui/theme/tokens';
import {PanelAvatar} from '../banner/PanelAvatar';
import {makeMemberSlots, Nickname} from '../banner/slots';
import {DoneIcon, MutedText, Row} from '../layout';
import type {LineUpPosition} from './lineUpSelection';

interface Props {
  championship: Championship;
  lineUp: LineUp;
  /**
   * Used to look up the ids of the line-up. Its length also tells whether anybody is left to
   * replace a player.
   */
  members: SubscriptionMember[];
  /** The players who have completed the screening. */
  screenedUserIds?: string[] | null;
  /** Undefined if the user can't change the line-up. */
  onSelectPosition?: (position: LineUpPosition) => void;
}

interface RowProps {
  /**
   * Undefined marks an empty position, which shows the title in place of a nickname.
   */
  member?: SubscriptionMember;
  /** Shown if the position is empty. */
  title?: string;
  /**
   * Without a handler the row has no arrow.
   */
  onPress?: () => void;
  /** Details at the end of the row. In an empty position, they replace the arrow. */
  children?: ReactNode;
}

/** Shows a player, or an empty position that the captain can fill. */
const PositionRow = ({member, title, onPress, children: details}: RowProps) => (
  <ListContent
    style={{marginHorizontal: ROW_INSET}}
    onPress={onPress}
    leftSlot={<PanelAvatar src={member?.avatarUrl} isEmpty={!member} size={sizing(10)} />}
    middleSlot={member ? <Nickname>{member.nickname}</Nickname> : <MutedText>{title}</MutedText>}
    rightSlot={
      <Row>
        {details}
        {onPress && (member || !details) ? <RowArrow /> : null}
      </Row>
    }
  />
);

const Hint = styled(MutedText)`
  margin: 0 ${SCREEN_PADDING}px ${space.xs};
`;

export function RosterSections({
  championship,
  lineUp,
  members,
  screenedUserIds,
  onSelectPosition,
}: Props) {
  const {formatMessage} = useIntl();
  // Keeps the order of the ids and drops those without a matching member, because flatMap flattens
  // the empty array away. The counts below therefore refer to members who were found: three ids of
  // which one is unknown give two players.
  const findMembers = (ids?: string[] | null) =>
    (ids ?? []).flatMap(id => members.find(member => member.id === id) ?? []);
  const players = findMembers(lineUp.roster);
  const substitutes = findMembers(lineUp.substitutes);
  const coaches = findMembers(lineUp.coaches);
  // This is the same object as in the players list, since both come from members. That is why the
  // roster can recognize the captain by comparing references.
  const captain = members.find(({id}) => id === lineUp.leader);
  // Zero stands for an unknown size here, and it also turns off the check for too many players.
  const teamSize = championship.matchConfiguration?.overview?.team_size ?? 0;
  const maxSubstitutes = championship.substitutionConfiguration?.maxSubstitutes ?? 0;

  // Returns undefined if the line-up can't be changed, so callers can pass the result straight to
  // a row. The inner function delays the call until the press.
  const createPressHandler = (position: LineUpPosition) =>
    onSelectPosition && (() => onSelectPosition(position));
  // The organizer can reduce the team size after a team is complete. Let the captain then remove
  // several players at once, because the server rejects a line-up that is still too large.
  const hasTooManyPlayers = teamSize > 0 && players.length > teamSize;
  // Chooses what a press on a player does. With a team size of 5 and 7 members, five players can
  // each be replaced. With only 5 members nobody is left to swap in, so the rows get no handler.
  // With 6 players, a press on any of them opens the multiple selection, even if there is no
  // replacement, because players then have to be removed.
  function getPlayerPressHandler(playerId: string) {
    if (hasTooManyPlayers) return createPressHandler({mode: 'player', multipleSelect: true});
    // Compares with the players only, so members who are substitutes or coaches count as possible
    // replacements too.
    const hasReplacement = members.length > players.length;
    return hasReplacement ? createPressHandler({mode: 'player', playerId}) : undefined;
  }
  // Asks for no slots in the read-only mode, where nobody could fill them. With a team size of 5
  // and three players found, the captain gets two.
  const createEmptySlots = (count: number) => makeMemberSlots(onSelectPosition ? count : 0);
  // Tells the captain that a line-up is complete without substitutes or a coach. It would mean
  // nothing to someone who only reads the list.
  const optionalSuffix = onSelectPosition ? ` (${formatMessage(sharedMessages.optional)})` : '';
  const playerLabel = formatMessage(sharedMessages.player);
  const captainLabel = formatMessage(sharedMessages.captain);
  const emptyText = formatMessage(sharedMessages.empty);
  return (
    <>
      <SectionHeading
        endSlot={
          !!screenedUserIds?.length && (
            <MutedText>{formatMessage(sharedMessages.joinScreeningStatus)}</MutedText>
          )
        }
      >
        {formatMessage(sharedMessages.teamRoster)}
      </SectionHeading>
      {players.map(member => (
        <PositionRow key={member.id} member={member} onPress={getPlayerPressHandler(member.id)}>
          <MutedText>{member === captain ? captainLabel : playerLabel}</MutedText>
          {!!screenedUserIds?.length && <DoneIcon isDone={screenedUserIds.includes(member.id)} />}
        </PositionRow>
      ))}
      {createEmptySlots(teamSize - players.length).map(({index}) => (
        <PositionRow
          key={index}
          title={`${playerLabel} ${index + 1}`}
          onPress={createPressHandler({mode: 'player', multipleSelect: true})}
        >
          <Text>{formatMessage(sharedMessages.addPlayers)}</Text>
          <Icon source={appIcons.icon_add} color={primary.enabled(themeProps)} />
        </PositionRow>
      ))}

      {(onSelectPosition ? maxSubstitutes > 0 : substitutes.length > 0) && (
        <>
          <SectionHeading>
            {formatMessage(sharedMessages.substitutes) + optionalSuffix}
          </SectionHeading>
          {substitutes.map(member => (
            <PositionRow
              key={member.id}
              member={member}
              onPress={createPressHandler({mode: 'substitution', playerId: member.id})}
            />
          ))}
          {createEmptySlots(maxSubstitutes - substitutes.length).map(({index}) => (
            <PositionRow
              key={index}
              title={emptyText}
              onPress={createPressHandler({mode: 'substitution', multipleSelect: true})}
            />
          ))}
        </>
      )}

      {(onSelectPosition ? championship.coachesConfiguration?.enabled : coaches.length > 0) && (
        <>
          <SectionHeading>{formatMessage(sharedMessages.coach) + optionalSuffix}</SectionHeading>
          <Hint>{formatMessage(sharedMessages.coachesDescription)}</Hint>
          {coaches.map(member => (
            <PositionRow
              key={member.id}
              member={member}
              onPress={createPressHandler({mode: 'coach', playerId: member.id})}
            />
          ))}
          {!coaches.length && (
            <PositionRow title={emptyText} onPress={createPressHandler({mode: 'coach'})} />
          )}
        </>
      )}

      {captain && (
        <>
          <SectionHeading>{captainLabel}</SectionHeading>
          <Hint>{formatMessage(sharedMessages.captainDescription)}</Hint>
          <PositionRow
            member={captain}
            onPress={createPressHandler({mode: 'captain', playerId: captain.id})}
          >
            {onSelectPosition && <MutedText>{captainLabel}</MutedText>}
          </PositionRow>
        </>
      )}
    </>
  );
}
