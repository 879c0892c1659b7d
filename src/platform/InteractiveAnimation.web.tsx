import {Rive} from '@rive-app/canvas-single';
import {Asset} from 'expo-asset';
import {type Ref, useEffect, useImperativeHandle, useRef} from 'react';
import {View, type ViewStyle} from 'react-native';
import type {AnimationPlayer} from './InteractiveAnimation';

const STATE_MACHINE = 'State Machine 1';

// Hide the warning that state machine inputs are deprecated. Our animation files use such inputs,
// and Rive still supports them.
Rive.suppressDeprecationWarnings = ['state-machine-inputs'];

interface Props {
  source: number;
  ref?: Ref<AnimationPlayer>;
  style?: ViewStyle;
}

/** Plays a Rive animation, whose inputs can be changed through the ref. */
export function InteractiveAnimation({source, ref, style}: Props) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const player = useRef<Rive>(undefined);
  useEffect(() => {
    if (!canvas.current) return;
    const rive = new Rive({
      canvas: canvas.current,
      src: Asset.fromModule(source).uri,
      stateMachine: STATE_MACHINE,
      autoplay: true,
      onLoad: () => rive.resizeDrawingSurfaceToCanvas(),
    });
    player.current = rive;
    return () => rive.cleanup();
  }, [source]);
  useImperativeHandle(
    ref,
    () => ({
      setInput(name, value) {
        const inputs = player.current?.stateMachineInputs(STATE_MACHINE) ?? [];
        for (const input of inputs) if (input.name === name) input.value = value;
      },
    }),
    [],
  );
  return (
    <View style={style}>
      <canvas ref={canvas} style={{width: '100%', height: '100%'}} />
    </View>
  );
}
