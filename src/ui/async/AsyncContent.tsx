import {type ComponentProps, isValidElement, type ReactElement, type ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {useOnResume} from '#/core/device/useOnResume';
import {sharedMessages} from '#/l10n/sharedMessages';
import EmptyState from '#/ui/states/EmptyState';
import {getFallbackType, type LoadingState, refetch, refetchInBackground} from './loadingState';
import {PlaceholderRows} from './PlaceholderRows';

export interface ContentFallbackProps {
  request: LoadingState;
  /** Shown if the response contains no data: the props of an `EmptyState`, or an element. */
  empty?: ComponentProps<typeof EmptyState> | ReactElement;
  /** Replaces the default placeholder rows while the content loads. */
  placeholder?: ReactNode;
}

/** Shown instead of content while it loads, if loading failed, or if there is no data. */
export function ContentFallback({request, empty, placeholder}: ContentFallbackProps) {
  const {formatMessage} = useIntl();
  const fallbackType = getFallbackType(request);
  // Retry after a reconnect if the request failed or hasn't finished.
  useOnResume(() => {
    if (fallbackType === 'failed' || fallbackType === 'placeholder') refetchInBackground(request);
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
            onPress: () => refetch(request),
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

/** Shows loaded data, or a fallback if there is none. Data stays visible if a refetch fails. */
export function AsyncContent<Data>({data, children, ...fallbackProps}: AsyncContentProps<Data>) {
  const isEmpty = data === undefined || data === null || (Array.isArray(data) && !data.length);
  return isEmpty ? <ContentFallback {...fallbackProps} /> : children(data);
}
