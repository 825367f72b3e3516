/**
 * A path of the API with its ids encoded: apiPath`products/${id}/files`. Ids come from
 * routes and scanned codes, and must not be able to name another path.
 */
export function apiPath(parts: TemplateStringsArray, ...ids: string[]): string {
  return String.raw({ raw: parts }, ...ids.map(pathSegment));
}

function pathSegment(id: string): string {
  if (id === '' || id === '.' || id === '..') throw new Error('Geçersiz kayıt kimliği.');
  return encodeURIComponent(id);
}
