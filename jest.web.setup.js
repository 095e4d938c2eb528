jest.mock('expo-font', () => ({ loadAsync: async () => {}, isLoaded: () => true, useFonts: () => [true, null] }));
// Nothing is painted here.
jest.mock('@/platform/painting', () => ({
  afterPainting: (task) => task(),
  whenIdle: (task) => task(),
}));
