import * as layout from './tree';
import type { Component } from './types';

const screens = (...ids: string[]): Component[] => ids.map((id) => ({ name: id, id }));
const tabs = (...ids: string[]) =>
  layout.setRoot(
    layout.emptyTree,
    layout.makeRoot(
      ids.map((id) => layout.makeStack(screens(id))),
      'TABS',
    ),
  );
const modal = (tree: layout.Tree, ids: string[], covers = true) =>
  layout.showModal(tree, layout.makeStack(screens(...ids), covers));
const push = (tree: layout.Tree, onId: string, id: string) =>
  layout.push(tree, onId, layout.makeScreen({ name: id, id })) ?? tree;

/** "a b | c" = tab with a and b, modal with c. */
const drawn = (tree: layout.Tree) =>
  [...(tree.root?.stacks.slice(tree.root.selected, tree.root.selected + 1) ?? []), ...tree.modals]
    .map((stack) => stack.screens.map(({ id }) => id).join(' '))
    .join(' | ');

test('commands mean the newest screen of an id', () => {
  const home = tabs('Board', 'Search');
  const twice = push(push(home, 'Board', 'Detail'), 'Detail', 'Detail');
  const deep = push(push(twice, 'Detail', 'Rate'), 'Rate', 'Rate');
  const overSearch = modal(layout.selectTab(home, 1), ['Search']);
  const cases: [string, layout.Tree | null, string | null][] = [
    ['pop takes the last', layout.pop(twice, 'Detail'), 'Board Detail'],
    ['pop of a root', layout.pop(home, 'Board'), null],
    ['popTo goes to the nearest below the top', layout.popTo(deep, 'Detail'), 'Board Detail Detail'],
    ['popTo with the same id on top', layout.popTo(deep, 'Rate'), 'Board Detail Detail Rate'],
    ['popTo looks at the shown stack only', layout.popTo(modal(deep, ['M']), 'Detail'), null],
    ['popToRoot', layout.popToRoot(deep, 'Rate'), 'Board'],
    ['popToRoot on a root', layout.popToRoot(home, 'Board'), 'Board'],
    ['push prefers the modal', push(overSearch, 'Search', 'X'), 'Search | Search X'],
    ['dismissModal closes what was pushed in it', layout.dismissModal(push(overSearch, 'Search', 'X'), 'X'), 'Search'],
    ['dismissModal of a screen in no modal', layout.dismissModal(overSearch, 'Board'), null],
    ['dismissModal below another', layout.dismissModal(modal(overSearch, ['M']), 'Search'), 'Search | M'],
    ['an id that is not shown', layout.push(home, 'Gone', layout.makeScreen({ name: 'X' })), null],
  ];
  for (const [name, tree, expected] of cases) expect([name, tree && drawn(tree)]).toEqual([name, expected]);
});

test('an overlay replaces the older one of its id and outlives a new root', () => {
  const alert = () => layout.makeScreen({ name: 'Alert', id: 'Alert' }, 'overlay');
  const first = layout.showOverlay(tabs('Board'), alert());
  const second = layout.showOverlay(first, alert());
  expect(layout.changes(first, second)).toEqual({ disappeared: first.overlays, appeared: second.overlays });
  expect(layout.setRoot(modal(second, ['M']), layout.makeRoot([layout.makeStack(screens('Login'))]))).toMatchObject({
    modals: [],
    overlays: second.overlays,
  });
});

// A small generator, so that a failure can be repeated.
function random(seed: number) {
  let state = seed;
  return (below: number) => {
    state = (state * 48271) % 2147483647;
    return state % below;
  };
}

const sorted = (numbers: number[], direction: 1 | -1) =>
  numbers.every((value, index) => index === 0 || (value - (numbers[index - 1] ?? 0)) * direction > 0);

/** Runs random commands as the app would hear of them; answers the first thing that is out of order. */
function findFault(seed: number): string | undefined {
  const next = random(seed);
  const name = () => ['A', 'B', 'C'][next(3)] ?? 'A';
  const onScreen = new Set<number>();
  const history: string[] = [];
  // The app's own bookkeeping: each id once, the newest first.
  let shownIds: string[] = [];
  let tree = layout.emptyTree;

  for (let step = 0; step < 14; step += 1) {
    const command = step === 0 ? 8 : next(9);
    const id = name();
    const before = tree;
    tree =
      [
        () => push(before, id, name()),
        () => layout.pop(before, id),
        () => layout.popTo(before, id),
        () => layout.popToRoot(before, id),
        () => modal(before, [name()], next(2) === 0),
        () => layout.dismissModal(before, id),
        () => layout.dismissAllModals(before),
        () => layout.selectTab(before, next(3)),
        () => layout.setRoot(before, tabs('A', 'B', 'C').root ?? layout.makeRoot([])),
      ][command]?.() ?? before;
    history.push(`${command}${id}`);
    const fault = (what: string) => `${what} (seed ${seed}: ${history.join(' ')})`;
    // Navigation empties its lists now and then.
    if (next(6) === 0) shownIds = [];

    const { disappeared, appeared } = layout.changes(before, tree);
    const was = layout.visibleScreens(before).map(({ key }) => key);
    const is = layout.visibleScreens(tree).map(({ key }) => key);
    const places = (nodes: layout.ScreenNode[], keys: number[]) => nodes.map(({ key }) => keys.indexOf(key));
    if (!sorted(places(disappeared, was), -1)) return fault('disappeared, but not topmost first');
    if (!sorted(places(appeared, is), 1)) return fault('appeared, but not lowest first');
    for (const screen of disappeared) {
      if (!onScreen.delete(screen.key)) return fault('disappeared without having appeared');
      const index = shownIds.indexOf(screen.id);
      if (index >= 0) shownIds.splice(index, 1);
    }
    for (const screen of appeared) {
      onScreen.add(screen.key);
      shownIds = [screen.id, ...shownIds.filter((other) => other !== screen.id)];
    }
    if (onScreen.size !== is.length || !is.every((key) => onScreen.has(key))) return fault('the events miss a screen');
    const top = layout.visibleScreens(tree).at(-1)?.id;
    if (tree !== before && shownIds[0] !== top) return fault(`${shownIds[0]} is held to be on top, not ${top}`);
  }
  return undefined;
}

test('after any commands, whoever keeps the newest id that appeared has the topmost screen', () => {
  for (let seed = 1; seed <= 3000; seed += 1) expect(findFault(seed)).toBeUndefined();
});
