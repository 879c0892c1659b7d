import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {type Message, sharedMessages} from '#/l10n/sharedMessages';
import {getLabelProps} from '#/ui/controls/getLabelProps';
import {themeProps} from '#/ui/theme/styled';
import {premium, secondary, sizing, theme} from '#/ui/theme/tokens';
import {NotReadyIcon, PlayingMark, PremiumMark, ReadyMark, StaffMark, StreamingMark} from './marks';

/** The icons with a symbol. The types "online" and "offline" are shown as a plain dot instead. */
const MARKS = {
  playing: PlayingMark,
  streaming: StreamingMark,
  notReady: NotReadyIcon,
  premium: PremiumMark,
  staff: StaffMark,
  ready: ReadyMark,
};
/** The icons that support `borderWidth`. The other icons have a fixed border width. */
const TYPES_WITH_BORDER_WIDTH = ['playing', 'streaming', 'notReady'];
const SIZES = {xSmall: 12, small: 16, medium: 20, big: 28};

export type Presence = 'online' | 'offline';
export type StatusType = Presence | keyof typeof MARKS;
export type StatusSize = keyof typeof SIZES;

const isMark = (type: StatusType): type is keyof typeof MARKS => Object.hasOwn(MARKS, type);

type Props = {type?: StatusType; size?: StatusSize; borderWidth?: number; borderColor?: string};

/** Labels for screen readers. Types without a translated name have no label. */
const LABELS: Partial<Record<StatusType, Message>> = {
  online: sharedMessages.online,
  offline: sharedMessages.offline,
  playing: sharedMessages.playing,
  premium: sharedMessages.premium,
  ready: sharedMessages.ready,
  notReady: sharedMessages.notReady,
};

/** An icon for an online status, a role or an activity. */
export function Status({type = 'offline', ...iconProps}: Props) {
  const {formatMessage} = useIntl();
  const label = LABELS[type];
  return (
    <View {...(label && getLabelProps(formatMessage(label)))}>
      {isMark(type) ? (
        <MarkIcon type={type} {...iconProps} />
      ) : (
        <Dot isOnline={type === 'online'} {...iconProps} />
      )}
    </View>
  );
}

type IconProps = Omit<Props, 'type'>;
const DEFAULT_BORDER_COLOR = theme.base(themeProps);

function MarkIcon({
  type,
  size = 'small',
  borderWidth = 3,
  borderColor = DEFAULT_BORDER_COLOR,
}: IconProps & {type: keyof typeof MARKS}) {
  const Mark = MARKS[type];
  const border = TYPES_WITH_BORDER_WIDTH.includes(type) ? {borderWidth} : {};
  return <Mark size={SIZES[size] ?? 0} borderColor={borderColor} {...border} />;
}

function Dot({
  isOnline,
  size,
  borderWidth = 3,
  borderColor = DEFAULT_BORDER_COLOR,
}: IconProps & {isOnline: boolean}) {
  const diameter = size === 'medium' ? sizing(5) : sizing(4);
  const fill = (isOnline ? premium : secondary).enabled(themeProps);
  return (
    // The fill color is set on an inner view. Otherwise the color would be visible around the
    // border.
    <View
      style={{
        width: diameter,
        height: diameter,
        borderRadius: diameter / 2,
        borderWidth,
        borderColor,
        overflow: 'hidden',
      }}
    >
      <View style={{flex: 1, borderRadius: diameter / 2, backgroundColor: fill}} />
    </View>
  );
}
