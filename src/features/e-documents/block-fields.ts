export type BlockProps<Name extends string> = {
  value: Readonly<Record<Name, string>>;
  onChange: (value: Record<Name, string>) => void;
  errorOf: (name: Name) => string | undefined;
  /** What is wrong with the block as a whole. */
  error?: string;
};

/** Binds the text fields of a block that only one type of e-document has. */
export const blockFields =
  <Name extends string>({ value, onChange, errorOf }: BlockProps<Name>) =>
  (name: Name, clean = (text: string) => text) => ({
    value: value[name],
    onChange: (text: string) => onChange({ ...value, [name]: clean(text) }),
    error: errorOf(name),
  });

/** Keeps the digits of what is typed or pasted, which may have points between them. */
export const digits = (length: number) => (text: string) => text.replace(/\D/g, '').slice(0, length);
