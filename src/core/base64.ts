import {Base64} from 'js-base64';

/** Encodes the text's UTF-8 bytes as standard Base64. */
export function encodeBase64(text: string): string {
  return Base64.encode(text);
}

export function decodeBase64(text: string): string {
  return Base64.decode(text);
}
