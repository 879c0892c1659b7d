import {type ComponentProps, isValidElement, type ReactElement, type ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {useOnResume} from '#/core/device/useOnResume';
import {sharedMessages} from '#/l10n/sharedMessages';
import EmptyState from '#/ui/states/EmptyState';
import {getFallbackType, type LoadingState, refetch, refetchInBackground} from './loadingState';
import {PlaceholderRows} from './PlaceholderRows';

export interface ContentFallbackProps {
  loading: LoadingState;
  /** What an `EmptyState` says when the answer holds nothing, or an element in its place. */
  empty?: ComponentProps<typeof EmptyState> | ReactElement;
  /** In the place of the usual rows. */
  placeholder?: ReactNode;
}

/** Stands where content is not, or not yet. */
export function ContentFallback({loading, empty, placeholder}: ContentFallbackProps) {
  const {formatMessage} = useIntl();
  const fallbackType = getFallbackType(loading);
  // What failed, or has begun, without a network is asked for again once there is one.
  useOnResume(() => {
    if (fallbackType === 'failed' || fallbackType === 'placeholder') refetchInBackground(loading);
  });

  switch (fallbackType) {
    case 'placeholder':
      return placeholder === undefined ? <PlaceholderRows /> : placeholder;
    case 'failed':
      return (
        <EmptyState
          title={formatMessage(sharedMessages.somethingWentWrong)}
          primaryButton={{
            title: formatMessage(sharedMessages.retry),
            onPress: () => refetch(loading),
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

export interface AsyncContentProps<Data> extends ContentFallbackProps {
  data: Data | null | undefined;
  children: (data: Data) => ReactNode;
}

/** A part of a screen that is loaded. What it has shown stays when a later attempt fails. */
export function AsyncContent<Data>({data, children, ...fallbackProps}: AsyncContentProps<Data>) {
  const isEmpty = data === undefined || data === null || (Array.isArray(data) && !data.length);
  return isEmpty ? <ContentFallback {...fallbackProps} /> : children(data);
}
