export type LegalDocumentKey = 'privacy' | 'kvkk' | 'terms' | 'deletion';

/** `path` is the document's page on the public site. */
export type LegalDocument = { key: LegalDocumentKey; label: string; path: string };

export const LEGAL_DOCUMENTS: readonly LegalDocument[] = [
  { key: 'privacy', label: 'Gizlilik Politikası', path: '/gizlilik' },
  { key: 'kvkk', label: 'KVKK Aydınlatma Metni', path: '/kvkk' },
  { key: 'terms', label: 'Kullanım Koşulları', path: '/kullanim-kosullari' },
  { key: 'deletion', label: 'Hesap ve Veri Silme', path: '/hesap-silme' },
];

/** The public web site. An app built for another address passes that one to `legalUrl`. */
export const PUBLIC_SITE_URL = 'https://kelvora.example';

export const SUPPORT_URL = `${PUBLIC_SITE_URL}/iletisim`;

export function legalUrl(key: LegalDocumentKey, site = PUBLIC_SITE_URL): string {
  const document = LEGAL_DOCUMENTS.find((candidate) => candidate.key === key);
  if (!document) throw new Error(`No legal document "${key}"`);
  return site.replace(/\/$/, '') + document.path;
}
