/** The names of an enumeration's values, in the order in which they are offered. */
export type Labels<Key extends string> = { readonly [Value in Key]: string };

/** A label table as options to choose from. */
export function labelOptions<Key extends string>(labels: Labels<Key>) {
  const options: { value: Key; label: string }[] = [];
  for (const value in labels) options.push({ value, label: labels[value] });
  return options;
}
