import {type Ref, useImperativeHandle, useRef} from 'react';
import type {ViewStyle} from 'react-native';
import Rive, {type RiveRef} from 'rive-react-native';

/** What answers to the inputs of an animation; its editor calls it so. */
const STATE_MACHINE = 'State Machine 1';

export interface AnimationPlayer {
  setInput(name: string, value: number | boolean): void;
}

interface Props {
  /** A file of the app. */
  source: number;
  ref?: Ref<AnimationPlayer>;
  style?: ViewStyle;
}

/** Plays an animation that changes with its inputs. */
export function InteractiveAnimation({source, ref, style}: Props) {
  const player = useRef<RiveRef>(null);
  useImperativeHandle(
    ref,
    () => ({setInput: (name, value) => player.current?.setInputState(STATE_MACHINE, name, value)}),
    [],
  );
  return <Rive ref={player} source={source} stateMachineName={STATE_MACHINE} style={style} />;
}
