/** What an optional text field sends: the trimmed text, or null for none. */
export const nullIfBlank = (text: string) => text.trim() || null;

/** The same for several fields at once. */
export function nullBlanks<Fields extends { [Name in keyof Fields]: string }>(fields: Fields) {
  const texts: { [Name in keyof Fields]: string | null } = { ...fields };
  for (const name in texts) texts[name] = nullIfBlank(fields[name]);
  return texts;
}
