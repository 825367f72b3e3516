/** The contracts are plain TypeScript and run without the app's native set-up. */
const contracts = {
  displayName: 'contracts',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/src/domain/**/*.test.ts'],
  transform: { '\\.[jt]sx?$': ['babel-jest', { caller: { name: 'metro', bundler: 'metro', platform: 'android' } }] },
};

module.exports = { projects: [contracts] };
