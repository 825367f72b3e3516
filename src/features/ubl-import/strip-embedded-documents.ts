const heavyTag = /<(\/?)(?:\w+:)?(EmbeddedDocumentBinaryObject|Signature)(?=[\s/>])[^<>]*>/g;

/**
 * The XML of an e-invoice without what makes it heavy and nobody reads: attachments and signatures.
 * It goes through the text once, so that no file keeps the phone busy, however it is made.
 */
export function stripEmbeddedDocuments(xml: string): string {
  const kept: string[] = [];
  let end = 0;
  let open: { name?: string; start: number } | undefined;
  for (const { 0: tag, 1: slash, 2: name, index } of xml.matchAll(heavyTag)) {
    const isEnd = slash === '/';
    const isWhole = tag.endsWith('/>');
    if (open ? !isEnd || name !== open.name : isEnd) continue;
    if (!open && !isWhole) {
      open = { name, start: index };
      continue;
    }
    kept.push(xml.slice(end, open?.start ?? index));
    end = index + tag.length;
    open = undefined;
  }
  return kept.join('') + xml.slice(end);
}
