import {useReadAgain} from '#/core/device/useReadAgain';
import type {RequestOptions} from '#/core/requests/types';

/**
 * For what pushes keep current and a held answer will do for at first. A binding that takes none reads
 * again by itself. Of both, what is covered does so once it is in front again.
 */
export function useAfterGap(
  revalidate: (options: RequestOptions) => unknown,
  options?: {failures?: number},
): void {
  useReadAgain(revalidate, options);
}
