import {useEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import {RequestStatus} from '#/core/requests/types';
import {getServerError, isNotFound} from '#/core/rest/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {LoadingState} from '#/ui/async/loadingState';
import type {ScrollAnimatedValue} from '#/ui/header/scrolling';
import EmptyState from '#/ui/states/EmptyState';
import {EntityPage} from './EntityPage';

/**
 * Whether the service's last response was a 404. The page must then be replaced, even if the record
 * is still in the store. A 404 of a proxy doesn't count, because it lacks the service's error
 * format.
 */
export function useIsGone({status, error}: LoadingState): boolean {
  const [wasGone, setWasGone] = useState(false);
  // Don't show the deleted record again during a refetch.
  const isGone =
    status === RequestStatus.Loading
      ? wasGone
      : isNotFound(error) && getServerError(error) !== undefined;
  if (isGone !== wasGone) setWasGone(isGone);
  return isGone;
}

/** Replaces the page of a deleted record. `scroll` is the scroll offset of the replaced page. */
export function GonePage({scroll}: {scroll: ScrollAnimatedValue}) {
  const {formatMessage} = useIntl();
  // Otherwise the header would look as if this page were scrolled, too.
  useEffect(() => scroll.set(0), [scroll]);
  return (
    <EntityPage scrollAnimatedValue={scroll}>
      <EmptyState
        title={formatMessage(sharedMessages.noLongerAvailable)}
        style={{flex: 1, justifyContent: 'center'}}
      />
    </EntityPage>
  );
}
