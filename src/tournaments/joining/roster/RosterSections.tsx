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
import {DoneMark, MutedText, Row} from '../layout';
import type {LineUpPosition} from './picking';

interface Props {
  championship: Championship;
  lineUp: LineUp;
  members: SubscriptionMember[];
  /** Who has passed the screening. */
  screened?: string[] | null;
  /** Only for who may change the line-up. */
  onPick?: (place: LineUpPosition) => void;
}

interface RowProps {
  member?: SubscriptionMember;
  /** Of a place that is empty. */
  title?: string;
  onPress?: () => void;
  children?: ReactNode;
}

const PlaceRow = ({member, title, onPress, children}: RowProps) => (
  <ListContent
    style={{marginHorizontal: ROW_INSET}}
    onPress={onPress}
    leftSlot={<PanelAvatar src={member?.avatarUrl} isEmpty={!member} size={sizing(10)} />}
    middleSlot={member ? <Nickname>{member.nickname}</Nickname> : <MutedText>{title}</MutedText>}
    rightSlot={
      <Row>
        {children}
        {onPress && (member || !children) ? <RowArrow /> : null}
      </Row>
    }
  />
);

const Hint = styled(MutedText)`
  margin: 0 ${SCREEN_PADDING}px ${space.xs};
`;

export function RosterSections({championship, lineUp, members, screened, onPick}: Props) {
  const {formatMessage} = useIntl();
  const whoIs = (ids?: string[] | null) =>
    (ids ?? []).flatMap(id => members.find(member => member.id === id) ?? []);
  const players = whoIs(lineUp.roster);
  const substitutes = whoIs(lineUp.substitutes);
  const coaches = whoIs(lineUp.coaches);
  const captain = members.find(({id}) => id === lineUp.leader);
  const teamSize = championship.matchConfiguration?.overview?.team_size ?? 0;
  const maxSubstitutes = championship.substitutionConfiguration?.maxSubstitutes ?? 0;

  const pick = (place: LineUpPosition) => onPick && (() => onPick(place));
  const free = (count: number) => makeMemberSlots(onPick ? Math.max(count, 0) : 0);
  const optional = onPick ? ` (${formatMessage(sharedMessages.optional)})` : '';
  const player = formatMessage(sharedMessages.player);
  const captainLabel = formatMessage(sharedMessages.captain);
  const empty = formatMessage(sharedMessages.empty);
  return (
    <>
      <SectionHeading
        endSlot={
          !!screened?.length && (
            <MutedText>{formatMessage(sharedMessages.joinScreeningStatus)}</MutedText>
          )
        }
      >
        {formatMessage(sharedMessages.teamRoster)}
      </SectionHeading>
      {players.map(member => (
        <PlaceRow
          key={member.id}
          member={member}
          onPress={
            members.length > players.length
              ? pick({mode: 'player', playerId: member.id})
              : undefined
          }
        >
          <MutedText>{member === captain ? captainLabel : player}</MutedText>
          {!!screened?.length && <DoneMark isDone={screened.includes(member.id)} />}
        </PlaceRow>
      ))}
      {free(teamSize - players.length).map(({place}) => (
        <PlaceRow
          key={place}
          title={`${player} ${place + 1}`}
          onPress={pick({mode: 'player', multipleSelect: true})}
        >
          <Text>{formatMessage(sharedMessages.addPlayers)}</Text>
          <Icon source={appIcons.icon_add} color={primary.enabled(themeProps)} />
        </PlaceRow>
      ))}

      {(onPick ? maxSubstitutes > 0 : substitutes.length > 0) && (
        <>
          <SectionHeading>{formatMessage(sharedMessages.substitutes) + optional}</SectionHeading>
          {substitutes.map(member => (
            <PlaceRow
              key={member.id}
              member={member}
              onPress={pick({mode: 'substitution', playerId: member.id})}
            />
          ))}
          {free(maxSubstitutes - substitutes.length).map(({place}) => (
            <PlaceRow
              key={place}
              title={empty}
              onPress={pick({mode: 'substitution', multipleSelect: true})}
            />
          ))}
        </>
      )}

      {(onPick ? championship.coachesConfiguration?.enabled : coaches.length > 0) && (
        <>
          <SectionHeading>{formatMessage(sharedMessages.coach) + optional}</SectionHeading>
          <Hint>{formatMessage(sharedMessages.coachesDescription)}</Hint>
          {coaches.map(member => (
            <PlaceRow
              key={member.id}
              member={member}
              onPress={pick({mode: 'coach', playerId: member.id})}
            />
          ))}
          {!coaches.length && <PlaceRow title={empty} onPress={pick({mode: 'coach'})} />}
        </>
      )}

      {captain && (
        <>
          <SectionHeading>{captainLabel}</SectionHeading>
          <Hint>{formatMessage(sharedMessages.captainDescription)}</Hint>
          <PlaceRow member={captain} onPress={pick({mode: 'captain', playerId: captain.id})}>
            {onPick && <MutedText>{captainLabel}</MutedText>}
          </PlaceRow>
        </>
      )}
    </>
  );
}
