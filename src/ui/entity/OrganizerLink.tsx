/*
 * Renders one row with a label and a tappable name. The row is at most as wide as its parent, and
 * a long name is cut off after one line. Without an `id` the name looks the same, but a press does
 * nothing, because there is no page to navigate to.
 */
import {useNavigation} from '@react-navigation/native';
import {FormattedMessage} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import {Subtitle, Title} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, sizing, space} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
  max-width: 100%;
`;
/**
 * Views don't shrink by default in React Native. `flex-shrink` is needed both here and on `Name`.
 * Otherwise a long name would keep its full width and push the arrow out of the row.
 */
const Link = styled.TouchableOpacity`
  flex-direction: row;
  flex-shrink: 1;
  align-items: center;
`;
const Name = styled(Title)`
  flex-shrink: 1;
  color: ${primary.enabled};
`;

/** Shows who organizes a hub, tournament or mission. The name opens the organizer's page. */
export function OrganizerLink({id, name}: {id?: string; name: string}) {
  const navigation = useNavigation();
  return (
    <Row>
      <Subtitle style={{flexShrink: 0}}>
        <FormattedMessage {...sharedMessages.organizedBy} />
      </Subtitle>
      <Link
        accessibilityRole="link"
        hitSlop={getHitSlop(sizing(5))}
        onPress={() => id && navigation.navigate('Organizer', {id})}
      >
        <Name numberOfLines={1}>{name}</Name>
        <Icon
          source={appIcons.icon_arrow_right}
          size={sizing(4)}
          color={primary.enabled(themeProps)}
          isRTLAware
        />
      </Link>
    </Row>
  );
}
