import {useIntl} from 'react-intl';
import {ScrollView, View} from 'react-native';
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

const MOST_DIGITS = 9;
const field = {width: sizing(29)};

const Rows = styled.View`
  padding: 0 ${ROW_INSET}px;
`;
const Foot = styled.View`
  gap: ${space.s};
  padding: ${space.xs} ${SCREEN_PADDING}px 0;
`;
const Side = styled(Text).attrs({size: 'large', weight: 'bold', numberOfLines: 1})<{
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
  const toPlay = useMatchSelector(selectMatchRoundsToPlay, matchId) ?? 0;
  const end = useMatchSelector(selectManualResultReviewEnd, matchId);
  const entry = useResultEntry(matchId);
  const {bottom} = useSafeAreaInsets();
  const sides = SIDES.flatMap(side => (teams?.[side] ? [{side, faction: teams[side]}] : []));

  const drawRound = (round: number) => {
    const name = formatMessage(sharedMessages.roundX, {number: round + 1});
    return (
      <View key={round}>
        {toPlay > 1 && <SectionHeading>{name}</SectionHeading>}
        <Rows>
          {sides.map(({side, faction}) => (
            <FactionRow
              key={side}
              faction={faction}
              endSlot={
                <View style={field}>
                  <TextInput
                    accessibilityLabel={`${name}, ${faction.name}`}
                    placeholder={
                      entry.isEditable(round) ? formatMessage(sharedMessages.enterScore) : undefined
                    }
                    keyboardType="number-pad"
                    maxLength={MOST_DIGITS}
                    editable={entry.isEditable(round)}
                    value={String(entry.rounds[round]?.[side]?.score ?? '')}
                    onChangeText={text => entry.type(round, side, text)}
                  />
                </View>
              }
            />
          ))}
        </Rows>
      </View>
    );
  };

  return (
    <ScrollView
      automaticallyAdjustKeyboardInsets
      keyboardShouldPersistTaps="handled"
      // Android brings a field to this edge, which mustn't lie behind a bar.
      style={{marginBottom: bottom}}
      contentContainerStyle={{paddingBottom: SCREEN_PADDING}}
    >
      {Array.from({length: toPlay}, (_, round) => drawRound(round))}
      <SectionHeading>{formatMessage(sharedMessages.winner)}</SectionHeading>
      <Foot>
        {sides.map(({side, faction}) => (
          <Side key={side} $hasWon={side === entry.winner} aria-selected={side === entry.winner}>
            {faction.name}
          </Side>
        ))}
        {end !== undefined && (
          <Deadline>
            <Subtitle>{formatMessage(sharedMessages.manualResultsTimeLeftToReview)}</Subtitle>
            <TimeLeft end={end} />
          </Deadline>
        )}
        {entry.hasFailed && (
          <ErrorText>{formatMessage(sharedMessages.somethingWentWrong)}</ErrorText>
        )}
        <NextStepButton
          disabled={!entry.canSend}
          isLoading={entry.isSending}
          onPress={entry.isReview ? entry.confirm : entry.submit}
        >
          {formatMessage(
            entry.isReview ? sharedMessages.confirmResults : sharedMessages.submitResults,
          )}
        </NextStepButton>
        <Button
          disabled={entry.hasJustChanged}
          isLoading={entry.isDisputing}
          onPress={entry.isReview ? entry.dispute : entry.saveForLater}
        >
          {formatMessage(entry.isReview ? sharedMessages.dispute : sharedMessages.saveForLater)}
        </Button>
      </Foot>
    </ScrollView>
  );
}
