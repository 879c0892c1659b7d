import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {getOwn} from '#/core/records';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import type {Hub} from '#/hubs/data/hub/types';
import {getLocalizedText} from '#/l10n/localizedText';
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

const ICON_SIZE = sizing(8);

const Levels = styled.View`
  flex-direction: row;
  align-items: center;
`;

type RowProps = {icon: AssetImage; gameId?: string; label: string; children: ReactNode};

const Row = ({icon, gameId, label, children}: RowProps) => (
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

/** What it takes to queue in a hub, how its matches are set up, and what its organizer has written. */
export function Rules({hub}: {hub: Hub}) {
  // Without its queues, a hub would seem to require nothing and to count for nothing.
  const queues = useGetQueuesByEntity(getHubQueuesArgs(hub.guid));
  const settings = <Settings hub={hub} />;
  return (
    <View>
      <AsyncContent loading={queues} data={queues.data} empty={settings}>
        {() => settings}
      </AsyncContent>
      <RulesContent ruleId={hub.rulesGuid} />
    </View>
  );
}

function Settings({hub}: {hub: Hub}) {
  const intl = useIntl();
  const {formatMessage: say, locale} = intl;
  const queues = useAppSelector(state => selectQueuesByEntity(state, getHubQueuesArgs(hub.guid)));
  // What a closed one requires holds once it opens.
  const queue = useActiveQueue(hub.guid) ?? queues?.[0];
  const game = useAppSelector(state => selectGameShortLabel(state, {gameId: hub.game}));
  const captain = getOwn(CAPTAIN_SELECTIONS, queue?.captainSelection);
  const bans = formatQueueBanSettings(queue?.banSetting, intl);
  return (
    <View>
      <SectionHeading>{say(messages.queueRequirements)}</SectionHeading>
      <Row icon={gameLibraryIcons.icon_game_library} gameId={hub.game} label={say(messages.game)}>
        {game}
      </Row>
      <Row icon={appIcons.icon_location} label={say(messages.region)}>
        {hub.region}
      </Row>
      {hub.minSkillLevel || hub.maxSkillLevel ? (
        <Row icon={appIcons.icon_level} label={say(messages.skillLevel)}>
          <Levels>
            <Level level={hub.minSkillLevel ?? 0} />
            <Text>{' - '}</Text>
            <Level level={hub.maxSkillLevel || 10} />
          </Levels>
        </Row>
      ) : null}
      {hub.roles && (
        <Row icon={appIcons.icon_team} label={say(messages.roles)}>
          {formatJoinRoles(queue?.permissions?.playerJoin, hub.roles, intl)}
        </Row>
      )}
      <Row icon={appIcons.icon_antiCheat} label={say(messages.antiCheat)}>
        {say(queue?.anticheatRequired ? messages.required : messages.notRequired)}
      </Row>

      <SectionHeading>{say(messages.matchSettings)}</SectionHeading>
      <Row icon={appIcons.icon_team} label={say(messages.gameMode)}>
        {getLocalizedText(queue?.matchConfiguration?.overview?.label, locale)}
      </Row>
      <Row icon={appIcons.icon_elo} label={say(messages.affectsElo)}>
        {say(queue?.calculateElo ? messages.yes : messages.no)}
      </Row>
      <Row icon={appIcons.icon_versus} label={say(messages.matchingType)}>
        {getLocalizedText(queue?.queueAlgorithm?.geoLabel, locale)}
      </Row>
      {captain && (
        <Row icon={appIcons.icon_captain} label={say(messages.captainSelection)}>
          {say(captain)}
        </Row>
      )}

      {bans.length > 0 && <SectionHeading>{say(messages.abusePolicy)}</SectionHeading>}
      {bans.map(({label, value}) => (
        <Row key={label} icon={appIcons.icon_timedout} label={label}>
          {value}
        </Row>
      ))}
    </View>
  );
}
