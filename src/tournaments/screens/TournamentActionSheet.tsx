import {type ComponentProps, useState} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {selectLanguage} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {sharedMessages} from '#/l10n/sharedMessages';
import {shareLink} from '#/platform/share';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {useRemoveSubscription} from '#/tournaments/data/subscriptions/hooks';
import {useEntry} from '#/tournaments/joining/useEntry';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {FadingButton} from '#/ui/header/FadingButton';
import {appIcons} from '#/ui/media/appIcons';
import {Action} from '#/ui/sheets/Action';
import ActionSheet from '#/ui/sheets/ActionSheet';
import {useChampionship} from './useChampionship';
import {webPathOf} from './webPath';

type Props = ByChampionship & {fading: ComponentProps<typeof FadingButton>['fading']};

/** The "more" button of the header, and what it offers. */
export function TournamentActionSheet({championshipId, fading}: Props) {
  const {formatMessage} = useIntl();
  const [isVisible, setVisible] = useState(false);
  const language = useAppSelector(selectLanguage);
  const championship = useChampionship(championshipId);
  const teamId = useEntry(championshipId).subscription?.team?.id;
  const removal = useRemoveSubscription();
  const {confirm} = useAlerts();
  const {failed} = useOutcome();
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

  async function leave(teamId: string) {
    hide();
    if (!(await confirm(`${leaveTitle}?`, '', formatMessage(sharedMessages.leave)))) return;
    await removal
      .dispatchAndWait({championshipId, teamId})
      .catch(() => failed(formatMessage(sharedMessages.somethingWentWrong)));
  }

  return (
    <>
      <FadingButton
        icon={appIcons.icon_more}
        label={formatMessage(sharedMessages.more)}
        fading={fading}
        onPress={() => setVisible(true)}
      />
      <ActionSheet isVisible={isVisible} onClose={hide} title={championship.name}>
        <Action text={formatMessage(sharedMessages.shareTournament)} onPress={share} />
        {/* After an easy join the team's own panel is the way out. */}
        {teamId && championship.registrationMode !== 'EASY_JOIN' && (
          <Action text={leaveTitle} onPress={() => leave(teamId)} />
        )}
        <Action variant="button" text={formatMessage(sharedMessages.close)} onPress={hide} />
      </ActionSheet>
    </>
  );
}
