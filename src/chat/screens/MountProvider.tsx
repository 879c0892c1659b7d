import {type ComponentType, createContext, type ReactNode, use, useId} from 'react';

const MountContext = createContext('');

/** Tells this chat from others that a host may have mounted beside it. */
export function MountProvider({children}: {children: ReactNode}) {
  return <MountContext value={useId()}>{children}</MountContext>;
}

/** Gives a screen the id of the mount that it stands in. */
export const injectContext = <Props extends object>(
  Screen: ComponentType<Props & {mountId: string}>,
) =>
  function ScreenWithMountId(props: Props) {
    return <Screen {...props} mountId={use(MountContext)} />;
  };
