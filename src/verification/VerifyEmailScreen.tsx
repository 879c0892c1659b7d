import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {type IntlShape, useIntl} from 'react-intl';
import {ScrollView, StyleSheet, View} from 'react-native';
import {useStore} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {
  selectCurrentUserEmail,
  selectCurrentUserId,
  selectEmailVerified,
} from '#/auth/currentUser/account';
import {usePrevious} from '#/core/hooks/usePrevious';
import {
  getDispatchableHookError,
  useAwaitableDispatch,
} from '#/core/requests/createUseDispatchableRequestHook';
import {isApiError} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useGoBack} from '#/ui/header/useGoBack';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import KeyboardDismissView from '#/ui/keyboard/KeyboardDismissView';
import ProgressIndicator from '#/ui/progress/ProgressIndicator';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';
import {useVerifyEmail} from './hooks';
import {ModalPage} from './ModalPage';
import {OTPInput} from './OTPInput';

const CODE_LENGTH = 6;

/** Capitalizes each word of English error messages, because the server does so inconsistently. */
const capitalizeWords = (text: string, locale: string): string =>
  locale === 'en' ? text.replace(/(^|\s)\S/g, first => first.toUpperCase()) : text;

/** Calls `onVerified` when the account's email address changes from unverified to verified. */
function useOnEmailVerified(onVerified: () => void): void {
  // Undefined until the account has loaded, because loading must not count as a change.
  const isVerified = useAppSelector(state =>
    selectCurrentUserId(state) ? Boolean(selectEmailVerified(state)) : undefined,
  );
  const wasVerified = usePrevious(isVerified);
  const notifyIfVerified = useEffectEvent(() => {
    if (isVerified && wasVerified === false) onVerified();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change of `isVerified` matters
  useEffect(() => notifyIfVerified(), [isVerified]);
}

/** Returns the service's error message, or a general one if there is none. */
function getErrorMessage(error: unknown, {formatMessage, locale}: IntlShape): string {
  const hasResponse = isApiError(error) && error.response;
  const defaultMessage = hasResponse
    ? sharedMessages.somethingWentWrong
    : sharedMessages.connectionLost;
  const message = getDispatchableHookError(error) || formatMessage(defaultMessage);
  return capitalizeWords(message, locale);
}

/** Lets the player enter the emailed code, and sends it automatically when it is complete. */
export function VerifyEmail({route}: ScreenProps<'VerifyEmail'>) {
  const intl = useIntl();
  const {formatMessage} = intl;
  const goBack = useGoBack();
  const resultToasts = useResultToasts();
  const store = useStore<RootState>();
  const userId = useAppSelector(selectCurrentUserId);
  const email = useAppSelector(selectCurrentUserEmail);
  const verifyCode = route.params?.verifyCode;
  const scrollView = useRef<ScrollView>(null);
  const [code, setCode] = useState('');
  const [isPinReady, setIsPinReady] = useState(false);
  const {dispatchRequest: sendCode, isLoading: isSendingCode} = useAwaitableDispatch(
    useVerifyEmail(),
  );

  // The email also contains a link with the code. The link opens this screen, or changes its params
  // if the screen is already open.
  const enterLinkCode = useEffectEvent(() => {
    if (!verifyCode) return;
    setCode(verifyCode);
    // `OTPInput` reports a complete code only when the code changes. If the player follows the same
    // link again because sending the code failed, send the code again.
    const isCodeUnchanged = verifyCode === code;
    if (isCodeUnchanged && code.length === CODE_LENGTH && !isSendingCode) setIsPinReady(true);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every opened link creates new params
  useEffect(() => enterLinkCode(), [route.params]);

  const isDone = useRef(false);
  const finish = () => {
    if (isDone.current) return;
    isDone.current = true;
    resultToasts.showConfirmation(formatMessage(sharedMessages.verifyEmailSuccess));
    goBack();
  };

  // The address can also be verified on another device, or by a request whose response was lost.
  useOnEmailVerified(finish);

  const submit = useEffectEvent(async () => {
    // Wait until the account is loaded and no other code is being checked.
    if (!isPinReady || !userId || isSendingCode) return;
    setIsPinReady(false);
    try {
      await sendCode({userId, code});
    } catch (error) {
      // Show no error if the address was verified meanwhile, or if this player has signed out.
      if (isDone.current || selectCurrentUserId(store.getState()) !== userId) return;
      resultToasts.showFailure(getErrorMessage(error, intl));
      return;
    }
    finish();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: must run when a condition of `submit` changes
  useEffect(() => void submit(), [isPinReady, userId, isSendingCode]);

  return (
    <ModalPage>
      <KeyboardDismissView>
        <KeyboardAwareView>
          <ScrollView
            ref={scrollView}
            keyboardShouldPersistTaps="handled"
            // Large fonts can push the code's field behind the keyboard, so scroll to the end.
            onLayout={() => scrollView.current?.scrollToEnd({animated: false})}
            contentContainerStyle={styles.content}
          >
            <Heading isScreenTitle size={5} style={styles.title}>
              {formatMessage(sharedMessages.verifyYourEmailAddress)}
            </Heading>
            <Heading size={6}>{formatMessage(sharedMessages.enterYourVerificationCode)}</Heading>
            <Text style={{color: white.highEmphasis(themeProps), opacity: email ? 1 : 0}}>
              {formatMessage(sharedMessages.verifyAccountText, {email: email ?? ''})}
            </Text>
            <OTPInput
              label={formatMessage(sharedMessages.enterYourVerificationCode)}
              code={code}
              setCode={setCode}
              maximumLength={CODE_LENGTH}
              setIsPinReady={setIsPinReady}
              disabled={isSendingCode}
            />
            {isSendingCode && (
              <View style={styles.progress}>
                <ProgressIndicator />
              </View>
            )}
          </ScrollView>
        </KeyboardAwareView>
      </KeyboardDismissView>
    </ModalPage>
  );
}

const styles = StyleSheet.create({
  content: {flexGrow: 1, gap: sizing(2), padding: sizing(4)},
  title: {textAlign: 'center', marginBottom: sizing(8)},
  progress: {flexGrow: 1, alignItems: 'center', justifyContent: 'center'},
});
