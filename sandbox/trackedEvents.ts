import {readdirSync} from 'node:fs';
import {join} from 'node:path';
import {Root, type Type} from 'protobufjs';

const FOLDER = join(__dirname, '../src/analytics/schema');
const schemas = readdirSync(FOLDER).filter(file => file.endsWith('.proto'));
const schema = new Root().loadSync(
  schemas.map(file => join(FOLDER, file)),
  {keepCase: true},
);

/** Decodes a Protobuf message from the app's tracker. Fields without a value are omitted. */
export function decodeEvent(type: string, bytes: Uint8Array): Record<string, unknown> {
  const message: Type = schema.lookupType(type);
  return message.toObject(message.decode(bytes), {longs: Number, enums: String});
}
