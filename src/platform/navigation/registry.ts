import { Listeners, PlatformError } from '../common';
import { meetNewVersion } from './new-version';
import { mergeOptions } from './options';
import { fetchParts } from './parts';
import type { BareComponent, LazyRegistrator, Options, ScreenComponent } from './types';

type Registered = { component: ScreenComponent; options: Options };

const registered = new Map<string, Registered>();
const loading = new Map<string, Promise<void>>();
let lazyRegistrator: LazyRegistrator | undefined;
let defaultOptions: Options = {};

/** Tells the host that a screen's code has come. */
export const registryChanged = new Listeners();

export function registerComponent(name: string, wrapped: ScreenComponent, bare?: BareComponent): void {
  registered.set(name, { component: wrapped, options: (bare ?? wrapped).options ?? {} });
  registryChanged.emit();
}

export function setLazyRegistrator(load: LazyRegistrator): void {
  lazyRegistrator = load;
}

export function setDefaultOptions(options: Options): void {
  defaultOptions = options;
  registryChanged.emit();
}

export function getRegistered(name: string): Registered | undefined {
  return registered.get(name);
}

/** Defaults, then what the component itself says. */
export function baseOptions(name: string): Options {
  return mergeOptions(defaultOptions, registered.get(name)?.options);
}

/**
 * Answers undefined when nobody knows the name, and a promise while its code is on the way. A name is asked for once;
 * after a failure the next opening may try again.
 */
export function requireComponent(name: string): Promise<void> | 'ready' | undefined {
  if (registered.has(name)) return 'ready';
  const underway = loading.get(name);
  if (underway) return underway;
  const load = lazyRegistrator?.(name);
  if (!load) return undefined;
  const promise = load
    .then(async ({ component, options }) => {
      await fetchParts();
      registered.set(name, { component, options: options ?? component.options ?? {} });
      registryChanged.emit();
    })
    .catch(async (error: unknown) => {
      console.warn(`The screen "${name}" could not be loaded.`, error);
      const reason = (await meetNewVersion()) ? 'outdated' : 'network';
      throw new PlatformError(reason, `The screen "${name}" could not be loaded.`);
    })
    .finally(() => loading.delete(name));
  loading.set(name, promise);
  return promise;
}

export function missingComponent(name: string): PlatformError {
  return new PlatformError('missing', `No screen is registered as "${name}".`);
}
