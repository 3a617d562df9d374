// Without it the safe-area provider renders nothing.
jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);
// The phone's push service is missing here as in a browser, and the packages fail without it at import.
jest.mock('../src/platform/notifications', () => require('../src/platform/notifications.web'));
// Every screen reports what is done on it, which would drown what the tests have to say.
jest.mock('../src/platform/analytics', () => ({ logUsageEvent: () => {}, logAppEvent: () => {} }));
