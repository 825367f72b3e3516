import { shapeOf } from './choices';

/** Whether a stored record is written anew as a whole, or gets changes alone. */
export type Edits = 'whole' | 'changes';

/**
 * The request with its texts as the contract takes them. Blank ones are left out of a new record, and null where that
 * empties a field of a stored one; contracts that read them as none by themselves get them as they are. Numbers go
 * without the zeros with which the service has stored them.
 */
export function fitTexts(request: unknown, schema: object, edits?: Edits): unknown {
  if (typeof request === 'string')
    return request.trim() === '' ? noneOf(schema, edits) : withoutZeros(request, schema);
  const contract = unwrapped(schema);
  const line = Reflect.get(contract, 'element');
  if (Array.isArray(request))
    // The lines of a stored record are written anew with it.
    return line ? request.map((entry) => fitTexts(entry, line)) : request;
  const shape = shapeOf(contract);
  if (typeof request !== 'object' || request === null) return request;
  return Object.fromEntries(
    Object.entries(request).map(([name, value]) => [
      name,
      shape[name] ? fitTexts(value, shape[name], edits) : value,
    ]),
  );
}

/** What an optional, nullable or defaulted part of a contract is about. */
const unwrapped = (schema: object): object => {
  const { innerType } = Object(Reflect.get(schema, 'def'));
  return innerType ? unwrapped(innerType) : schema;
};

function noneOf(schema: object, edits?: Edits): '' | null | undefined {
  const readsAsNone = (sent: unknown) => {
    const { success, data } = Object(schema).safeParse(sent);
    return success && (data ?? null) === null;
  };
  if (readsAsNone('')) return '';
  if (edits && readsAsNone(null)) return null;
  if (edits !== 'changes' && readsAsNone(undefined)) return undefined;
  return readsAsNone(null) ? null : '';
}

/** "3.000000" as "3", where the contract is one of numbers and takes fewer decimals. */
function withoutZeros(text: string, schema: object): string {
  const [, short] = /^(-?\d+(?:\.\d*[1-9])?)\.?0*$/.exec(text) ?? [];
  const takes = (sent: string) => Object(schema).safeParse(sent).success;
  return short && takes('1.5') && !takes(text) ? short : text;
}
