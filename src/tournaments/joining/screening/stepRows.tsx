/*
 * Renders the rows for steps of a tournament's screening. The auth and platform rows differ only
 * in what a press starts; both hand layout, disabling and the right-hand icons to StepRow. Neither
 * marks its step as completed: `isDone` comes in as a prop, and its change to true is the signal
 * to close the in-app browser or cancel the account linking. Both leave out `isReadable`, so their
 * rows can't be pressed once the step is done.
 */
import {useEffect, useRef} from 'react';
import {useIntl} from 'react-intl';
import {getSetting} from '#/core/config/settings';
import {useAppSelector} from '#/core/store/hooks';
import {getError} from '#/games/accounts/getError';
import {useAccountLinker} from '#/games/accounts/useAccountLinker';
import {selectIsRegistering} from '#/games/data/accounts/selectors';
import {useDispatchableGetSpace} from '#/hubs/data/spaces/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {capitalize} from '#/navigation/header/TranslatedHeaderTitle';
import {inAppBrowser} from '#/platform/inAppBrowser';
import {getStepTitle} from '#/tournaments/data/screening/steps';
import type {ScreeningStep} from '#/tournaments/data/screening/types';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import TextBlock from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {MemberRow} from '../banner/slots';
import {DoneIcon, Row} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';

interface Props {
  step: ScreeningStep;
  isDone: boolean;
}

interface RowProps extends Props {
  /** Whether the step can still be opened after it was completed. */
  isReadable?: boolean;
  /**
   * Blocks presses and replaces the arrow with a spinner, unless the row is already closed to
   * presses because its step is done.
   */
  isBusy?: boolean;
  onPress: () => void;
}

export function StepRow({step, isDone, isReadable, isBusy, onPress}: RowProps) {
  const {formatMessage, locale} = useIntl();
  // A done step that isn't readable shows the done icon alone. If it is readable, the arrow stands
  // next to that icon and the row still opens.
  const isPressDisabled = isDone && !isReadable;
  return (
    <MemberRow
      style={{padding: sizing(3)}}
      disabled={isPressDisabled || isBusy}
      onPress={onPress}
      middleSlot={
        <TextBlock
          style={{maxWidth: '100%'}}
          title={getStepTitle(step)}
          subtitle={step.optional && capitalize(formatMessage(sharedMessages.optional), locale)}
        />
      }
      rightSlot={
        <Row>
          {isDone && <DoneIcon />}
          {!isPressDisabled && (isBusy ? <ProgressIndicator /> : <RowArrow />)}
        </Row>
      }
    />
  );
}

/** Closes the in-app browser once the server reports that the player has completed the step. */
function useCloseBrowserWhen(isDone: boolean): void {
  // Holds whether the step was still open at the last run of the effect. A row that mounts with
  // its step already done starts with false, so it doesn't close a browser that something else may
  // have opened.
  const wasOpen = useRef(!isDone);
  useEffect(() => {
    if (isDone && wasOpen.current) void inAppBrowser.close();
    // Must come after the check above, which needs the previous value. Updated first, it would be
    // false whenever `isDone` is true, and the browser would never be closed.
    wasOpen.current = !isDone;
  }, [isDone]);
}

/** Opens a web page on which players allow the organizer's app to access their accounts. */
export function JoinScreeningAuthStep({step, isDone}: Props) {
  const {dispatchAndWait: getSpace, isLoading} = useDispatchableGetSpace();
  const {showToast} = useJoinErrorToast();
  useCloseBrowserWhen(isDone);

  async function requestPageUrl(spaceId?: string): Promise<string> {
    // The result is undefined if the step names no space, if the space can't be had, or if it has
    // no default client. All these cases end in the error below, which rejects the promise given
    // to the browser.
    const clientId = spaceId && (await getSpace({spaceId}))?.default_client_id;
    if (!clientId) throw new Error('The screening step has no client ID');
    return `${getSetting('__OAUTH_URL__')}?client_id=${encodeURIComponent(clientId)}&response_type=none`;
  }
  return (
    <StepRow
      step={step}
      isDone={isDone}
      isBusy={isLoading}
      onPress={() =>
        waitForSuccess(inAppBrowser.open(requestPageUrl(step.app_auth?.space_id)), showToast)
      }
    />
  );
}

/** Opens a gaming platform's page, where the player links their account. */
export function JoinScreeningPlatformStep({step, isDone}: Props) {
  const {signIn, cancel} = useAccountLinker();
  const isRegistering = useAppSelector(selectIsRegistering);
  const intl = useIntl();
  const alerts = useAlerts();
  const platformId = step.platform_registration?.platform_id;
  useEffect(() => {
    // This also runs on mount if the step is already done, and again if the linker returns a new
    // `cancel`.
    if (isDone) cancel();
  }, [isDone, cancel]);

  function link() {
    // A step without a platform registration has nothing to sign in to, so the press does nothing.
    if (!platformId) return;
    signIn(
      {platform: platformId, isFirstSignIn: true},
      {
        onError(error) {
          const {title, description} = getError(error, intl, platformId);
          alerts.showAlert(title, description);
        },
      },
    );
  }
  return <StepRow step={step} isDone={isDone} isBusy={isRegistering} onPress={link} />;
}
