/** Lets the browser read the start's code in several pieces at once, ahead of what only later screens share. */
import { readFileSync, rmSync, writeFileSync } from 'node:fs';

const pieceLength = 300_000;
const scriptTag = (name: string) => new RegExp(`<script src="([^"]*/${name}-[^"]*)\\.js" defer></script>`);

const page = readFileSync('dist/index.html', 'utf8');
const [shared = ''] = scriptTag('__common').exec(page) ?? [];
const [start, path] = scriptTag('index').exec(page) ?? [];
if (!start || !path) throw new Error("dist/index.html doesn't load the start's code as expected.");

const pieces = [''];
// Each module is defined on a line of its own; the last lines run the app.
for (const part of readFileSync(`dist${path}.js`, 'utf8').split(/^(?=__d\()/m)) {
  if ((pieces.at(-1) ?? '').length > pieceLength) pieces.push('');
  pieces[pieces.length - 1] += part;
}
const tags = pieces.map((piece, index) => {
  writeFileSync(`dist${path}.${index}.js`, piece);
  return `<script src="${path}.${index}.js" defer></script>`;
});
rmSync(`dist${path}.js`);
writeFileSync('dist/index.html', page.replace(shared, '').replace(start, `${tags.join('')}${shared}`));
