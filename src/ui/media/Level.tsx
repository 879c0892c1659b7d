/*
 * Shows the badge image of a skill level, with the level as its label for screen readers.
 */
import {useIntl} from 'react-intl';
import {Image, type ImageStyle, type StyleProp} from 'react-native';
import {sharedMessages} from '#/l10n/sharedMessages';
import {accessibleOnIos} from '#/ui/controls/getLabelProps';
import {spaceWithoutUnits} from '#/ui/theme/tokens';
import {levelImages} from './rankImages';

type Props = {level?: number | string | null; size?: number; style?: StyleProp<ImageStyle>};

/**
 * The position in `levelImages` serves as the level, so its entries must run from 0 upwards
 * without a gap. String keys let 3 and "3" find the same badge.
 */
const BADGES = new Map(Object.values(levelImages).map((image, level) => [String(level), image]));

/** The badge of a skill level from 0 to 10. Renders nothing for other values. */
export function Level({level, size = spaceWithoutUnits.l, style}: Props) {
  const {formatMessage} = useIntl();
  // Null becomes "null" and 3.5 becomes "3.5"; neither is a key, so nothing is rendered.
  const source = BADGES.get(String(level));
  if (!source) return null;
  return (
    <Image
      testID="levelImage"
      source={source}
      {...accessibleOnIos}
      accessibilityLabel={formatMessage(sharedMessages.level, {skillLevel: String(level)})}
      style={[{width: size, height: size}, style]}
    />
  );
}
