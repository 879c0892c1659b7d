/*
 * Tells the team that it must check in to confirm its place, with different words for the captain
 * and the other players. Only the captain gets the button that does it; the others can just read
 * and close the sheet. The championship id from the banner context feeds the hooks, which supply
 * the role, whether check-in is enabled and whether the tournament is full.
 */
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useIsTournamentFull} from '#/tournaments/data/joining/hooks';
import {WideButton} from '#/ui/buttons/WideButton';
import TextBlock from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {useCheckInTeam} from '../../checkin/useCheckInTeam';
import {useCheckin} from '../../checkin/useCheckin';
import {Bullet, Column, JoinSection} from '../../layout';
import {TournamentFullPanel} from '../../requirements/TournamentFullPanel';
import {useTournamentEntry} from '../../useTournamentEntry';
import {BannerSheet, useBannerSheet} from '../BannerSheet';
import {useTeamBanner} from '../context';

/** Explains to a team without a reserved slot how to get one. */
export function PreRegistrationRequirementsActionSheet() {
  const {formatMessage} = useIntl();
  const {championshipId, closeBottomSheet} = useTeamBanner();
  const {championship, subscription, isLeader} = useTournamentEntry(championshipId);
  const {isCheckinEnabled} = useCheckin({championship, subscription});
  // A full tournament disables the check-in button even while check-in is enabled. The panel at
  // the top of the sheet gets the same championship id.
  const isFull = useIsTournamentFull(championshipId);
  // The button closes the sheet only if `checkIn` resolves to a truthy value. After a failed
  // attempt the sheet stays open, so the captain can try again.
  const {checkIn, isLoading} = useCheckInTeam(championshipId);
  const sheet = useBannerSheet('preRegistrationCheckin');
  return (
    <BannerSheet {...sheet} title={formatMessage(sharedMessages.requirements)}>
      <View style={{paddingTop: sizing(4)}}>
        <TournamentFullPanel championshipId={championshipId} />
        <JoinSection>
          <Bullet>
            <TextBlock
              title={formatMessage(sharedMessages.checkInRequirement)}
              subtitle={formatMessage(
                isLeader
                  ? sharedMessages.youMustCheckInToConfirmYourPlace
                  : sharedMessages.yourCaptainMustCheckinToConfirmYourPlace,
              )}
            />
          </Bullet>
        </JoinSection>
        <Column>
          {isLeader && (
            <WideButton
              disabled={isFull || !isCheckinEnabled}
              isLoading={isLoading}
              onPress={async () => (await checkIn()) && closeBottomSheet()}
            >
              {formatMessage(sharedMessages.checkIn)}
            </WideButton>
          )}
          <WideButton color="alternative" onPress={closeBottomSheet}>
            {formatMessage(sharedMessages.close)}
          </WideButton>
        </Column>
      </View>
    </BannerSheet>
  );
}
