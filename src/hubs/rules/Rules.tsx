/*
 * Builds the rules page of a hub from two independent parts: the settings, and the text that
 * `RulesContent` loads by its rule ID. `Rules` requests the queues and holds back the settings
 * until they are there. `HubSettings` then reads the same queues from the store, picks one of
 * them, and combines its values with the hub's own region, roles and skill levels. Each setting
 * goes through `RuleRow`, which gives all rows the same layout.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import type {Hub} from '#/hubs/data/hub/types';
import {getLocalizedText} from '#/l10n/getLocalizedText';
import {sharedMessages as messages} from '#/l10n/sharedMessages';
import {useGetQueuesByEntity} from '#/matchmaking/data/queues/hooks';
import {selectQueuesByEntity} from '#/matchmaking/data/queues/selectors';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';
import {GameIcon} from '#/ui/media/GameIcon';
import {Icon} from '#/ui/media/Icon';
import {Level} from '#/ui/media/Level';
import {gameLibraryIcons} from '#/ui/media/systemIcons';
import ListContent from '#/ui/surfaces/ListContent';
import Overline from '#/ui/text/Overline';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text from '#/ui/text/Text';
import {Title} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import {getHubQueuesArgs, useActiveQueue} from '../useActiveQueue';
import {RulesContent} from './RulesContent';
import {CAPTAIN_SELECTIONS, formatJoinRoles, formatQueueBanSettings} from './ruleTexts';

/**
 * Shared by the game icon and its fallback, so that the labels of all rows line up.
 */
const ICON_SIZE = sizing(8);

const Levels = styled.View`
  flex-direction: row;
  align-items: center;
`;

/**
 * `icon` is required even in a row with a `gameId`, because it is the fallback of the game icon.
 */
type RowProps = {icon: AssetImage; gameId?: string; label: string; children: ReactNode};

/**
 * `children` can be plain text, which is wrapped in a `Title`, or an element with its own layout,
 * such as the two badges of the skill level row.
 */
const RuleRow = ({icon, gameId, label, children}: RowProps) => (
  <View style={{paddingHorizontal: ROW_INSET}}>
    <ListContent
      leftSlot={
        <GameIcon
          gameId={gameId}
          size={ICON_SIZE}
          fallback={<Icon source={icon} size={ICON_SIZE} />}
        />
      }
      middleSlot={
        <View style={{maxWidth: '100%'}}>
          <Overline>{label}</Overline>
          {renderTextOrElement(children, text => (
            <Title>{text}</Title>
          ))}
        </View>
      }
    />
  </View>
);

/** Shows a hub's queue requirements, its match settings and the rules that its organizer wrote. */
export function Rules({hub}: {hub: Hub}) {
  // Wait for the queues, because they contain most of the settings in `HubSettings`. Otherwise, the
  // page would say that anti-cheat isn't required.
  const queues = useGetQueuesByEntity(getHubQueuesArgs(hub.guid));
  // The same element is used for the loaded and the empty state, so a hub without queues still
  // shows its region, roles and skill levels. It needs no queues as props, because it selects them
  // from the store.
  const settings = <HubSettings hub={hub} />;
  return (
    <View>
      <AsyncContent request={queues} data={queues.data} empty={settings}>
        {() => settings}
      </AsyncContent>
      <RulesContent ruleId={hub.rulesGuid} />
    </View>
  );
}

/**
 * Must cope with a hub that has no queue at all. `queue` is then undefined, so anti-cheat reads
 * "Not required", Elo reads "No", and the captain and ban rows disappear.
 */
function HubSettings({hub}: {hub: Hub}) {
  const intl = useIntl();
  const {formatMessage, locale} = intl;
  // These arguments must stay the same as those of the request in `Rules`. Otherwise, the page
  // would wait for one list of queues and show another.
  const queues = useAppSelector(state => selectQueuesByEntity(state, getHubQueuesArgs(hub.guid)));
  // If no queue is open, show the settings of a closed queue, because they apply again when that
  // queue opens.
  const queue = useActiveQueue(hub.guid) ?? queues?.[0];
  const game = useAppSelector(state => selectGameShortLabel(state, {gameId: hub.game}));
  // A selection that has no entry in `CAPTAIN_SELECTIONS` gives no message, and the row is left
  // out instead of showing a raw value.
  const captain = getOwn(CAPTAIN_SELECTIONS, queue?.captainSelection);
  // Without a queue or an enabled ban, this is an empty list, which also hides the heading of the
  // section. If a disqualification has enabled bans of 60 and 1590 minutes, its row shows the
  // longer one as 1 day, 2 hours and 30 minutes. The labels serve as React keys below, so two
  // kinds of ban must not share a label.
  const bans = formatQueueBanSettings(queue?.banSetting, intl);
  // The skill level row appears if at least one limit is neither missing nor 0. A missing minimum
  // becomes 0 and a missing maximum becomes 10, so a minimum of 4 alone shows 4 to 10, and a
  // maximum of 5 alone shows 0 to 5. A maximum of 0 also counts as missing, which is why it uses
  // `||` and the minimum uses `??`. The limits 0 and null hide the row.
  return (
    <View>
      <SectionHeading>{formatMessage(messages.queueRequirements)}</SectionHeading>
      <RuleRow
        icon={gameLibraryIcons.icon_game_library}
        gameId={hub.game}
        label={formatMessage(messages.game)}
      >
        {game}
      </RuleRow>
      <RuleRow icon={appIcons.icon_location} label={formatMessage(messages.region)}>
        {hub.region}
      </RuleRow>
      {hub.minSkillLevel || hub.maxSkillLevel ? (
        <RuleRow icon={appIcons.icon_level} label={formatMessage(messages.skillLevel)}>
          <Levels>
            <Level level={hub.minSkillLevel ?? 0} />
            <Text>{' - '}</Text>
            <Level level={hub.maxSkillLevel || 10} />
          </Levels>
        </RuleRow>
      ) : null}
      {hub.roles && (
        <RuleRow icon={appIcons.icon_team} label={formatMessage(messages.roles)}>
          {formatJoinRoles(queue?.permissions?.playerJoin, hub.roles, intl)}
        </RuleRow>
      )}
      <RuleRow icon={appIcons.icon_antiCheat} label={formatMessage(messages.antiCheat)}>
        {formatMessage(queue?.anticheatRequired ? messages.required : messages.notRequired)}
      </RuleRow>

      <SectionHeading>{formatMessage(messages.matchSettings)}</SectionHeading>
      <RuleRow icon={appIcons.icon_team} label={formatMessage(messages.gameMode)}>
        {getLocalizedText(queue?.matchConfiguration?.overview?.label, locale)}
      </RuleRow>
      <RuleRow icon={appIcons.icon_elo} label={formatMessage(messages.affectsElo)}>
        {formatMessage(queue?.calculateElo ? messages.yes : messages.no)}
      </RuleRow>
      <RuleRow icon={appIcons.icon_versus} label={formatMessage(messages.matchingType)}>
        {getLocalizedText(queue?.queueAlgorithm?.geoLabel, locale)}
      </RuleRow>
      {captain && (
        <RuleRow icon={appIcons.icon_captain} label={formatMessage(messages.captainSelection)}>
          {formatMessage(captain)}
        </RuleRow>
      )}

      {bans.length > 0 && <SectionHeading>{formatMessage(messages.abusePolicy)}</SectionHeading>}
      {bans.map(({label, value}) => (
        <RuleRow key={label} icon={appIcons.icon_timedout} label={label}>
          {value}
        </RuleRow>
      ))}
    </View>
  );
}
