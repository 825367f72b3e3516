const TYPES = {
  csv: ['text/csv', 'text/comma-separated-values'],
  docx: ['application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  pdf: ['application/pdf'],
  txt: ['text/plain'],
  xls: ['application/vnd.ms-excel'],
  xlsx: ['application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  xml: ['application/xml', 'text/xml'],
};

/** How the name of a file ends that the app takes or makes. */
export type FileEnding = keyof typeof TYPES;

/** All that devices call such files, for a picker. */
export const typesOf = (endings: readonly FileEnding[]): string[] =>
  endings.flatMap((ending) => TYPES[ending]);

const isKnown = (ending: string): ending is FileEnding => Object.hasOwn(TYPES, ending);

/** What the service calls a file of that name, which devices call in ways of their own. */
export function typeOfName(name: string): string | undefined {
  const ending = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
  return isKnown(ending) ? TYPES[ending][0] : undefined;
}
