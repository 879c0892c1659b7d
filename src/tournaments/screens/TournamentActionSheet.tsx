import {useState} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {selectLanguage} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {sharedMessages} from '#/l10n/sharedMessages';
import {shareLink} from '#/platform/share';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {entersAlone} from '#/tournaments/joining/leaving/LeaveSheet';
import {useLeaveChampionship} from '#/tournaments/joining/leaving/useLeaveChampionship';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {type FadeStyle, MoreButton} from '#/ui/header/FadingButton';
import {Action} from '#/ui/sheets/Action';
import ActionSheet from '#/ui/sheets/ActionSheet';
import {useChampionship} from './useChampionship';
import {webPathOf} from './webPath';

type Props = WithChampionshipId & {fading: FadeStyle};

/** The "more" button of the header, and what it offers. */
export function TournamentActionSheet({championshipId, fading}: Props) {
  const {formatMessage} = useIntl();
  const [isVisible, setVisible] = useState(false);
  const language = useAppSelector(selectLanguage);
  const championship = useChampionship(championshipId);
  const {subscription} = useTournamentEntry(championshipId);
  const {withdrawTeam} = useLeaveChampionship(championshipId);
  const {confirm} = useAlerts();

  if (!championship) return null;

  const hide = () => setVisible(false);
  const leaveTitle = formatMessage(sharedMessages.leaveTournament);

  const share = () =>
    shareLink(makeZelvanLink(webPathOf(championship), language), championship.name).then(
      ({isDismissed, activity}) => {
        if (!isDismissed && activity)
          mixpanelService.track(EVENTS.CHAMPIONSHIP_SHARED_FROM_MOBILE, {
            entity_id: championshipId,
          });
      },
      logger.error,
    );

  async function leave() {
    hide();
    const warning = formatMessage(
      entersAlone(subscription)
        ? sharedMessages.leaveThisSoloTournamentMessage
        : sharedMessages.leaveThisTournamentMessage,
    );
    if (await confirm(`${leaveTitle}?`, warning, formatMessage(sharedMessages.leave)))
      await withdrawTeam();
  }

  return (
    <>
      <MoreButton fading={fading} onPress={() => setVisible(true)} />
      <ActionSheet isVisible={isVisible} onClose={hide} title={championship.name}>
        <Action text={formatMessage(sharedMessages.shareTournament)} onPress={share} />
        {/* After an easy join the team's own panel is the way out. */}
        {subscription &&
          championship.registrationMode !== 'EASY_JOIN' &&
          getMacroStatus(championship.status) !== 'finished' && (
            <Action text={leaveTitle} onPress={leave} />
          )}
        <Action variant="button" text={formatMessage(sharedMessages.close)} onPress={hide} />
      </ActionSheet>
    </>
  );
}
