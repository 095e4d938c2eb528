/** The browser moves nothing on a thread of its own and leaves scrolling by touch to the page. */
export const inBrowser = typeof document !== 'undefined';
