import { createContext, use } from 'react';
import { turkishLowerCase, turkishUpperCase } from '@/lib';

/** The name of the card around a control. */
export const RecordNameContext = createContext<string | undefined>(undefined);

/** Names a button within a card by the card's record, as the card names its own. */
export function useSpokenAction() {
  const name = use(RecordNameContext);
  return (label: string) => spokenAction(label, name);
}

/** "Düzenle" of "Ada Mimarlık" is "Ada Mimarlık düzenle". Abbreviations such as PDF keep their capitals. */
export function spokenAction(label: string, name?: string): string {
  if (!name) return label;
  const words = label.split(' ').map((word) => {
    const isAbbreviation = word.length > 1 && word === turkishUpperCase(word);
    return isAbbreviation ? word : turkishLowerCase(word);
  });
  return [name, ...words].join(' ');
}
