type Person = { fullName?: string; firstName?: string; lastName?: string };

/** Somebody's name, of which some lists tell the parts and others the whole. */
export const personName = ({ fullName, firstName, lastName }: Person) =>
  fullName || [firstName, lastName].filter(Boolean).join(' ');
