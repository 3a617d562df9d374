// Keep Node's fetch: the one of Expo calls a native module, which is a stub in tests.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

const [ignore, ...rest] = require('jest-expo/jest-preset').transformIgnorePatterns;

module.exports = {
  // The first test of a cold run also compiles the packages that it draws with.
  testTimeout: 30_000,
  preset: 'jest-expo/android',
  setupFiles: ['<rootDir>/test/setup.js'],
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/test/**/*.test.{ts,tsx}'],
  // The icons' files end in .mjs, which the preset leaves as it is.
  transform: { '\\.mjs$': 'babel-jest' },
  // These packages ship ES modules for React Native, so they must be compiled.
  transformIgnorePatterns: [
    ignore.replace('(?!(', '(?!(react-redux|@reduxjs|redux|immer|reselect|@noble|lucide-react-native|'),
    ...rest,
  ],
};
