import {type ComponentType, createContext, type ReactNode, use, useId} from 'react';

const MountContext = createContext('');

/** Provides an id for this chat, because an app that embeds the chat can show several at once. */
export function MountProvider({children}: {children: ReactNode}) {
  return <MountContext value={useId()}>{children}</MountContext>;
}

/** Adds the id from `MountProvider` to a screen's props. */
export const injectContext = <Props extends object>(
  Screen: ComponentType<Props & {mountId: string}>,
) =>
  function ScreenWithMountId(props: Props) {
    return <Screen {...props} mountId={use(MountContext)} />;
  };
