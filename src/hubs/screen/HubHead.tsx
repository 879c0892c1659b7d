import {useNavigation} from '@react-navigation/native';
import {FormattedMessage} from 'react-intl';
import type {Hub} from '#/hubs/data/hub/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Avatar} from '#/ui/avatar/Avatar';
import {EntityHead} from '#/ui/entity/EntityHead';
import {AVATAR_HEIGHT, type ScrollAnimatedValue} from '#/ui/header/scrolling';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {placeholderImages} from '#/ui/media/systemIcons';
import {Subtitle, Title} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
  max-width: 100%;
`;
const Organizer = styled.TouchableOpacity`
  flex-direction: row;
  flex-shrink: 1;
  align-items: center;
`;
const Name = styled(Title)`
  flex-shrink: 1;
  color: ${primary.enabled};
`;

export function HubHead({hub, scroll}: {hub?: Hub; scroll: ScrollAnimatedValue}) {
  const navigation = useNavigation();
  const organizerId = hub?.organizerGuid;
  const organizerLink = hub?.organizerName ? (
    <Row>
      <Subtitle style={{flexShrink: 0}}>
        <FormattedMessage {...sharedMessages.organizedBy} />
      </Subtitle>
      <Organizer
        accessibilityRole="link"
        hitSlop={sizing(3)}
        onPress={() => organizerId && navigation.navigate('Organizer', {id: organizerId})}
      >
        <Name numberOfLines={1}>{hub.organizerName}</Name>
        <Icon
          source={appIcons.icon_arrow_right}
          size={sizing(4)}
          color={primary.enabled(themeProps)}
          isRTLAware
        />
      </Organizer>
    </Row>
  ) : undefined;
  return (
    <EntityHead
      scroll={scroll}
      cover={hub?.coverImage}
      coverFallback={placeholderImages.placeholder_tournament}
      avatar={<Avatar src={hub?.avatar} size={AVATAR_HEIGHT} />}
      name={hub?.name}
      caption={organizerLink}
    />
  );
}
