/** Whether a text is a barcode, or the code of a product, rather than a word or a measure. */
export const isCode = (text: string) => /^(?=.*\d)\S{8,}$/.test(text);
