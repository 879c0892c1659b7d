/*
 * Renders a campaign's rewards as a vertical list of steps, one step for each reward, with the
 * action that its status allows beside it. The step component asks for content by index; the row
 * draws the picture and title, and the action goes in as its child. A claim is dispatched from the
 * button, and its promise goes to the result handler, which shows a failure and reloads the
 * campaign.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {openExternalUrl} from '#/core/externalUrls';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useDispatchableClaimCampaignReward} from '#/missions/data/campaign/hooks';
import {getMissionsMetadata, getRewardsForSteps} from '#/missions/data/campaigns/metadata';
import {
  type Campaign,
  type CampaignReward,
  RewardStatus,
  RewardType,
} from '#/missions/data/campaigns/types';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {ExcitingCountdown} from '#/ui/countdown/ExcitingCountdown';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import ProgressSteps from '#/ui/progress/ProgressSteps';
import Card from '#/ui/surfaces/Card';
import {Subtitle, Title} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space} from '#/ui/theme/tokens';
import {useCampaignLink} from './links';
import {getRewardTitle} from './texts';
import {useCampaignResultHandler} from './useCampaignResultHandler';

/**
 * The tile and the image inside it share this size, so that the picture fills the square.
 */
const TILE_SIZE = {width: sizing(16), height: sizing(16)};

const RewardList = styled.View`
  padding: ${space.l} ${SCREEN_PADDING}px 0;
`;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.m};
`;
const Tile = styled(Card)`
  align-items: center;
  justify-content: center;
  gap: ${space.xs};
`;
const Texts = styled.View`
  flex-shrink: 1;
  align-items: flex-start;
  gap: ${space.xs};
`;

function RewardRow({reward, children}: {reward: CampaignReward; children: ReactNode}) {
  const intl = useIntl();
  const {type, points, code, competition_entry, item} = reward;
  // The first image that isn't empty wins, in the order code, competition entry, item. `||` also
  // skips an empty string, which `??` would keep. Without any image, `uri` is undefined.
  const uri = code?.image_url || competition_entry?.image_url || item?.image;
  return (
    <Row>
      <Tile elevated style={TILE_SIZE}>
        {type === RewardType.ZelvanPoints && points ? (
          <>
            <Icon source={appIcons.icon_zelvanpoint} color={primary.enabled(themeProps)} />
            <Title numberOfLines={1}>{intl.formatNumber(points.amount)}</Title>
          </>
        ) : (
          <ZelvanFastImage source={{uri}} contentFit="cover" style={TILE_SIZE} />
        )}
      </Tile>
      <Texts>
        <Title size="large">{getRewardTitle(reward, intl)}</Title>
        {children}
      </Texts>
    </Row>
  );
}

/**
 * Lists the rewards of a campaign. Players can claim points here, but must claim all other rewards
 * on the website.
 */
export function Rewards({campaign: {id: campaignId, missions, rewards}}: {campaign: Campaign}) {
  const {formatMessage} = useIntl();
  const handleResult = useCampaignResultHandler(campaignId);
  // One request object serves the whole list, so while a claim is loading, every button here shows
  // it, not just the pressed one.
  const claimRequest = useDispatchableClaimCampaignReward();
  const link = useCampaignLink(campaignId);
  // This return must stay below the hooks, because React needs the same hooks in the same order on
  // each render.
  if (!missions || !rewards) return null;

  function renderAction({id: rewardId, status, type, code, expiration_date}: CampaignReward) {
    // A claimed reward with a code gets no label: it fails this check and then returns null below,
    // because its status isn't Available.
    if (status === RewardStatus.Claimed && !code) return <Subtitle>Claimed</Subtitle>;
    if (status !== RewardStatus.Available) return null;
    const buttonProps = {
      variant: 'filled',
      isLoading: claimRequest.isLoading,
      style: {alignSelf: 'flex-start'},
    } as const;
    if (type !== RewardType.ZelvanPoints) {
      return (
        <Button {...buttonProps} onPress={() => openExternalUrl(link)}>
          {formatMessage(sharedMessages.visitWebsite)}
        </Button>
      );
    }
    return (
      <>
        <Button
          {...buttonProps}
          onPress={() => handleResult(claimRequest.dispatchAndWait({campaignId, rewardId}))}
        >
          {formatMessage(sharedMessages.claim)}
        </Button>
        {expiration_date ? (
          <Subtitle>
            <ExcitingCountdown endDate={expiration_date} /> left to claim
          </Subtitle>
        ) : null}
      </>
    );
  }
  const {activeStep} = getRewardsForSteps(rewards, getMissionsMetadata(missions).needUpgrade);
  return (
    <RewardList>
      <ProgressSteps
        vertical
        numberOfSteps={rewards.length}
        activeStep={activeStep}
        verticalStepSize={sizing(6)}
        renderStepContent={step => {
          // A step whose reward is missing or has the type None keeps its place in the list but
          // shows no row.
          const reward = rewards[step];
          return (
            reward &&
            reward.type !== RewardType.None && (
              <RewardRow reward={reward}>{renderAction(reward)}</RewardRow>
            )
          );
        }}
      />
    </RewardList>
  );
}
