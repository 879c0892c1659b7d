import {View} from 'react-native';
import {themed} from '#/ui/theme/styled';
import {premium, secondary, sizing, theme} from '#/ui/theme/tokens';
import {NotReadyIcon, PlayingMark, PremiumMark, ReadyMark, StaffMark, StreamingMark} from './marks';

const MARKS = {
  playing: PlayingMark,
  streaming: StreamingMark,
  notReady: NotReadyIcon,
  premium: PremiumMark,
  staff: StaffMark,
  ready: ReadyMark,
};
/** Marks whose border is as thick as asked; the others have their own. */
const WITH_BORDER_WIDTH = ['playing', 'streaming', 'notReady'];
const SIZES = {xSmall: 12, small: 16, medium: 20, big: 28};

export type Presence = 'online' | 'offline';
export type StatusType = Presence | keyof typeof MARKS;
export type StatusSize = keyof typeof SIZES;

const isMark = (type: StatusType): type is keyof typeof MARKS => Object.hasOwn(MARKS, type);

type Props = {type?: StatusType; size?: StatusSize; borderWidth?: number; borderColor?: string};

/** The mark of a presence, a role or an activity. */
export function Status({
  type = 'offline',
  size = 'small',
  borderWidth = 3,
  borderColor = theme.base(themed),
}: Props) {
  if (isMark(type)) {
    const Mark = MARKS[type];
    const border = WITH_BORDER_WIDTH.includes(type) ? {borderWidth} : {};
    return <Mark size={SIZES[size] ?? 0} borderColor={borderColor} {...border} />;
  }
  const side = size === 'medium' ? sizing(5) : sizing(4);
  const fill = (type === 'online' ? premium : secondary).enabled(themed);
  return (
    // The fill lies inside the border, or it would shine through at the edge.
    <View
      style={{
        width: side,
        height: side,
        borderRadius: side / 2,
        borderWidth,
        borderColor,
        overflow: 'hidden',
      }}
    >
      <View style={{flex: 1, borderRadius: side / 2, backgroundColor: fill}} />
    </View>
  );
}
