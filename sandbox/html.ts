export const HTML = {'Content-Type': 'text/html; charset=utf-8'};

export const escapeHtml = (text: string): string =>
  text.replace(/[&<>"]/g, character => `&#${character.charCodeAt(0)};`);

/** Returns the start of a page. Without an icon, browsers would request one that doesn't exist. */
export const renderPageStart = (title: string): string => `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title><link rel="icon" href="data:,">`;
