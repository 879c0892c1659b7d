import {type ComponentProps, isValidElement, type ReactElement, type ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {useGapEnd} from '#/core/device/useGapEnd';
import {sharedMessages} from '#/l10n/sharedMessages';
import EmptyState from '#/ui/states/EmptyState';
import {chooseAbsence, type Loading, reload, reloadQuietly} from './loading';
import {PlaceholderRows} from './PlaceholderRows';

export interface FrameProps {
  loading: Loading;
  /** What an `EmptyState` says when the answer holds nothing, or an element in its place. */
  empty?: ComponentProps<typeof EmptyState> | ReactElement;
  /** In the place of the usual rows. */
  placeholder?: ReactNode;
}

/** Stands where content is not, or not yet. */
export function Absence({loading, empty, placeholder}: FrameProps) {
  const {formatMessage} = useIntl();
  const absence = chooseAbsence(loading);
  // What failed, or has begun, without a network is asked for again once there is one.
  useGapEnd(() => {
    if (absence === 'failed' || absence === 'placeholder') reloadQuietly(loading);
  });

  switch (absence) {
    case 'placeholder':
      return placeholder === undefined ? <PlaceholderRows /> : placeholder;
    case 'failed':
      return (
        <EmptyState
          title={formatMessage(sharedMessages.somethingWentWrong)}
          primaryButton={{
            title: formatMessage(sharedMessages.retry),
            onPress: () => reload(loading),
          }}
        />
      );
    case 'gone':
      return <EmptyState title={formatMessage(sharedMessages.noLongerAvailable)} />;
    case 'empty':
      return !empty || isValidElement(empty) ? empty : <EmptyState {...empty} />;
    case 'idle':
      return null;
  }
}

export interface LoadedProps<Data> extends FrameProps {
  data: Data | null | undefined;
  children: (data: Data) => ReactNode;
}

/** A part of a screen that is loaded. What it has shown stays when a later attempt fails. */
export function Loaded<Data>({data, children, ...frame}: LoadedProps<Data>) {
  const isAbsent = data === undefined || data === null || (Array.isArray(data) && !data.length);
  return isAbsent ? <Absence {...frame} /> : children(data);
}
