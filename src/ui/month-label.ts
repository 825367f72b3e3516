let monthFormat: Intl.DateTimeFormat | undefined;

/** The short name of a "YYYY-MM" month, such as "Oca 24". */
export function monthLabel(month: string): string {
  monthFormat ??= new Intl.DateTimeFormat('tr-TR', { month: 'short', year: '2-digit', timeZone: 'UTC' });
  return monthFormat.format(new Date(`${month}-01`));
}
