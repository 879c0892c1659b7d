import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Campaign} from '#/missions/data/campaigns/types';
import {PlaceholderBar} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {EndsStartsIn} from '#/ui/countdown/EndsStartsIn';
import {EntityCoverImage} from '#/ui/header/EntityCoverImage';
import {SCROLL_DISTANCE, type ScrollAnimatedValue} from '#/ui/header/scrolling';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {placeholderImages} from '#/ui/media/systemIcons';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space} from '#/ui/theme/tokens';

const Cover = styled.View`
  overflow: hidden;
`;
const Texts = styled.View`
  gap: ${space.xs};
  padding: ${space.s} ${SCREEN_PADDING}px;
`;
const OrganizerRow = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;
const OrganizerLink = styled.TouchableOpacity`
  flex-direction: row;
  flex-shrink: 1;
  align-items: center;
`;
const OrganizerName = styled(Text)`
  flex-shrink: 1;
  color: ${primary.enabled};
`;

/** The header of a campaign's page. Missing data is shown as placeholder bars. */
export function ImageHeader({
  campaign,
  scroll,
}: {
  campaign?: Campaign;
  scroll: ScrollAnimatedValue;
}) {
  const {formatMessage} = useIntl();
  const {navigate} = useNavigation();
  const {top} = useSafeAreaInsets();
  const {name, image, schedule, organizer} = campaign ?? {};
  return (
    <View>
      <Cover style={{height: top + SCROLL_DISTANCE}}>
        <EntityCoverImage
          source={image?.cover ? {uri: image.cover} : placeholderImages.placeholder_tournament}
          scrollAnimatedValue={scroll}
        />
      </Cover>
      <Texts>
        {schedule?.start_date && schedule.end_date ? (
          <Overline size="large">
            <EndsStartsIn startDate={schedule.start_date} endDate={schedule.end_date} />
          </Overline>
        ) : (
          <PlaceholderBar $width="35%" />
        )}
        {name ? (
          <Heading isScreenTitle size={4} numberOfLines={1}>
            {name}
          </Heading>
        ) : (
          <PlaceholderBar $width="70%" />
        )}
        {organizer?.name ? (
          <OrganizerRow>
            <Subtitle style={{flexShrink: 0}}>{formatMessage(sharedMessages.organizedBy)}</Subtitle>
            <OrganizerLink
              accessibilityRole="link"
              hitSlop={sizing(3)}
              onPress={() => navigate('Organizer', {id: organizer.id})}
            >
              <OrganizerName weight="bold" numberOfLines={1}>
                {organizer.name}
              </OrganizerName>
              <Icon
                source={appIcons.icon_arrow_right}
                size={sizing(4)}
                color={primary.enabled(themeProps)}
                isRTLAware
              />
            </OrganizerLink>
          </OrganizerRow>
        ) : (
          <PlaceholderBar $width="50%" />
        )}
      </Texts>
    </View>
  );
}
