export const HTML = {'Content-Type': 'text/html; charset=utf-8'};

export const escapeHtml = (text: string): string =>
  text.replace(/[&<>"]/g, character => `&#${character.charCodeAt(0)};`);
