/**
 * Screens import from the index of a layer, such as `@/ui`. Built as written, the first page would
 * bring all of a layer with it, as an index needs every file that it names. So a build asks for each
 * name by itself (`@/ui#Button`), and finds the one file that it stands in.
 */
const { existsSync, readFileSync } = require('node:fs');
const { resolve } = require('node:path');

const layers = resolve(__dirname, 'src');
const indexes = /^@\/(ui|domain|data|lib|design-system)$/;

/** For Babel: splits what a file takes from an index into one import or export for each name. */
const splitImports = ({ types: t }) => {
  const split = (node) => {
    const layer = node.source?.value;
    if (!indexes.test(layer)) return node;
    const from = (name) => t.stringLiteral(`${layer}#${name}`);
    if (t.isExportNamedDeclaration(node)) {
      return node.specifiers.map((one) => t.exportNamedDeclaration(null, [one], from(one.local.name)));
    }
    if (t.isImportDeclaration(node) && node.specifiers.every((one) => t.isImportSpecifier(one))) {
      return node.specifiers.map((one) => t.importDeclaration([one], from(one.imported.name)));
    }
    return node;
  };
  return {
    visitor: {
      Program: {
        // At the end, when types have left the imports.
        exit(program) {
          program.node.body = program.node.body.flatMap(split);
        },
      },
    },
  };
};

const fileOf = (path) =>
  [`${path}.ts`, `${path}.tsx`, `${path}/index.ts`].find((candidate) => existsSync(candidate));

/** The names that a file exports, each with the file that it stands in. */
function exportsOf(file) {
  const code = readFileSync(file, 'utf8');
  const here = file.replace(/\.tsx?$/, '');
  const found = new Map();
  for (const [, name] of code.matchAll(/^export (?:async |abstract )?(?:const|function\*?|class) (\w+)/gm)) {
    found.set(name, here);
  }
  for (const [, names] of code.matchAll(/^export const \{([^}]*)\} =/gm)) {
    for (const [, name] of names.matchAll(/(\w+)\s*(?:,|$)/g)) found.set(name, here);
  }
  for (const [, names, from] of code.matchAll(/^export (\*|\{[^}]*\})(?: from '([^']+)')?;/gm)) {
    const source =
      from && fileOf(from.startsWith('@/') ? resolve(layers, from.slice(2)) : resolve(file, '..', from));
    const behind = source ? exportsOf(source) : new Map();
    if (names === '*') for (const [name, place] of behind) found.set(name, place);
    // What comes from a package, or under another name, stands here.
    else for (const [, name] of names.matchAll(/(\w+)\s*[,}]/g)) found.set(name, behind.get(name) ?? here);
  }
  return found;
}

const known = new Map();

/** For Metro: the file behind `@/ui#Button`. */
function directPath(request) {
  const [, layer, name] = request.match(/\/(ui|domain|data|lib|design-system)#(\w+)$/) ?? [];
  if (!layer) return request;
  if (!known.has(layer)) known.set(layer, exportsOf(resolve(layers, layer, 'index.ts')));
  const place = known.get(layer).get(name);
  if (!place) throw new Error(`direct-imports.js doesn't find where ${name} of @/${layer} stands.`);
  return place;
}

module.exports = { splitImports, directPath };
