/*
 * Lets the user choose which matches of a tournament to show, by own matches, round, phase and
 * group. The component keeps no copy of the choice: controls report events to the parent, which
 * passes back `filters` with an `applied` and a `pending` part. The sheet is open for as long as
 * `pending` is set. The round is chosen in a second sheet, whose visibility is the only local
 * state.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import type {TournamentMatchesFilter} from '#/tournaments/data/filters/types';
import {Column, MutedText, Row} from '#/tournaments/joining/layout';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {ROW_INSET, SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import Chip from '#/ui/controls/Chip';
import Radio from '#/ui/controls/Radio';
import Switch from '#/ui/controls/Switch';
import {alertIcons} from '#/ui/media/systemIcons';
import ActionSheet from '#/ui/sheets/ActionSheet';
import Divider from '#/ui/surfaces/Divider';
import ListContent from '#/ui/surfaces/ListContent';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';
import {RowChevron, SpaceBetweenRow} from '../sharedComponents';
import {
  type FilterEvent,
  type Filters,
  getDefaultPhase,
  getFilterGroups,
  isSameFilter,
  type MatchPhase,
  PHASES,
} from './filter';

const FilterSection = styled.View`
  gap: ${space.mc};
  padding: ${space.m} ${SCREEN_PADDING}px 0;
`;

const WrappingRow = styled(Row)`
  flex-wrap: wrap;
  row-gap: ${space.mc};
`;

/** Has a background, because the rows of the sheet scroll under it. */
const Footer = styled(OptimizedSafeAreaView).attrs({disableTopSafeArea: true})`
  background-color: ${theme.base};
`;

const rowStyle = {marginHorizontal: ROW_INSET, marginVertical: sizing(1)};

/**
 * Returns the chips without a container, so the caller has to provide the row around them. Without
 * a `phase`, no chip is active.
 */
export function PhaseChips({
  phase,
  onChoose,
}: {
  phase?: MatchPhase;
  onChoose: (phase: MatchPhase) => void;
}) {
  const {formatMessage} = useIntl();
  return PHASES.map(option => (
    <Chip
      key={option}
      label={formatMessage(sharedMessages[option])}
      variant={option === phase ? 'active' : 'clear'}
      onPress={() => onChoose(option)}
    />
  ));
}

type Props = {
  championship: Championship;
  filters: Filters;
  /**
   * Receives each change as well as dismissing, clearing and applying. The sheet stays open until
   * the parent answers by removing `pending`.
   */
  onFilterEvent: (event: FilterEvent) => void;
};

export function FilterSheet({championship, filters: {applied, pending}, onFilterEvent}: Props) {
  const {formatMessage} = useIntl();
  const [isChoosingRound, setChoosingRound] = useState(false);
  const {subscription} = useTournamentEntry(championship.id);
  // Don't offer the filter for the user's own matches in solo tournaments, because the match
  // history doesn't contain these matches.
  const hasOwnMatches = Boolean(subscription) && championship.rankingType !== 'solo';
  // `areBrackets` only affects the heading of the section. If `groups` is empty, the section is
  // left out.
  const {areBrackets, groups} = getFilterGroups(championship.groups);

  // The phase that counts as "no filter" depends on the status of the championship, so it can
  // differ between tournaments.
  const defaultFilter = {state: getDefaultPhase(championship.status)};
  // `pending` replaces `applied` as a whole instead of being merged with it. With a default state
  // of "ongoing", `applied` {round: 2} and `pending` {group: 1}, the result is {state: "ongoing",
  // group: 1} without a round. A pending filter must therefore carry over the applied values it
  // wants to keep.
  const selectedFilter = {...defaultFilter, ...(pending ?? applied)};
  // Sends only the field that changed. The parent has to merge it into `pending`, and the controls
  // show the new value after the next render with updated filters.
  const changeFilter = (change: TournamentMatchesFilter) =>
    onFilterEvent({type: 'changed', change});

  // "Clear" is disabled while the selection equals the default filter. "Apply" is disabled only if
  // the selection has the default phase and also equals the applied filter. For example, after
  // changing round 2 to 3 it is enabled, and after changing back to 2 it is disabled again. With a
  // phase other than the default, it stays enabled even without a change.
  return (
    <>
      <ActionSheet
        isVisible={Boolean(pending)}
        onClose={() => onFilterEvent({type: 'dismissed'})}
        title={formatMessage(sharedMessages.filter)}
        enableScrollView
      >
        {hasOwnMatches && (
          <>
            <ListContent
              style={rowStyle}
              middleSlot={formatMessage(sharedMessages.myMatches)}
              rightSlot={
                <Switch
                  accessibilityLabel={formatMessage(sharedMessages.myMatches)}
                  value={selectedFilter.showMyMatches}
                  onValueChange={showMyMatches => changeFilter({showMyMatches})}
                />
              }
            />
            <Divider />
          </>
        )}
        <ListContent
          style={rowStyle}
          middleSlot={formatMessage(sharedMessages.selectRound)}
          rightSlot={
            <Row>
              <MutedText>
                {selectedFilter.round
                  ? formatMessage(sharedMessages.roundX, {number: selectedFilter.round})
                  : formatMessage(sharedMessages.allRounds)}
              </MutedText>
              <RowChevron />
            </Row>
          }
          onPress={() => setChoosingRound(true)}
        />
        <Divider />
        <FilterSection>
          <Text weight="bold">{formatMessage(sharedMessages.matchState)}</Text>
          <WrappingRow>
            <PhaseChips phase={selectedFilter.state} onChoose={state => changeFilter({state})} />
          </WrappingRow>
        </FilterSection>
        {groups.length > 0 && (
          <FilterSection>
            <Text weight="bold">
              {formatMessage(areBrackets ? sharedMessages.filterByBracket : sharedMessages.groups)}
            </Text>
            <WrappingRow>
              {groups.map(({number, name}) => {
                // Pressing the chosen group again removes the group filter, which is why that chip
                // shows a cross.
                const isChosen = selectedFilter.group === number;
                return (
                  <Chip
                    key={number}
                    label={
                      name
                        ? formatMessage(sharedMessages[name])
                        : formatMessage(sharedMessages.groupX, {group: number})
                    }
                    variant={isChosen ? 'active' : 'clear'}
                    interactiveSlotIcon={isChosen ? alertIcons.circle_cross_filled : undefined}
                    onPress={() => changeFilter({group: isChosen ? undefined : number})}
                  />
                );
              })}
            </WrappingRow>
          </FilterSection>
        )}
        <Divider style={{marginTop: SCREEN_PADDING}} />
        <SpaceBetweenRow style={{flexWrap: 'wrap', padding: SCREEN_PADDING}}>
          <Button
            disabled={isSameFilter(selectedFilter, defaultFilter)}
            onPress={() => onFilterEvent({type: 'cleared'})}
          >
            {formatMessage(sharedMessages.clearFilters)}
          </Button>
          <Button
            variant="filled"
            disabled={
              selectedFilter.state === defaultFilter.state &&
              isSameFilter(selectedFilter, {...defaultFilter, ...applied})
            }
            onPress={() => onFilterEvent({type: 'applied'})}
          >
            {formatMessage(sharedMessages.applyFilters)}
          </Button>
        </SpaceBetweenRow>
      </ActionSheet>
      <RoundsSheet
        championship={championship}
        selectedFilter={selectedFilter}
        isVisible={isChoosingRound}
        onChoose={round => changeFilter({round})}
        onClose={() => setChoosingRound(false)}
      />
    </>
  );
}

