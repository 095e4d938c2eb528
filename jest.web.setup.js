jest.mock('expo-font', () => ({ loadAsync: async () => {}, isLoaded: () => true, useFonts: () => [true, null] }));
