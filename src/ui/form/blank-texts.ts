import { shapeOf } from './choices';

/** Whether a stored record is written anew as a whole, or gets changes alone. */
export type Edits = 'whole' | 'changes';

/**
 * The request with its blank texts as the contract has none: left out of a new record, and null where that empties
 * a field of a stored one. Contracts that read them as none by themselves get them as they are.
 */
export function withoutBlankTexts(request: unknown, schema: object, edits?: Edits): unknown {
  if (typeof request === 'string') return request.trim() === '' ? noneOf(schema, edits) : request;
  const contract = unwrapped(schema);
  const line = Reflect.get(contract, 'element');
  if (Array.isArray(request))
    // The lines of a stored record are written anew with it.
    return line ? request.map((entry) => withoutBlankTexts(entry, line)) : request;
  const shape = shapeOf(contract);
  if (typeof request !== 'object' || request === null) return request;
  return Object.fromEntries(
    Object.entries(request).map(([name, value]) => [
      name,
      shape[name] ? withoutBlankTexts(value, shape[name], edits) : value,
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
