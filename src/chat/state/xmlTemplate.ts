const ESCAPES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  "'": '&apos;',
  '"': '&quot;',
};
const UNESCAPES = Object.fromEntries(Object.entries(ESCAPES).map(([sign, name]) => [name, sign]));

export const xmlEscape = (text: string): string =>
  text.replace(/[&<>'"]/g, sign => ESCAPES[sign] as string);

/** The inverse of `xmlEscape`. One pass, so that a typed "&lt;" comes back as typed. */
export const xmlUnescape = (text: string): string =>
  text.replace(/&(?:amp|lt|gt|apos|quot);/g, name => UNESCAPES[name] as string);

/** Whether a stanza's attribute says yes, in whatever word. */
export const isTrueAttribute = (flag: string | undefined): boolean =>
  flag !== undefined && !/^(false|no|0|)$/i.test(flag);

/** Control characters and halves of surrogate pairs: a server closes the stream on one of them. */
const INVALID_XML_CHARACTERS = /[^\t\n\r\u0020-\ud7ff\ue000-\ufffd\u{10000}-\u{10ffff}]/gu;

/** A text as its receivers will read it: an XML reader knows one kind of line break. */
export const sanitizeXmlText = (text: string): string =>
  text.replace(INVALID_XML_CHARACTERS, '').replace(/\r\n?/g, '\n');

/** A piece of a stanza that is escaped already. */
export interface Markup {
  readonly markup: string;
}

/** Nothing, false and an empty list leave nothing behind. */
type TemplateValue = string | number | Markup | readonly Markup[] | false | null | undefined;

const removeLineBreaks = (text: string) => text.replace(/\n\s*/g, '');

function toMarkup(value: TemplateValue): string {
  if (value === undefined || value === null || value === false) return '';
  if (typeof value !== 'object') return removeLineBreaks(xmlEscape(sanitizeXmlText(String(value))));
  return 'markup' in value ? value.markup : value.map(toMarkup).join('');
}

/** A piece of a stanza, written over as many lines as reads well. Every value is escaped. */
export function xml(template: TemplateStringsArray, ...values: TemplateValue[]): Markup {
  return {
    markup: template
      .map((text, index) => removeLineBreaks(text) + toMarkup(values[index]))
      .join(''),
  };
}

/** A whole stanza, as the one line that goes on the wire. */
export const stanza = (template: TemplateStringsArray, ...values: TemplateValue[]): string =>
  xml(template, ...values).markup.trim();

/** What somebody wrote: escaped, with its line breaks and blanks kept. */
export const xmlBodyText = (text: string): Markup => ({markup: xmlEscape(sanitizeXmlText(text))});

/** An attribute with the blank before it, or nothing without a value. */
export const xmlAttribute = (name: string, value: string | number | null | undefined) =>
  !!value && xml` ${name}='${value}'`;
