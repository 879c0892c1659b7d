/*
 * Shows a card for each mission with its title, its progress and an action that depends on its
 * status. `MissionRows` first adjusts the statuses for a finished campaign, and the rest of the
 * rendering reads only the adjusted missions. All rows share one `selection` state, which is how a
 * request started in one row disables the buttons in the others. The promise of that request goes
 * to the handler from `useCampaignResultHandler`.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {openExternalUrl} from '#/core/externalUrls';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useDispatchableSelectCampaignMission} from '#/missions/data/campaign/hooks';
import {isCampaignMissionForParty} from '#/missions/data/campaigns/metadata';
import {
  type Campaign,
  type CampaignMission,
  CampaignStatus,
  MissionStatus,
} from '#/missions/data/campaigns/types';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {objectIcons} from '#/ui/media/systemIcons';
import ProgressBar from '#/ui/progress/ProgressBar';
import Card from '#/ui/surfaces/Card';
import Text from '#/ui/text/Text';
import {Subtitle, Title} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space, white} from '#/ui/theme/tokens';
import {makeUpgradeLink} from './links';
import {getMissionSubtitle, getMissionTitle} from './texts';
import {useCampaignResultHandler} from './useCampaignResultHandler';

const MissionCard = styled(Card)`
  gap: ${space.s};
  padding: ${space.m};
`;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;
/** Has the same minimum width in every row, so that the progress bars are equally long. */
const ActionSlot = styled.View`
  align-items: center;
  justify-content: center;
  gap: ${space.xs};
  min-width: ${sizing(26)}px;
  min-height: ${sizing(10)}px;
`;

/**
 * Missions with any other status get an inactive progress bar. `Upgrade` is included because its
 * bar is drawn as locked, not as inactive.
 */
const HIGHLIGHTED_STATUSES: readonly MissionStatus[] = [
  MissionStatus.Active,
  MissionStatus.Complete,
  MissionStatus.Upgrade,
];

function MissionRow({mission, children}: {mission: CampaignMission; children: ReactNode}) {
  const intl = useIntl();
  const {status} = mission;
  // Missing numbers count as 0, so a mission with a target of 3 and no value shows "0/3" instead
  // of "undefined/3".
  const target = mission.target ?? 0;
  const value = mission.value ?? 0;
  // The title is also the accessibility label of the progress bar, so that a screen reader can
  // tell the bars of several missions apart.
  const title = getMissionTitle(mission, intl);
  return (
    <MissionCard elevated>
      <View>
        <Row>
          {isCampaignMissionForParty(mission) && (
            <Icon source={appIcons.icon_team} size={sizing(4)} color={white.full(themeProps)} />
          )}
          <Title size="large" style={{flexShrink: 1}}>
            {title}
          </Title>
        </Row>
        <Subtitle>{getMissionSubtitle(mission, intl)}</Subtitle>
      </View>
      <Row>
        <ProgressBar
          maxValue={target}
          value={value}
          locked={status === MissionStatus.Upgrade}
          inactive={!HIGHLIGHTED_STATUSES.includes(status)}
          accessibilityLabel={title}
        />
        <Text weight="bold">{`${value}/${target}`}</Text>
        <ActionSlot>{children}</ActionSlot>
      </Row>
    </MissionCard>
  );
}

/** Lists the missions of a campaign, and lets the player choose the one to work on. */
export function MissionRows({campaign}: {campaign: Campaign}) {
  const campaignId = campaign.id;
  // For example, the statuses Complete, Active and Upgrade become Complete, Available and
  // Available. The changed missions are copies, so the campaign that was passed in stays as it is.
  const hasEnded = campaign.status === CampaignStatus.Finished;
  // In a finished campaign, show all incomplete missions as "available", but without a button.
  const missions = (campaign.missions ?? []).map(mission =>
    hasEnded && mission.status !== MissionStatus.Complete
      ? {...mission, status: MissionStatus.Available}
      : mission,
  );
  const {formatMessage} = useIntl();
  const handleResult = useCampaignResultHandler(campaignId);
  // Call this once here and not in each row. With separate states, a row couldn't tell that
  // another row's request is still running.
  const selection = useDispatchableSelectCampaignMission();
  // Decides whether the buttons say "change" or "select". It reads the adjusted missions, so it is
  // false for a finished campaign.
  const hasActive = missions.some(({status}) => status === MissionStatus.Active);

  function renderAction({id: missionId, status}: CampaignMission) {
    switch (status) {
      // This button has no `onPress` and only marks the mission that is currently chosen.
      case MissionStatus.Active:
        return <WideButton disabled>{formatMessage(sharedMessages.active)}</WideButton>;
      case MissionStatus.Complete:
        return <Icon source={objectIcons.icon_check} color={primary.enabled(themeProps)} />;
      // The upgrade happens outside the app, so this button doesn't use `selection` and stays
      // enabled while a choice is being sent.
      case MissionStatus.Upgrade:
        return (
          <>
            <WideButton color="premium" onPress={() => openExternalUrl(makeUpgradeLink())}>
              {formatMessage(sharedMessages.upgrade)}
            </WideButton>
            <Subtitle size="normal">{formatMessage(sharedMessages.visitWebsite)}</Subtitle>
          </>
        );
      default: {
        // Statuses without a case of their own also end up here. The empty slot keeps its minimum
        // size, so the bar stays aligned with those of completed missions.
        if (hasEnded) return null;
        // `meta` can be undefined, and then no row counts as pressed. While the request for
        // mission A is running, A's button shows that it is loading and B's button is disabled.
        const isPressed = selection.meta?.args.missionId === missionId;
        return (
          <WideButton
            isLoading={selection.isLoading && isPressed}
            // Allow only one request at a time, because the server could process two of them in any
            // order.
            disabled={selection.isLoading && !isPressed}
            onPress={() => handleResult(selection.dispatchAndWait({campaignId, missionId}))}
          >
            {formatMessage(hasActive ? sharedMessages.change : sharedMessages.select)}
          </WideButton>
        );
      }
    }
  }
  // The row receives the adjusted mission too, so its progress bar matches the action beside it.
  return missions.map(mission => (
    <MissionRow key={mission.id} mission={mission}>
      {renderAction(mission)}
    </MissionRow>
  ));
}
