/**
 * A table by the keys of an enumeration. The service learns new keys before every phone has the new app: what is looked
 * up under such a key is made of it by `entryFor`. `in`, `Object.keys` and the like know the table's own keys alone.
 */
export const openTable = <Key extends string, Entry>(
  entryFor: (key: string) => Entry,
  table: Record<Key, Entry>,
): Record<Key, Entry> =>
  new Proxy(table, {
    get: (known, key) => (typeof key === 'symbol' || key in known ? Reflect.get(known, key) : entryFor(key)),
  });

/** What people call the keys of an enumeration. One that has no label yet stands as it came. */
export const labelled = <Key extends string>(labels: Record<Key, string>) => openTable((key) => key, labels);

/** The actions and steps offered by the service that the app knows how to take. */
export const knownTo = <Key extends string>(table: Record<Key, unknown>, keys: readonly Key[]) =>
  keys.filter((key) => key in table);
