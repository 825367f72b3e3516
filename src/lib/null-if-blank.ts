/** What an optional text field sends: the trimmed text, or null for none. */
export const nullIfBlank = (text: string) => text.trim() || null;
