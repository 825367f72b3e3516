/**
 * Screens import from the index of a layer, such as `@/ui`. Built as written, the first page would
 * bring all of a layer with it, as an index needs every file that it names. So a build asks for each
 * name by itself (`@/ui#Button`), and finds the one file that it stands in.
 */
const { existsSync, readFileSync } = require('node:fs');
const { resolve } = require('node:path');

const layers = resolve(__dirname, 'src');
const indexes = /^@\/(ui|domain|data|lib|design-system)$/;

/** For Babel: splits an import from an index into one for each name. */
const splitImports = ({ types: t }) => ({
  visitor: {
    Program: {
      // At the end, when types have left the imports.
      exit(program) {
        program.node.body = program.node.body.flatMap((node) =>
          t.isImportDeclaration(node) &&
          indexes.test(node.source.value) &&
          node.specifiers.every((specifier) => t.isImportSpecifier(specifier))
            ? node.specifiers.map((specifier) =>
                t.importDeclaration(
                  [specifier],
                  t.stringLiteral(`${node.source.value}#${specifier.imported.name}`),
                ),
              )
            : node,
        );
      },
    },
  },
});

const withoutExtension = (path) => path.replace(/\.tsx?$/, '');

const fileOf = (path) =>
  [`${path}.ts`, `${path}.tsx`, `${path}/index.ts`].find((candidate) => existsSync(candidate));

/** The names that a file exports, each with the file that it stands in. */
function exportsOf(file) {
  const code = readFileSync(file, 'utf8');
  const found = new Map();
  for (const [, name] of code.matchAll(/^export (?:async |abstract )?(?:const|function\*?|class) (\w+)/gm)) {
    found.set(name, withoutExtension(file));
  }
  for (const [, names] of code.matchAll(/^export const \{([^}]*)\} =/gm)) {
    for (const [, name] of names.matchAll(/(\w+)\s*(?:,|$)/g)) found.set(name, withoutExtension(file));
  }
  for (const [, names, from] of code.matchAll(/^export (\*|\{[^}]*\}) from '([^']+)'/gm)) {
    const source = fileOf(from.startsWith('@/') ? resolve(layers, from.slice(2)) : resolve(file, '..', from));
    for (const [name, place] of source ? exportsOf(source) : []) {
      if (names === '*' || new RegExp(`[{,]\\s*${name}\\s*[,}]`).test(names)) found.set(name, place);
    }
  }
  return found;
}

const known = new Map();

/** For Metro: the file behind `@/ui#Button`; a name that isn't found comes from the index as written. */
function directPath(request) {
  const [, layer, name] = request.match(/\/(ui|domain|data|lib|design-system)#(\w+)$/) ?? [];
  if (!layer) return request;
  const folder = resolve(layers, layer);
  if (!known.has(layer)) known.set(layer, exportsOf(resolve(folder, 'index.ts')));
  return known.get(layer).get(name) ?? folder;
}

module.exports = { splitImports, directPath };
