/** The fields that hold something: those whose text is blank are left out. */
export function omitBlank<Fields extends object>(fields: Fields): Partial<Fields> {
  const filled: Partial<Fields> = {};
  for (const name in fields) {
    const value = fields[name];
    if (typeof value !== 'string' || value.trim() !== '') filled[name] = value;
  }
  return filled;
}
