import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {getFactions} from '#/matchmaking/data/match/factions';
import {selectMatchTeams} from '#/matchmaking/data/match/selectors';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET, SCREEN_PADDING} from '#/ui/async/screenPadding';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import styled from '#/ui/theme/styled';
import {FactionRow, useOpenFaction} from '../shared/FactionRow';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

/** Cancels the padding of the screen, because the heading and the rows add padding themselves. */
const Section = styled.View`
  margin: 0 ${-SCREEN_PADDING}px;
`;
const Rows = styled.View`
  padding: 0 ${ROW_INSET}px;
`;

/** Lists the teams of a free-for-all match. The header doesn't have enough space for them. */
export function MatchroomRoster({matchId}: WithMatchId) {
  const {formatMessage} = useIntl();
  const teams = useMatchSelector(selectMatchTeams, matchId);
  const openFaction = useOpenFaction(matchId);
  if (!teams) return null;
  return (
    <Section>
      <SectionHeading>{formatMessage(sharedMessages.teams)}</SectionHeading>
      <Rows>
        {getFactions(teams).map(faction => (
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
