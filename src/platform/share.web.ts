/** Not every browser can share; copying the link is the nearest thing. */
export async function shareLink(url: string, title = url): Promise<void> {
  if (navigator.share) await navigator.share({title, url});
  else await navigator.clipboard.writeText(url);
}
