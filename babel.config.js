const { splitImports } = require('./direct-imports');

module.exports = (api) => ({
  presets: ['babel-preset-expo'],
  plugins: api.env('production') ? [splitImports] : [],
});
