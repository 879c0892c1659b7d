import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {ContentPlaceholder} from '#/ui/async/ContentPlaceholder';
import {WideButton} from '#/ui/buttons/WideButton';
import {getHiddenProps} from '#/ui/controls/getHiddenProps';
import {CenteredText, JoinSection} from '../layout';
import {formatJoinCountdown} from './rules';

/**
 * Keeps the space of the countdown and the join button free until the tournament has loaded, also
 * after a failure. Otherwise the button would appear in the place of the tabs, and a press on a tab
 * could join the tournament.
 */
export function JoinPlaceholder({isLoading}: {isLoading?: boolean}) {
  const {formatMessage} = useIntl();
  // Any countdown will do, because it is invisible.
  const countdown = formatJoinCountdown(0, 10, 0, 0);
  return (
    <JoinSection style={{opacity: isLoading ? 1 : 0}} {...getHiddenProps(true)}>
      <CenteredText weight="bold" style={{opacity: 0}}>
        {countdown} {formatMessage(sharedMessages.leftToJoin)}
      </CenteredText>
      <ContentPlaceholder>
        <WideButton disabled>{formatMessage(sharedMessages.joinTournament)}</WideButton>
      </ContentPlaceholder>
    </JoinSection>
  );
}
