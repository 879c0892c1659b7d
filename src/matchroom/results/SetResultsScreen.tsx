import {useRef} from 'react';
import {useIntl} from 'react-intl';
import {type TextInput as Field, ScrollView, View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectManualResultReviewEnd,
  selectMatchRoundsToPlay,
  selectMatchTeams,
} from '#/matchmaking/data/match/selectors';
import type {ScreenProps} from '#/navigation/routes/params';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET, SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {SubmitContext} from '#/ui/inputs/submitOnEnter';
import TextInput from '#/ui/inputs/TextInput';
import {ErrorText} from '#/ui/text/ErrorText';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {premium, sizing, space, white} from '#/ui/theme/tokens';
import {FactionRow} from '../shared/FactionRow';
import {NextStepButton} from '../shared/NextStepButton';
import {TimeLeft} from '../shared/TimeLeft';
import {useMatchSelector} from '../shared/useMatchSelector';
import {SIDES} from './rounds';
import {useResultEntry} from './useResultEntry';

const MAX_DIGITS = 9;
const fieldStyle = {width: sizing(29)};

const Rows = styled.View`
  padding: 0 ${ROW_INSET}px;
`;
const Footer = styled.View`
  gap: ${space.s};
  padding: ${space.xs} ${SCREEN_PADDING}px 0;
`;
const FactionName = styled(Text).attrs({size: 'large', weight: 'bold', numberOfLines: 1})<{
  $hasWon: boolean;
}>`
  color: ${({$hasWon, ...props}) => ($hasWon ? premium.enabled : white.disabled)(props)};
`;
const Deadline = styled.View`
  flex-flow: row wrap;
  align-items: center;
  justify-content: center;
  gap: ${space.s};
  margin-top: ${space.s};
`;

export function SetResults({route}: ScreenProps<'SetResults'>) {
  const {matchId} = route.params;
  const {formatMessage} = useIntl();
  const teams = useMatchSelector(selectMatchTeams, matchId);
  const roundCount = useMatchSelector(selectMatchRoundsToPlay, matchId) ?? 0;
  const endTime = useMatchSelector(selectManualResultReviewEnd, matchId);
  const resultForm = useResultEntry(matchId);
  const {bottom} = useSafeAreaInsets();
  const factions = SIDES.flatMap(side => (teams?.[side] ? [{side, faction: teams[side]}] : []));

  const fields = useRef<(Field | null)[]>([]);
  const focusField = (index: number) => {
    const round = Math.floor(index / factions.length);
    if (resultForm.isEditable(round)) fields.current[index]?.focus();
  };
  const renderRound = (round: number) => {
    const name = formatMessage(sharedMessages.roundX, {number: round + 1});
    return (
      <View key={round}>
        {roundCount > 1 && <SectionHeading>{name}</SectionHeading>}
        <Rows>
          {factions.map(({side, faction}, i) => {
            const fieldIndex = round * factions.length + i;
            return (
              <FactionRow
                key={side}
                faction={faction}
                endSlot={
                  <View style={fieldStyle}>
                    <SubmitContext value={() => focusField(fieldIndex + 1)}>
                      <TextInput
                        ref={field => {
                          fields.current[fieldIndex] = field;
                        }}
                        accessibilityLabel={`${name}, ${faction.name}`}
                        placeholder={
                          resultForm.isEditable(round)
                            ? formatMessage(sharedMessages.enterScore)
                            : undefined
                        }
                        keyboardType="number-pad"
                        maxLength={MAX_DIGITS}
                        editable={resultForm.isEditable(round)}
                        value={String(resultForm.rounds[round]?.[side]?.score ?? '')}
                        onChangeText={text => resultForm.setScore(round, side, text)}
                      />
                    </SubmitContext>
                  </View>
                }
              />
            );
          })}
        </Rows>
      </View>
    );
  };

  return (
    <ScrollView
      automaticallyAdjustKeyboardInsets
      keyboardShouldPersistTaps="handled"
      // Android scrolls a focused field to the bottom of this view, so the view must end above the
      // system's navigation bar.
      style={{marginBottom: bottom}}
      contentContainerStyle={{paddingBottom: SCREEN_PADDING}}
    >
      {Array.from({length: roundCount}, (_, round) => renderRound(round))}
      <SectionHeading>{formatMessage(sharedMessages.winner)}</SectionHeading>
      <Footer>
        {factions.map(({side, faction}) => (
          // Screen readers can't tell the winner by its color, so they read only the winner's name.
          // Without `collapsable={false}`, Android can crash if `aria-hidden` changes as the screen
          // closes.
          <View key={side} aria-hidden={side !== resultForm.winner} collapsable={false}>
            <FactionName $hasWon={side === resultForm.winner}>{faction.name}</FactionName>
          </View>
        ))}
        {endTime !== undefined && (
          <Deadline>
            <Subtitle>{formatMessage(sharedMessages.manualResultsTimeLeftToReview)}</Subtitle>
            <TimeLeft endTime={endTime} />
          </Deadline>
        )}
        {resultForm.hasFailed && (
          <ErrorText>{formatMessage(sharedMessages.somethingWentWrong)}</ErrorText>
        )}
        <NextStepButton
          disabled={!resultForm.canSubmit}
          isLoading={resultForm.isSubmitting}
          onPress={resultForm.isReview ? resultForm.confirm : resultForm.submit}
        >
          {formatMessage(
            resultForm.isReview ? sharedMessages.confirmResults : sharedMessages.submitResults,
          )}
        </NextStepButton>
        <Button
          disabled={resultForm.hasJustChanged}
          isLoading={resultForm.isDisputing}
          onPress={resultForm.isReview ? resultForm.dispute : resultForm.saveForLater}
        >
          {formatMessage(
            resultForm.isReview ? sharedMessages.dispute : sharedMessages.saveForLater,
          )}
        </Button>
      </Footer>
    </ScrollView>
  );
}
