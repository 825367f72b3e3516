// As on the phones that the app is for: late in the evening, another zone has another day.
process.env.TZ = 'Europe/Istanbul';
// Every test begins on this day. TEST_TIME=2028-02-29T10:00 npx jest tries another one.
process.env.TEST_TIME ??= '2027-02-10T10:00+03:00';

const aliases = { '^@/(.*)$': '<rootDir>/src/$1' };
const caller = { name: 'metro', bundler: 'metro', platform: 'android' };
const clock = {
  setupFiles: ['<rootDir>/test-clock.ts'],
  fakeTimers: { now: Date.parse(process.env.TEST_TIME) },
};
const transform = { '\\.[jt]sx?$': ['babel-jest', { caller }] };

/** The contracts and helpers are plain TypeScript and run without the app's native set-up. */
const contracts = {
  ...clock,
  displayName: 'contracts',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/src/{domain,lib}/**/*.test.ts'],
  moduleNameMapper: aliases,
  transform,
};

const service = {
  ...clock,
  displayName: 'service',
  testEnvironment: 'node',
  testMatch: ['<rootDir>/service/**/*.test.ts'],
  moduleNameMapper: aliases,
  transform,
};

const app = {
  ...clock,
  displayName: 'app',
  preset: 'jest-expo/android',
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}'],
  testPathIgnorePatterns: ['/node_modules/', '<rootDir>/src/domain/', '<rootDir>/src/lib/'],
  transform: {
    '\\.test\\.tsx?$': ['babel-jest', { caller }],
    // The compiler remembers what a component works out, so only compiled code shows what it forgets to ask anew.
    '\\.[jt]sx?$': ['babel-jest', { caller: { ...caller, supportsReactCompiler: true } }],
  },
  moduleNameMapper: {
    ...aliases,
    // Jest doesn't read the ES modules that the package offers for React Native.
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
  },
  setupFilesAfterEnv: ['<rootDir>/jest.setup.ts'],
};

module.exports = {
  projects: [contracts, service, app],
  // Each file's app leaves something behind in its worker, which would grow past what a machine has.
  workerIdleMemoryLimit: '1GB',
  // A busy machine takes its time, and the first screen of a test file loads the whole app.
  testTimeout: 180_000,
};
