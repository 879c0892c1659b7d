import {useState} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import type {TournamentMatchesFilter} from '#/tournaments/data/filters/types';
import {MutedText, Row} from '#/tournaments/joining/layout';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {ROW_INSET, SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import Chip from '#/ui/controls/Chip';
import Radio from '#/ui/controls/Radio';
import Switch from '#/ui/controls/Switch';
import {alertIcons} from '#/ui/media/systemIcons';
import {Action} from '#/ui/sheets/Action';
import ActionSheet from '#/ui/sheets/ActionSheet';
import Divider from '#/ui/surfaces/Divider';
import ListContent from '#/ui/surfaces/ListContent';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';
import {RowChevron, SpaceBetweenRow} from '../parts';
import {
  chooseGroups,
  defaultPhase,
  type FilterEvent,
  type Filters,
  isSameFilter,
  PHASES,
  type Phase,
} from './filter';

const Block = styled.View`
  gap: ${space.mc};
  padding: ${space.m} ${SCREEN_PADDING}px 0;
`;

const Wrapping = styled(Row)`
  flex-wrap: wrap;
  row-gap: ${space.mc};
`;

const row = {marginHorizontal: ROW_INSET, marginVertical: sizing(1)};

export function PhaseChips({phase, onChoose}: {phase?: Phase; onChoose: (phase: Phase) => void}) {
  const {formatMessage} = useIntl();
  return PHASES.map(one => (
    <Chip
      key={one}
      label={formatMessage(sharedMessages[one])}
      variant={one === phase ? 'active' : 'clear'}
      onPress={() => onChoose(one)}
    />
  ));
}

type Props = {championship: Championship; filters: Filters; send: (event: FilterEvent) => void};

export function FilterSheet({championship, filters: {applied, pending}, send}: Props) {
  const {formatMessage} = useIntl();
  const [isChoosingRound, setChoosingRound] = useState(false);
  const {subscription} = useTournamentEntry(championship.id);
  // The history lists no matches of a solo tournament.
  const hasOwnMatches = Boolean(subscription) && championship.rankingType !== 'solo';
  const {areBrackets, groups} = chooseGroups(championship.groups);

  const usual = {state: defaultPhase(championship.status)};
  const chosen = {...usual, ...(pending ?? applied)};
  const change = (change: TournamentMatchesFilter) => send({type: 'changed', change});

  return (
    <>
      <ActionSheet
        isVisible={Boolean(pending)}
        onClose={() => send({type: 'dismissed'})}
        title={formatMessage(sharedMessages.filter)}
        enableScrollView
      >
        {hasOwnMatches && (
          <>
            <ListContent
              style={row}
              middleSlot={formatMessage(sharedMessages.myMatches)}
              rightSlot={
                <Switch
                  accessibilityLabel={formatMessage(sharedMessages.myMatches)}
                  value={chosen.showMyMatches}
                  onValueChange={showMyMatches => change({showMyMatches})}
                />
              }
            />
            <Divider />
          </>
        )}
        <ListContent
          style={row}
          middleSlot={formatMessage(sharedMessages.selectRound)}
          rightSlot={
            <Row>
              <MutedText>
                {chosen.round
                  ? formatMessage(sharedMessages.roundX, {number: chosen.round})
                  : formatMessage(sharedMessages.allRounds)}
              </MutedText>
              <RowChevron />
            </Row>
          }
          onPress={() => setChoosingRound(true)}
        />
        <Divider />
        <Block>
          <Text weight="bold">{formatMessage(sharedMessages.matchState)}</Text>
          <Wrapping>
            <PhaseChips phase={chosen.state} onChoose={state => change({state})} />
          </Wrapping>
        </Block>
        {groups.length > 0 && (
          <Block>
            <Text weight="bold">
              {formatMessage(areBrackets ? sharedMessages.filterByBracket : sharedMessages.groups)}
            </Text>
            <Wrapping>
              {groups.map(({number, name}) => {
                const isChosen = chosen.group === number;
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
                    onPress={() => change({group: isChosen ? undefined : number})}
                  />
                );
              })}
            </Wrapping>
          </Block>
        )}
        <Divider style={{marginTop: SCREEN_PADDING}} />
        <SpaceBetweenRow style={{flexWrap: 'wrap', padding: SCREEN_PADDING}}>
          <Button disabled={isSameFilter(chosen, usual)} onPress={() => send({type: 'cleared'})}>
            {formatMessage(sharedMessages.clearFilters)}
          </Button>
          <Button
            variant="filled"
            disabled={chosen.state === usual.state && isSameFilter(chosen, {...usual, ...applied})}
            onPress={() => send({type: 'applied'})}
          >
            {formatMessage(sharedMessages.applyFilters)}
          </Button>
        </SpaceBetweenRow>
      </ActionSheet>
      <RoundsSheet
        championship={championship}
        chosen={chosen}
        isVisible={isChoosingRound}
        onChoose={round => change({round})}
        onClose={() => setChoosingRound(false)}
      />
    </>
  );
}

type RoundsProps = {
  championship: Championship;
  chosen: TournamentMatchesFilter;
  isVisible: boolean;
  onChoose: (round?: number) => void;
  onClose: () => void;
};

function RoundsSheet({championship, chosen, isVisible, onChoose, onClose}: RoundsProps) {
  const {formatMessage} = useIntl();
  const group = championship.groups?.[chosen.group ?? 1];
  const length = group?.totalRounds ?? championship.totalRounds ?? 0;
  const current = defaultPhase(championship.status) === 'ongoing' && group?.currentRoundNumber;

  function labelOf(number?: number) {
    if (!number) return formatMessage(sharedMessages.allRounds);
    const name = formatMessage(sharedMessages.roundX, {number});
    return number === current ? `${name} (${formatMessage(sharedMessages.ongoing)})` : name;
  }

  return (
    <ActionSheet
      isVisible={isVisible}
      onClose={onClose}
      stackBehavior="push"
      enableScrollView
      title={formatMessage(sharedMessages.rounds)}
      footer={
        <Action
          variant="button"
          buttonColor="primary"
          text={formatMessage(sharedMessages.done)}
          onPress={onClose}
        />
      }
    >
      {[undefined, ...Array.from({length}, (_, index) => index + 1)].map(round => (
        <ListContent
          key={round ?? 'all'}
          style={{marginHorizontal: ROW_INSET}}
          middleSlot={labelOf(round)}
          onPress={() => onChoose(round)}
          rightControl={
            <Radio
              accessibilityLabel={labelOf(round)}
              selected={round === chosen.round}
              onPress={() => onChoose(round)}
            />
          }
        />
      ))}
    </ActionSheet>
  );
}
