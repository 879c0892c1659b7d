import {type Ref, useImperativeHandle, useRef} from 'react';
import type {ViewStyle} from 'react-native';
import Rive, {type RiveRef} from 'rive-react-native';

/** The part of an animation that reacts to inputs. Rive's editor gives it this name by default. */
const STATE_MACHINE = 'State Machine 1';

export interface AnimationPlayer {
  setInput(name: string, value: number | boolean): void;
}

interface Props {
  /** A Rive file that ships with the app, as returned by `require`. */
  source: number;
  ref?: Ref<AnimationPlayer>;
  style?: ViewStyle;
}

/** Plays a Rive animation, whose inputs can be changed through the ref. */
export function InteractiveAnimation({source, ref, style}: Props) {
  const player = useRef<RiveRef>(null);
  useImperativeHandle(
    ref,
    () => ({setInput: (name, value) => player.current?.setInputState(STATE_MACHINE, name, value)}),
    [],
  );
  return <Rive ref={player} source={source} stateMachineName={STATE_MACHINE} style={style} />;
}
