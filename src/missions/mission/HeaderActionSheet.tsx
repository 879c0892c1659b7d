/*
 * Adds a button to a campaign's header that opens a sheet for sharing the campaign. The toggle
 * state belongs to this component: the button opens the sheet, and the sheet's `onClose` and its
 * last action close it.
 */
import {useIntl} from 'react-intl';
import logger from '#/core/log/logger';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Campaign} from '#/missions/data/campaigns/types';
import {shareLink} from '#/platform/share';
import {type FadeStyle, MoreButton} from '#/ui/header/FadingButton';
import {useToggle} from '#/ui/hooks/useToggle';
import ActionSheet, {Action} from '#/ui/sheets/ActionSheet';
import {useCampaignLink} from './links';

export function HeaderActionSheet({
  campaign: {id, name},
  fadeStyle,
}: {
  campaign: Campaign;
  fadeStyle: FadeStyle;
}) {
  const {formatMessage} = useIntl();
  const [isOpen, , open, close] = useToggle();
  const link = useCampaignLink(id);
  // A rejected `shareLink` is caught and logged as a warning, so it doesn't become an unhandled
  // rejection.
  return (
    <>
      <MoreButton fadeStyle={fadeStyle} onPress={open} />
      <ActionSheet isVisible={isOpen} onClose={close} title={name}>
        <Action
          text={formatMessage(sharedMessages.shareMission)}
          onPress={() => shareLink(link, name).catch(logger.warn)}
        />
        <Action variant="button" text={formatMessage(sharedMessages.close)} onPress={close} />
      </ActionSheet>
    </>
  );
}
