const randomBelow = (limit: number) => Math.floor(Math.random() * limit);

/** Names something that only this device knows yet. */
export const generateId = (): string =>
  `uid${'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) =>
    (place === 'x' ? randomBelow(16) : 8 + randomBelow(4)).toString(16),
  )}`;
