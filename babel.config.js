const { splitImports } = require('./direct-imports');

// Stops at what React Compiler can't read: it would skip the component, which then draws anew at each key pressed.
const reactCompiler = { panicThreshold: 'all_errors' };

module.exports = (api) => ({
  presets: [['babel-preset-expo', { 'react-compiler': reactCompiler }]],
  plugins: api.env('production') ? [splitImports] : [],
});
