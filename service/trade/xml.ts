import { SaxesParser } from 'saxes';
import { invalid } from '../http';

/** An element by its name without the prefix. */
export type XmlElement = {
  name: string;
  attributes: Record<string, string>;
  text: string;
  children: XmlElement[];
};

const unreadable = () => invalid('XML okunamadı. Dosyanın e-Fatura XML’i olduğundan emin olun.');

/**
 * Reads XML that comes from outside. It may define nothing of its own, so that no entity of it can
 * grow without end or lead to a file or an address.
 */
export function readXml(xml: string): XmlElement {
  const document: XmlElement = { name: '', attributes: {}, text: '', children: [] };
  const open = [document];
  const parser = new SaxesParser();
  const addText = (text: string) => {
    const element = open.at(-1);
    if (element) element.text += text;
  };
  parser.on('doctype', () => {
    throw unreadable();
  });
  parser.on('opentag', ({ name, attributes }) => {
    const element = { name: name.replace(/^.*:/, ''), attributes, text: '', children: [] };
    open.at(-1)?.children.push(element);
    open.push(element);
  });
  parser.on('closetag', () => void open.pop());
  parser.on('text', addText);
  parser.on('cdata', addText);
  try {
    parser.write(xml).close();
  } catch {
    throw unreadable();
  }
  const [root] = document.children;
  if (!root) throw unreadable();
  return root;
}

/** The elements below another that a path such as "Party/PartyName" leads to. */
export const elementsAt = (element: XmlElement, path: string): XmlElement[] =>
  path
    .split('/')
    .reduce(
      (found, name) => found.flatMap(({ children }) => children.filter((child) => child.name === name)),
      [element],
    );

/** The text of the first of them; empty where there is none. */
export const textAt = (element: XmlElement, path: string) => elementsAt(element, path)[0]?.text.trim() ?? '';

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** A text as it stands inside an element or an attribute. */
export const escapeXml = (text: string) => text.replace(/[&<>"]/g, (sign) => entities[sign] ?? sign);
