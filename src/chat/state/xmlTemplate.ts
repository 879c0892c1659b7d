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

/**
 * Reverses `xmlEscape`. All escapes are replaced in a single pass, because otherwise "&amp;lt;"
 * would become "<" instead of "&lt;".
 */
export const xmlUnescape = (text: string): string =>
  text.replace(/&(?:amp|lt|gt|apos|quot);/g, name => UNESCAPES[name] as string);

/** Whether a boolean attribute is true. It is false if it is missing, "false", "no", "0" or "". */
export const isTrueAttribute = (flag: string | undefined): boolean =>
  flag !== undefined && !/^(false|no|0|)$/i.test(flag);

/**
 * Characters that XML forbids, such as control characters and unpaired surrogates. The server
 * closes the connection if it receives one of them.
 */
const INVALID_XML_CHARACTERS = /[^\t\n\r\u0020-\ud7ff\ue000-\ufffd\u{10000}-\u{10ffff}]/gu;

/**
 * Removes forbidden characters, and converts line breaks as an XML parser does. Otherwise the
 * receivers' text could have a different length, and the positions of mentions would be wrong.
 */
export const sanitizeXmlText = (text: string): string =>
  text.replace(INVALID_XML_CHARACTERS, '').replace(/\r\n?/g, '\n');

/** A part of a stanza that is already escaped. */
export interface Markup {
  readonly markup: string;
}

/** False, null, undefined and empty lists are rendered as nothing. */
type TemplateValue = string | number | Markup | readonly Markup[] | false | null | undefined;

const removeLineBreaks = (text: string) => text.replace(/\n\s*/g, '');

function toMarkup(value: TemplateValue): string {
  if (value === undefined || value === null || value === false) return '';
  if (typeof value !== 'object') return removeLineBreaks(xmlEscape(sanitizeXmlText(String(value))));
  return 'markup' in value ? value.markup : value.map(toMarkup).join('');
}

/** Creates a part of a stanza. Values are escaped, and line breaks and indentation are removed. */
export function xml(template: TemplateStringsArray, ...values: TemplateValue[]): Markup {
  return {
    markup: template
      .map((text, index) => removeLineBreaks(text) + toMarkup(values[index]))
      .join(''),
  };
}

/** Creates a complete stanza in a single line. */
export const stanza = (template: TemplateStringsArray, ...values: TemplateValue[]): string =>
  xml(template, ...values).markup.trim();

/** Escapes a text that a user wrote. Unlike in `xml`, its line breaks and indentation are kept. */
export const xmlBodyText = (text: string): Markup => ({markup: xmlEscape(sanitizeXmlText(text))});

/** Returns an attribute with a leading space, or nothing if the value is missing. */
export const xmlAttribute = (name: string, value: string | number | null | undefined) =>
  !!value && xml` ${name}='${value}'`;
