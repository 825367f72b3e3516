import { turkishLowerCase } from '@/lib';

/** Warehouses and their locations are found by code and name. */
export function isFoundBy(search: string) {
  const text = turkishLowerCase(search.trim());
  return ({ code, name }: { code: string; name: string }) =>
    turkishLowerCase(`${code} ${name}`).includes(text);
}
