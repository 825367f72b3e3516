/**
 * Runs the screen benchmark alone, with the settings of the "app" project.
 */
const { projects } = require('../jest.config');

module.exports = {
  ...projects.find(({ displayName }) => displayName === 'app'),
  rootDir: '..',
  testMatch: ['<rootDir>/script/bench-screens.tsx'],
};
