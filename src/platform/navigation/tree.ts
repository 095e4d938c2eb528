import type { Component } from './types';

// What is open, as plain data: commands take a tree and give the next one, or null when the id is not shown.
// Screens and stacks keep their key for life, so that the host can tell which of them came and went.

export type ScreenNode = {
  readonly key: number;
  readonly id: string;
  readonly kind: 'screen' | 'overlay';
  readonly component: Component;
};

export type StackNode = {
  readonly key: number;
  readonly screens: readonly ScreenNode[];
  /** False for a transparent modal: what lies below stays visible. */
  readonly covers: boolean;
};

export type RootNode = {
  readonly key: number;
  readonly tabsId?: string;
  readonly stacks: readonly StackNode[];
  readonly selected: number;
  readonly menu?: ScreenNode;
};

export type Tree = {
  readonly root?: RootNode;
  /** Lowest first. */
  readonly modals: readonly StackNode[];
  readonly overlays: readonly ScreenNode[];
};

export const emptyTree: Tree = { modals: [], overlays: [] };

let lastKey = 0;

export function makeScreen(component: Component, kind: ScreenNode['kind'] = 'screen'): ScreenNode {
  lastKey += 1;
  return { key: lastKey, id: component.id ?? `component-${lastKey}`, kind, component };
}

export function makeStack(components: readonly Component[], covers = true): StackNode {
  lastKey += 1;
  return { key: lastKey, screens: components.map((component) => makeScreen(component)), covers };
}

export function makeRoot(stacks: readonly StackNode[], tabsId?: string, menu?: Component): RootNode {
  lastKey += 1;
  return { key: lastKey, tabsId, stacks, selected: 0, menu: menu && makeScreen(menu) };
}

/** The stack that the user is working in: the top modal's, else the selected tab's. */
export function shownStack(tree: Tree): StackNode | undefined {
  return tree.modals.at(-1) ?? tree.root?.stacks[tree.root.selected];
}

/** An id may stand several times; the newest is meant: top modal first, then the selected tab, then the others. */
export function findStack(tree: Tree, id: string): StackNode | undefined {
  const { root } = tree;
  const selected = root?.stacks[root.selected];
  const others = root?.stacks.filter((stack) => stack !== selected) ?? [];
  return [...[...tree.modals].reverse(), ...(selected ? [selected] : []), ...others].find((stack) =>
    stack.screens.some((screen) => screen.id === id),
  );
}

export function findScreen(tree: Tree, id: string): ScreenNode | undefined {
  return findStack(tree, id)?.screens.findLast((screen) => screen.id === id);
}

export function setRoot(tree: Tree, root: RootNode): Tree {
  return { root, modals: [], overlays: tree.overlays };
}

export function push(tree: Tree, onId: string, screen: ScreenNode): Tree | null {
  const stack = findStack(tree, onId);
  return stack ? withScreens(tree, stack, [...stack.screens, screen]) : null;
}

/** The screen stays where it is and gets these inputs besides its others. */
export function updateProps(tree: Tree, id: string, passProps: object): Tree | null {
  const stack = findStack(tree, id);
  const screen = findScreen(tree, id);
  if (!stack || !screen) return null;
  const component = { ...screen.component, passProps: { ...screen.component.passProps, ...passProps } };
  return withScreens(
    tree,
    stack,
    stack.screens.map((other) => (other === screen ? { ...screen, component } : other)),
  );
}

/** The last screen of a stack cannot be popped. */
export function pop(tree: Tree, id: string): Tree | null {
  const stack = findStack(tree, id);
  return stack && stack.screens.length > 1 ? withScreens(tree, stack, stack.screens.slice(0, -1)) : null;
}

export function popTo(tree: Tree, id: string): Tree | null {
  const stack = shownStack(tree);
  if (!stack) return null;
  const below = stack.screens.slice(0, -1).findLastIndex((screen) => screen.id === id);
  if (below >= 0) return withScreens(tree, stack, stack.screens.slice(0, below + 1));
  return stack.screens.at(-1)?.id === id ? tree : null;
}

export function popToRoot(tree: Tree, id: string): Tree | null {
  const stack = findStack(tree, id);
  if (!stack) return null;
  return stack.screens.length > 1 ? withScreens(tree, stack, stack.screens.slice(0, 1)) : tree;
}

