/*
 * Shows the platform icon, name and region of the player's linked account, or nothing if the game
 * isn't linked. The account data comes from the store, and only the icon needs a request, which
 * depends on the platform found in the game's configuration.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {
  selectCurrentUserGameName,
  selectCurrentUserGameRegion,
  selectHasGameRegistered,
} from '#/auth/currentUser/games';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetPlatform} from '#/games/data/accounts/hooks';
import {selectGameActiveRegions, selectGamePlatform} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';

const PLATFORM_ICON_STYLE = {
  width: sizing(6),
  height: sizing(6),
  borderRadius: sizing(1),
  marginEnd: sizing(1),
};

const Row = styled.TouchableOpacity`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
  min-height: ${sizing(10)}px;
`;

/** Shows the player's account in this game. Pressing the account opens the region selection. */
export function ConnectedAccount({gameId}: {gameId: string}) {
  const {formatMessage} = useIntl();
  const {navigate} = useNavigation();
  const isConnected = useAppSelector(state => selectHasGameRegistered(state, gameId));
  const name = useAppSelector(state => selectCurrentUserGameName(state, {gameId}));
  const region = useAppSelector(state => selectCurrentUserGameRegion(state, {gameId}));
  const regions = useAppSelector(state => selectGameActiveRegions(state, {gameId}));
  const platform = useAppSelector(state => selectGamePlatform(state, {gameId}));
  // The icon is optional: until it is available, the row shows the name without it.
  const icon = useGetPlatform(() => ({platform: skipIfMissing(platform)})).data?.icon;
  // The check comes after the hooks, since leaving earlier would change their number when the
  // player links the game.
  if (!isConnected) return null;

  // With the region "EU" and the active regions "EU" and "US" this is true. With "EU" alone there
  // is nothing to choose, and without a current region the row can't be pressed either.
  const canChangeRegion = Boolean(region && regions && regions.length > 1);
  const openRegionSelection = () =>
    navigate('SelectRegion', {
      gameId,
      regions: regions ?? undefined,
      selectedRegion: region,
      label: formatMessage(sharedMessages.region),
    });
  // A row that can't be pressed also loses its button role and arrow. The name may shrink, which
  // leaves room for the region and the arrow.
  return (
    <Row
      disabled={!canChangeRegion}
      accessibilityRole={canChangeRegion ? 'button' : undefined}
      onPress={openRegionSelection}
    >
      {icon ? (
        <ZelvanFastImage source={{uri: icon}} contentFit="contain" style={PLATFORM_ICON_STYLE} />
      ) : null}
      <Text weight="bold" numberOfLines={1} style={{flexShrink: 1}}>
        {name}
      </Text>
      {region ? <Text weight="bold">{`(${region})`}</Text> : null}
      {canChangeRegion && (
        <Icon
          source={appIcons.icon_arrow_right}
          size={sizing(5)}
          color={white.full(themeProps)}
          isRTLAware
        />
      )}
    </Row>
  );
}
