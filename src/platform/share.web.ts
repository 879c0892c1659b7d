import type {ShareResult} from './share';

/** Copies the link instead if the browser has no share dialog. */
export async function shareLink(url: string, title = url): Promise<ShareResult> {
  if (!navigator.share) {
    await navigator.clipboard.writeText(url);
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
