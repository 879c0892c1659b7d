import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {factionsOf} from '#/matchmaking/data/match/factions';
import {selectMatchTeams} from '#/matchmaking/data/match/selectors';
import {EDGE, ROW_INSET} from '#/ui/loaded/edges';
import {SectionHeading} from '#/ui/loaded/SectionHeading';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import styled from '#/ui/theme/styled';
import {FactionRow, useOpenFaction} from '../shared/FactionRow';
import {type MatchProps, useOfMatch} from '../shared/useOfMatch';

/** Heading and rows bring their own distance from the screen's sides. */
const Section = styled.View`
  margin: 0 ${-EDGE}px;
`;
const Rows = styled.View`
  padding: 0 ${ROW_INSET}px;
`;

/** The teams of a free-for-all, which are too many for the header. */
export function MatchroomRoster({matchId}: MatchProps) {
  const {formatMessage} = useIntl();
  const teams = useOfMatch(selectMatchTeams, matchId);
  const openFaction = useOpenFaction(matchId);
  if (!teams) return null;
  return (
    <Section>
      <SectionHeading>{formatMessage(sharedMessages.teams)}</SectionHeading>
      <Rows>
        {factionsOf(teams).map(faction => (
          <FactionRow
            key={faction.id}
            faction={faction}
            endSlot={<RowArrow />}
            onPress={() => openFaction(faction)}
          />
        ))}
      </Rows>
    </Section>
  );
}
