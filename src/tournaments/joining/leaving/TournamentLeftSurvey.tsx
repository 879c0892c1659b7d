/*
 * Lets the user pick one reason for leaving and hands it to the owner through a single callback.
 * The choice stays in local state until the user sends it, so changing it reports nothing. Saving
 * the answer and closing the survey are left to the owner.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import Radio from '#/ui/controls/Radio';
import ListContent from '#/ui/surfaces/ListContent';
import Text from '#/ui/text/Text';
import {sizing} from '#/ui/theme/tokens';

/**
 * Each entry is both the key of its label in `sharedMessages` and the value that `onAnswer`
 * receives. Renaming one therefore also changes the reported reason.
 */
const REASONS = [
  'cantMakeIt',
  'needMoreInformation',
  'iThinkItWillBeUnbalanced',
  'poorExperience',
  'somethingElse',
] as const;

export function TournamentLeftSurvey({onAnswer}: {onAnswer: (reason?: string) => void}) {
  const {formatMessage} = useIntl();
  // Nothing is selected at first. Sending in this state passes undefined, the same as skipping.
  const [selectedReason, setSelectedReason] = useState<string>();
  return (
    <View style={{alignSelf: 'stretch', gap: sizing(1)}}>
      {REASONS.map(reason => {
        const label = formatMessage(sharedMessages[reason]);
        // The row and its radio button share this handler, so a press on either selects the
        // reason.
        const selectReason = () => setSelectedReason(reason);
        return (
          <ListContent
            key={reason}
            onPress={selectReason}
            middleSlot={<Text size="large">{label}</Text>}
            rightControl={
              <Radio
                selected={selectedReason === reason}
                accessibilityLabel={label}
                onPress={selectReason}
              />
            }
          />
        );
      })}
      <WideButton style={{marginTop: sizing(3)}} onPress={() => onAnswer(selectedReason)}>
        {formatMessage(sharedMessages.sendFeedback)}
      </WideButton>
      <WideButton variant="text" color="hint" onPress={() => onAnswer()}>
        {formatMessage(sharedMessages.skip)}
      </WideButton>
    </View>
  );
}