export function showModal(tree: Tree, stack: StackNode): Tree {
  return { ...tree, modals: [...tree.modals, stack] };
}

export function dismissModal(tree: Tree, id: string): Tree | null {
  const modal = tree.modals.findLast((stack) => stack.screens.some((screen) => screen.id === id));
  return modal ? { ...tree, modals: tree.modals.filter((stack) => stack !== modal) } : null;
}

export function dismissAllModals(tree: Tree): Tree {
  return tree.modals.length > 0 ? { ...tree, modals: [] } : tree;
}

/** An overlay under an id in use replaces the older one. */
export function showOverlay(tree: Tree, overlay: ScreenNode): Tree {
  return { ...tree, overlays: [...tree.overlays.filter((other) => other.id !== overlay.id), overlay] };
}

export function dismissOverlay(tree: Tree, id: string): Tree | null {
  const overlays = tree.overlays.filter((overlay) => overlay.id !== id);
  return overlays.length < tree.overlays.length ? { ...tree, overlays } : null;
}

export function selectTab(tree: Tree, index: number): Tree {
  const { root } = tree;
  if (!root?.stacks[index] || index === root.selected) return tree;
  return { ...tree, root: { ...root, selected: index } };
}

/** Takes out one screen wherever it stands, as when its code could not be loaded. The root's own screen stays. */
export function removeScreen(tree: Tree, key: number): Tree {
  if (tree.overlays.some((overlay) => overlay.key === key)) {
    return { ...tree, overlays: tree.overlays.filter((overlay) => overlay.key !== key) };
  }
  const holds = (stack: StackNode) => stack.screens.some((screen) => screen.key === key);
  const stack = [...tree.modals, ...(tree.root?.stacks ?? [])].find(holds);
  if (!stack) return tree;
  if (stack.screens.length > 1) {
    return withScreens(
      tree,
      stack,
      stack.screens.filter((screen) => screen.key !== key),
    );
  }
  return tree.modals.includes(stack) ? { ...tree, modals: tree.modals.filter((other) => other !== stack) } : tree;
}

function withScreens(tree: Tree, stack: StackNode, screens: readonly ScreenNode[]): Tree {
  const replace = (other: StackNode) => (other === stack ? { ...stack, screens } : other);
  if (tree.modals.includes(stack)) return { ...tree, modals: tree.modals.map(replace) };
  return tree.root ? { ...tree, root: { ...tree.root, stacks: tree.root.stacks.map(replace) } } : tree;
}

/** The screens that can be seen, lowest first; overlays are not among them. */
export function visibleScreens(tree: Tree): ScreenNode[] {
  const visible: ScreenNode[] = [];
  const stacks = [tree.root?.stacks[tree.root.selected], ...tree.modals];
  for (const stack of stacks) {
    const top = stack?.screens.at(-1);
    if (!stack || !top) continue;
    if (stack.covers) visible.length = 0;
    visible.push(top);
  }
  return visible;
}

export function allNodes(tree: Tree): ScreenNode[] {
  const stacks = [...(tree.root?.stacks ?? []), ...tree.modals];
  return [...stacks.flatMap((stack) => stack.screens), ...(tree.root?.menu ? [tree.root.menu] : []), ...tree.overlays];
}

/**
 * Who disappeared (topmost first) and who appeared (lowest first). Whenever the screens changed, the topmost one
 * ends the list even if it was visible before: who keeps the last id that appeared then always has the right one.
 */
export function changes(before: Tree, after: Tree): { disappeared: ScreenNode[]; appeared: ScreenNode[] } {
  const gone = difference(before.overlays, after.overlays).reverse();
  const come = difference(after.overlays, before.overlays);
  if (before.root === after.root && before.modals === after.modals) return { disappeared: gone, appeared: come };

  const was = visibleScreens(before);
  const is = visibleScreens(after);
  const appeared = difference(is, was);
  const top = is.at(-1);
  if (top && appeared.at(-1)?.key !== top.key) appeared.push(top);
  return { disappeared: [...gone, ...difference(was, is).reverse()], appeared: [...appeared, ...come] };
}

function difference(nodes: readonly ScreenNode[], without: readonly ScreenNode[]): ScreenNode[] {
  const keys = new Set(without.map((node) => node.key));
  return nodes.filter((node) => !keys.has(node.key));
}
