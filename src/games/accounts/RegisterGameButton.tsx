import {useState} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {View} from 'react-native';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {sharedMessages} from '#/l10n/sharedMessages';
import navigationService from '#/navigation/navigationService';
import {WideButton} from '#/ui/buttons/WideButton';
import ActionSheet from '#/ui/sheets/ActionSheet';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {space, theme, white} from '#/ui/theme/tokens';
import {ManualRegistration} from './ManualRegistration';
import {NestedRegistration} from './NestedRegistration';
import {RegisterGameRow} from './RegisterGameRow';
import {type RegistrationScreen, useRegisterGameButton} from './useRegisterGameButton';

const ReconnectHint = styled(Text)`
  margin-top: ${space.s};
  text-align: center;
  color: ${white.mediumEmphasis};
`;

type Props = {
  gameId: string;
  /** Whether to show a list row instead of a button. */
  isListItem?: boolean;
  /** If set, the component is a list row that links the game through this platform. */
  _platform?: string;
  /** Whether the game is already linked and its account should be updated. */
  isReconnect?: boolean;
  /** Replaces the default label. */
  message?: string;
  /** Whether to open forms in a bottom sheet instead of on a new screen. */
  useBottomSheet?: boolean;
  /** Also called when the button is pressed. List rows ignore this. */
  onPress?: () => void;
};

/**
 * A button or list row for linking a game or updating a linked account. If the game is linked
 * through a form, the form opens in a bottom sheet or on a new screen.
 */
export function RegisterGameButton({
  isListItem,
  _platform: platform,
  useBottomSheet: shouldUseSheet,
  ...props
}: Props) {
  const {gameId, isReconnect} = props;
  const [sheetForm, setSheetForm] = useState<RegistrationScreen>();
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  function openForm(form: RegistrationScreen = 'ManualRegistration') {
    if (!shouldUseSheet) return navigationService.navigate(form, {gameId, isReconnect});
    setSheetForm(form);
    setIsOpen(true);
  }
  return (
    <View>
      {isListItem || platform ? (
        <RegisterGameRow {...props} platform={platform} openForm={openForm} />
      ) : (
        <ConnectButton {...props} openForm={openForm} />
      )}
      {shouldUseSheet && (
        <ActionSheet
          isVisible={isOpen}
          onClose={close}
          enableScrollView
          style={{backgroundColor: theme.body(themeProps)}}
        >
          {sheetForm === 'NestedRegistration' ? (
            <NestedRegistration gameId={gameId} isBottomSheet onDone={close} />
          ) : (
            <ManualRegistration gameId={gameId} isReconnect={isReconnect} isBottomSheet />
          )}
        </ActionSheet>
      )}
    </View>
  );
}

function ConnectButton({
  message,
  onPress,
  ...props
}: Props & {openForm(form: RegistrationScreen): void}) {
  const {formatMessage} = useIntl();
  const {label, isLoading, onPress: startLinking} = useRegisterGameButton(props);
  function handlePress() {
    mixpanelService.track(EVENTS.GAME_REGISTRATION_MODAL_INIT, {registration_context: false});
    onPress?.();
    startLinking();
  }
  return (
    <>
      <WideButton isLoading={isLoading} onPress={handlePress}>
        {message ?? (props.isReconnect ? formatMessage(sharedMessages.reconnect) : label)}
      </WideButton>
      {props.isReconnect && (
        <ReconnectHint size="small">
          <FormattedMessage {...sharedMessages.pleaseReconnectAccount} />
        </ReconnectHint>
      )}
    </>
  );
}
