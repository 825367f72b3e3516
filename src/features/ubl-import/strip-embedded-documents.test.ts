/*
 * Checks that attachments and signatures are cut out of an invoice's XML while the text around
 * them stays, and that hostile-looking input doesn't slow this down.
 */
import { stripEmbeddedDocuments } from './strip-embedded-documents';

const binary = 'EmbeddedDocumentBinaryObject';

// Each row holds a title, the XML and what must be left of it.
test.each([
  ['an attachment, whatever its prefixes', `a<cbc:${binary} x="1">QU\nJD</${binary}>b`, 'ab'],
  [
    'a signature with all in it',
    'a<ds:Signature><ds:SignatureValue>x</ds:SignatureValue></ds:Signature>b',
    'ab',
  ],
  ['several, each up to its own end', `a<${binary}>1</${binary}>b<Signature>2</Signature>c`, 'abc'],
  ['an empty element by itself', `a<${binary}/>b<Signature x="1" />c<${binary}>1</${binary}>d`, 'abcd'],
  ['nothing of other names', '<SignatureMethod>x</SignatureMethod>', '<SignatureMethod>x</SignatureMethod>'],
  ['nothing without an end', 'a<Signature>b', 'a<Signature>b'],
])('removes %s', (_, xml, rest) => {
  expect(stripEmbeddedDocuments(xml)).toBe(rest);
});

test('a file made of beginnings alone takes no time', () => {
  // 2.2 million characters without a single ">", so no tag is ever complete and the text must come
  // back unchanged.
  const xml = '<Signature '.repeat(200_000);
  const start = performance.now();
  expect(stripEmbeddedDocuments(xml)).toBe(xml);
  expect(performance.now() - start).toBeLessThan(2000);
});
