/*
 * Links to the legal documents, as a row for menus and panels and as words inside the consent
 * sentence. Both kinds open the page through the same function, which builds the address from the
 * site that the app is set up with.
 */
import { mobileEnv } from '@/data';
import { Linking, StyleSheet, Text, View } from '@/design-system';
import { LEGAL_DOCUMENTS, type LegalDocumentKey, legalUrl } from '@/domain';
import { kitStyles, linkColor, MIN_TOUCH, s } from '@/ui';

const openDocument = (key: LegalDocumentKey) => Linking.openURL(legalUrl(key, mobileEnv.siteUrl));

/**
 * The deletion page is not among the defaults; whoever needs it asks for it by `include`.
 */
const signInDocuments: readonly LegalDocumentKey[] = ['privacy', 'kvkk', 'terms'];

/** Links to the legal pages of the public site. */
export function LegalLinks({ include = signInDocuments }: { include?: readonly LegalDocumentKey[] }) {
  // `include` just filters: order and labels come from `LEGAL_DOCUMENTS`.
  return (
    <View role="menu" style={styles.links}>
      {LEGAL_DOCUMENTS.filter(({ key }) => include.includes(key)).map(({ key, label }) => (
        <Text key={key} role="link" onPress={() => openDocument(key)} style={[kitStyles.muted, styles.link]}>
          {label}
        </Text>
      ))}
    </View>
  );
}

/**
 * A `Text` inside a `Text`, so that the link wraps with its sentence.
 */
function InlineLink({ document, children }: { document: LegalDocumentKey; children: string }) {
  return (
    <Text role="link" onPress={() => openDocument(document)} style={styles.inlineLink}>
      {children}
    </Text>
  );
}

/** What somebody agrees to by signing up. */
export function LegalConsentText() {
  return (
    <Text style={kitStyles.muted}>
      <InlineLink document="terms">Kullanım Koşulları</InlineLink>
      ’nı ve <InlineLink document="privacy">Gizlilik Politikası</InlineLink>
      ’nı okudum, kabul ediyorum; <InlineLink document="kvkk">KVKK Aydınlatma Metni</InlineLink>
      ’ni okudum.
    </Text>
  );
}

/**
 * The tall line gives a link in the row its touch height; inside a sentence it would pull the
 * lines apart.
 */
const styles = StyleSheet.create({
  links: { columnGap: s.lg, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  link: { lineHeight: MIN_TOUCH, textDecorationLine: 'underline' },
  inlineLink: { color: linkColor, textDecorationLine: 'underline' },
});
