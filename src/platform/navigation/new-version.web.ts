import { mayLeave } from '../leaving';

const RELOADED_FOR = 'reloadedFor';

/** The names of the app's scripts change with their content. */
const scriptsOf = (page: Document): string =>
  Array.from(page.querySelectorAll('script[src^="/_expo/"]'), (script) => script.getAttribute('src')).join();

const ownScripts = scriptsOf(document);

async function findNewScripts(): Promise<string | undefined> {
  const answer = await fetch('/', { cache: 'no-store' });
  if (!answer.ok) return undefined;
  const scripts = scriptsOf(new DOMParser().parseFromString(await answer.text(), 'text/html'));
  return scripts && scripts !== ownScripts ? scripts : undefined;
}

/**
 * Whether code is missing because the server has a new version of the app by now. The page is then opened anew, unless
 * something would be lost with it. Once for each version: servers may disagree on which one is the newest.
 */
export async function meetNewVersion(): Promise<boolean> {
  const scripts = await findNewScripts().catch(() => undefined);
  if (!scripts) return false;
  if (mayLeave() && sessionStorage.getItem(RELOADED_FOR) !== scripts) {
    sessionStorage.setItem(RELOADED_FOR, scripts);
    location.reload();
    // Nobody is told any more that something has failed.
    await new Promise(() => {});
  }
  return true;
}