type RoundsSheetProps = {
  championship: Championship;
  /**
   * Already merged with the default filter, so it reflects the pending choice and not just the
   * applied one.
   */
  selectedFilter: TournamentMatchesFilter;
  isVisible: boolean;
  /**
   * Called without a round for "all rounds", which clears the round filter.
   */
  onChoose: (round?: number) => void;
  onClose: () => void;
};

function RoundsSheet({
  championship,
  selectedFilter,
  isVisible,
  onChoose,
  onClose,
}: RoundsSheetProps) {
  const {formatMessage} = useIntl();
  // Without a chosen group, the rounds of group 1 stand in for the whole tournament.
  const group = championship.groups?.[selectedFilter.group ?? 1];
  // The group's own count wins: 5 rounds in the group and 7 in the championship give 5 rows. If
  // neither count is known, only the row for all rounds is left.
  const roundCount = group?.totalRounds ?? championship.totalRounds ?? 0;
  // Is `false` unless the championship is ongoing, so no round is marked before the start or after
  // the end.
  const currentRound =
    getDefaultPhase(championship.status) === 'ongoing' && group?.currentRoundNumber;

  // If round 3 is the current one, it reads like "Round 3 (Ongoing)", and round 2 just like "Round
  // 2". A missing number returns early, so it can't match an undefined `currentRound`.
  function getRoundLabel(number?: number) {
    if (!number) return formatMessage(sharedMessages.allRounds);
    const name = formatMessage(sharedMessages.roundX, {number});
    return number === currentRound ? `${name} (${formatMessage(sharedMessages.ongoing)})` : name;
  }

  // The leading `undefined` is the row for all rounds, and it is selected while the filter has no
  // round. It needs the key "all" because it has no number. Choosing a round doesn't close the
  // sheet, so the user can change their mind before pressing "Done". Both the row and its radio
  // button call `onChoose`, so either can be pressed.
  return (
    <ActionSheet
      isVisible={isVisible}
      onClose={onClose}
      stackBehavior="push"
      enableScrollView
      title={formatMessage(sharedMessages.rounds)}
      footer={
        <Footer>
          <Column>
            <WideButton onPress={onClose}>{formatMessage(sharedMessages.done)}</WideButton>
          </Column>
        </Footer>
      }
    >
      {[undefined, ...Array.from({length: roundCount}, (_, index) => index + 1)].map(round => (
        <ListContent
          key={round ?? 'all'}
          style={{marginHorizontal: ROW_INSET}}
          middleSlot={getRoundLabel(round)}
          onPress={() => onChoose(round)}
          rightControl={
            <Radio
              accessibilityLabel={getRoundLabel(round)}
              selected={round === selectedFilter.round}
              onPress={() => onChoose(round)}
            />
          }
        />
      ))}
    </ActionSheet>
  );
}
