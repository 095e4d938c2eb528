const { TestEnvironment } = require('jest-environment-jsdom');

/** A browser page for the app's code whose requests reach the local server: jsdom itself has no fetch. */
module.exports = class extends TestEnvironment {
  async setup() {
    await super.setup();
    Object.assign(this.global, { fetch, Headers, Request, Response, AbortController, AbortSignal, TextDecoder });
  }
};
