// These packages ship only ES modules.
const transformIgnorePatterns = require('jest-expo/web/jest-preset').transformIgnorePatterns.map((pattern) =>
  pattern.replace('(?!', '(?!@preeternal|intl-messageformat|@formatjs|html-entities|react-redux|'),
);

// Screens load with import(), which the phone's test environment does not know.
const { transform } = require('jest-expo/android/jest-preset');
const SCRIPTS = '\\.[jt]sx?$';
const [babel, options] = transform[SCRIPTS];
const withImports = [babel, { ...options, plugins: ['@babel/plugin-transform-dynamic-import'] }];

module.exports = {
  projects: [
    {
      displayName: 'web',
      preset: 'jest-expo/web',
      transformIgnorePatterns,
      setupFiles: ['<rootDir>/jest.web.setup.js'],
      testMatch: ['<rootDir>/src/**/*.test.ts?(x)'],
      testPathIgnorePatterns: ['\\.native\\.test\\.'],
    },
    {
      displayName: 'android',
      preset: 'jest-expo/android',
      transform: { ...transform, [SCRIPTS]: withImports },
      transformIgnorePatterns,
      setupFiles: ['react-native-gesture-handler/jestSetup'],
      testMatch: ['<rootDir>/src/**/*.native.test.ts?(x)'],
    },
    {
      displayName: 'server',
      testEnvironment: 'node',
      moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
      testMatch: ['<rootDir>/server/**/*.test.ts'],
    },
  ],
};
