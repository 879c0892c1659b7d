import type {ShareResult} from './share';

const copyListeners = new Set<() => void>();

/** Calls the listener each time that a link was copied because the browser has no share dialog. */
export function onLinkCopied(listener: () => void): () => void {
  copyListeners.add(listener);
  return () => copyListeners.delete(listener);
}

/** Copies the link instead if the browser has no share dialog. */
export async function shareLink(url: string, title = url): Promise<ShareResult> {
  if (!navigator.share) {
    await navigator.clipboard.writeText(url);
    for (const notify of copyListeners) notify();
    return {isDismissed: false, activity: 'CopyToPasteboard'};
  }
  try {
    await navigator.share({title, url});
    return {isDismissed: false};
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return {isDismissed: true};
    throw error;
  }
}
