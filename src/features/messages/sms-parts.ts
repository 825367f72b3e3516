/** The letters that fit into a short message as they are. With any other, each part holds less than half. */
const gsmText = /^[\n\r -~€£¥èéùìòÇØøÅåΔ_ΦΓΛΩΠΨΣΘΞÆæßÉÄÖÑÜ§¿äöñüà]*$/;

/** How many messages a text is charged as. */
export function smsParts(text: string): { length: number; parts: number } {
  const { length } = text;
  const [single, part] = gsmText.test(text) ? [160, 153] : [70, 67];
  return { length, parts: length <= single ? 1 : Math.ceil(length / part) };
}
