import { callSafely, exposeTesting, type Fn, Listeners, type Off, PlatformError } from '../common';
import { draw, refresh, sendButton, type Transition, whenMounted } from './drawing';
import { mergeOptions as merge } from './options';
import { baseOptions, missingComponent, registerComponent, requireComponent } from './registry';
import * as layout from './tree';
import type { Component, Layout, Motion, Options, Shown, Stack, TabSelected } from './types';

let tree = layout.emptyTree;
/** What was merged later, by the key of a screen, or of the root for the options of all tabs. */
const merged = new Map<number, Options>();
/** The options of each screen as it was last drawn. */
const drawnWith = new Map<number, Options>();
let menuOpen = false;

const launched = new Listeners();
const appeared = new Listeners<[Shown]>();
const disappeared = new Listeners<[Shown]>();
const tabPressed = new Listeners<[{ tabIndex: number }]>();
const tabSelected = new Listeners<[TabSelected]>();

let hasLaunched = false;

/** Called by the host whenever it has been drawn for the first time. */
export function launch(): void {
  hasLaunched = true;
  launched.emit();
}

/** The system has closed the window, and the app goes on without one. What it showed does not come back with the next. */
export function closeWindow(): void {
  change(layout.emptyTree);
  void drawn();
}

export function onAppLaunched(listener: Fn): Off {
  const off = launched.add(listener);
  if (hasLaunched) callSafely(listener);
  return off;
}

export const onAppeared = (listener: (event: Shown) => void) => appeared.add(listener);
export const onDisappeared = (listener: (event: Shown) => void) => disappeared.add(listener);
export const onTabPressed = (listener: (event: { tabIndex: number }) => void) => tabPressed.add(listener);
export const onTabSelected = (listener: (event: TabSelected) => void) => tabSelected.add(listener);

// A listener may give a command of its own: its events wait until those of the first are through.
const events: Fn[] = [];
let emitting = false;

function emit(...next: Fn[]): void {
  events.push(...next);
  if (emitting) return;
  emitting = true;
  for (let event = events.shift(); event; event = events.shift()) event();
  emitting = false;
}

function change(next: layout.Tree): void {
  const changed = layout.changes(tree, next);
  tree = next;
  emit(
    ...changed.disappeared.map((node) => () => disappeared.emit(shown(node))),
    ...changed.appeared.map((node) => () => appeared.emit(shown(node))),
  );
}

const shown = ({ id, component, kind }: layout.ScreenNode): Shown => ({
  componentId: id,
  componentName: component.name,
  kind,
});

function found(next: layout.Tree | null, id: string): layout.Tree {
  if (!next) throw new PlatformError('notShown', `"${id}" is not shown, or there is nothing below it.`);
  return next;
}

async function drawn(transition?: Transition): Promise<void> {
  await draw(tree, transition);
  const keys = new Set([...layout.allNodes(tree), ...(tree.root ? [tree.root] : [])].map(({ key }) => key));
  for (const known of [merged, drawnWith]) for (const key of known.keys()) if (!keys.has(key)) known.delete(key);
}

// --- Options

/**
 * Defaults, the component's static options, those it was opened with, later merges. The same record as before when
 * nothing has changed, so that the screen need not be drawn again.
 */
export function optionsOf(node: layout.ScreenNode): Options {
  const given = merge(merge(baseOptions(node.component.name), node.component.options), merged.get(node.key));
  const options = merge(drawnWith.get(node.key) ?? given, given);
  drawnWith.set(node.key, options);
  return options;
}

export function tabsOptions(): Options {
  return (tree.root && merged.get(tree.root.key)) ?? {};
}

function mergeInto(key: number, options: Options): void {
  const before = merged.get(key) ?? {};
  const after = merge(before, options);
  if (after === before) return;
  merged.set(key, after);
  refresh();
}

export function mergeOptions(id: string, options: Options): void {
  const { bottomTab, ...others } = options;
  const { root } = tree;
  if (root?.tabsId === id) {
    const { currentTabIndex, ...bottomTabs } = options.bottomTabs ?? {};
    mergeInto(root.key, { bottomTabs });
    if (options.sideMenu) showMenu(options.sideMenu);
    if (currentTabIndex !== undefined) selectTab(currentTabIndex);
    return;
  }
  // The tab keeps its id's dot and icon even while an overlay or a modal has the same id.
  const tab = root?.stacks.find((stack) => stack.screens[0]?.id === id)?.screens[0];
  if (bottomTab && tab) mergeInto(tab.key, { bottomTab });
  const node = layout.findScreen(tree, id) ?? tree.overlays.find((overlay) => overlay.id === id);
  if (!node) return;
  mergeInto(node.key, others);
  if (others.sideMenu) showMenu(others.sideMenu);
}

// --- Opening

/** Asks for the code of a screen; a name that nobody knows stops the command before anything changes. */
function need(component: Component | undefined): Promise<void> | undefined {
  if (!component) return undefined;
  const code = requireComponent(component.name);
  if (!code) throw missingComponent(component.name);
  return code === 'ready' ? undefined : code;
}

/** The screen holds its place while its code is on the way, and leaves again if that fails. */
async function opened(node: layout.ScreenNode | undefined, code: Promise<void> | undefined, transition?: Transition) {
  const drawing = drawn(transition);
  try {
    await code;
  } catch (error) {
    const next = node ? layout.removeScreen(tree, node.key) : tree;
    if (next !== tree) {
      change(next);
      await drawn();
    }
    throw error;
  }
  await drawing;
  if (node) await whenMounted(node.key);
}

export async function setRoot(next: Layout): Promise<void> {
  const stacks = 'stack' in next ? [next] : next.bottomTabs.children;
  if (stacks.length === 0 || stacks.some(({ stack }) => stack.length === 0)) {
    throw new PlatformError('missing', 'A root needs at least one screen in each stack.');
  }
  const code = need(stacks[0]?.stack.at(-1));
  const nodes = stacks.map(({ stack }) => layout.makeStack(stack));
  const root = 'stack' in next ? layout.makeRoot(nodes) : layout.makeRoot(nodes, next.bottomTabs.id, next.leftMenu);
  menuOpen = false;
  change(layout.setRoot(tree, root));
  await opened(nodes[0]?.screens.at(-1), code);
}

export async function push(onId: string, component: Component): Promise<void> {
  const node = layout.makeScreen(component);
  const next = found(layout.push(tree, onId, node), onId);
  const code = need(component);
  change(next);
  await opened(node, code, { key: node.key, motion: optionsOf(node).animations?.push ?? slideIn(40, 200) });
}

export async function updateProps(id: string, passProps: object): Promise<void> {
  change(found(layout.updateProps(tree, id, passProps), id));
  await drawn();
}

export const isOpen = (id: string): boolean => layout.findStack(tree, id) !== undefined;

export async function showModal({ stack }: Stack): Promise<void> {
  const top = stack.at(-1);
  const code = need(top);
  if (!top) throw new PlatformError('missing', 'A modal needs a screen.');
  const { modalPresentationStyle } = merge(baseOptions(top.name), top.options);
  const modal = layout.makeStack(stack, modalPresentationStyle !== 'overCurrentContext');
  const node = modal.screens.at(-1);
  change(layout.showModal(tree, modal));
  const motion = node && optionsOf(node).animations?.showModal;
  await opened(node, code, node && { key: node.key, motion: motion ?? slideIn(160, 250) });
}

export async function showOverlay(component: Component): Promise<void> {
  const code = need(component);
  const node = layout.makeScreen(component, 'overlay');
  change(layout.showOverlay(tree, node));
  await opened(node, code);
}

// --- Closing

function leave(next: layout.Tree, motionOf: (options: Options) => Motion): Promise<void> {
  if (next === tree) return Promise.resolve();
  const top = layout.visibleScreens(tree).at(-1);
  const stays = layout.allNodes(next).some((node) => node === top);
  const transition = top && !stays ? { key: top.key, motion: motionOf(optionsOf(top)) } : undefined;
  change(next);
  return drawn(transition);
}

const popMotion = (options: Options) => options.animations?.pop ?? slideOut(40, 150);

export async function pop(id: string): Promise<void> {
  await leave(found(layout.pop(tree, id), id), popMotion);
}

export async function popTo(id: string): Promise<void> {
  await leave(found(layout.popTo(tree, id), id), popMotion);
}

export async function popToRoot(id: string): Promise<void> {
  await leave(found(layout.popToRoot(tree, id), id), popMotion);
}

const dismissMotion = (given?: Options) => (own: Options) =>
  given?.animations?.dismissModal ?? own.animations?.dismissModal ?? slideOut(160, 200);

export async function dismissModal(id: string, options?: Options): Promise<void> {
  await leave(found(layout.dismissModal(tree, id), id), dismissMotion(options));
}

export async function dismissAllModals(options?: Options): Promise<void> {
  await leave(layout.dismissAllModals(tree), dismissMotion(options));
}

/** Closes one screen wherever it stands, and nothing when it has gone: another one may have its id by now. */
export async function close(key: number): Promise<void> {
  const isModal = tree.modals.some(({ screens }) => screens.length === 1 && screens[0]?.key === key);
  await leave(layout.removeScreen(tree, key), isModal ? dismissMotion() : popMotion);
}

export async function dismissOverlay(id: string): Promise<void> {
  change(found(layout.dismissOverlay(tree, id), id));
  await drawn();
}

/** What opens can be seen from its first frame on: on a slow phone the next one takes a while. */
const slideIn = (distance: number, duration: number): Motion => ({
  alpha: { from: 0.5, to: 1, duration },
  translationY: { from: distance, to: 0, duration },
});

const slideOut = (distance: number, duration: number): Motion => ({
  alpha: { from: 1, to: 0, duration },
  translationY: { from: 0, to: distance, duration },
});

// --- Tabs, drawer, back

export function pressTab(index: number): void {
  emit(() => tabPressed.emit({ tabIndex: index }));
  selectTab(index);
}

function selectTab(index: number): void {
  const unselectedTabIndex = tree.root?.selected ?? 0;
  const next = layout.selectTab(tree, index);
  if (next === tree) return;
  change(next);
  emit(() => tabSelected.emit({ selectedTabIndex: index, unselectedTabIndex }));
  void drawn();
}

export const isMenuOpen = () => menuOpen;

export function showMenu({ left }: NonNullable<Options['sideMenu']>): void {
  if (!tree.root?.menu || left?.visible === undefined) return;
  const top = layout.shownStack(tree)?.screens.at(-1);
  const enabled = left.enabled ?? (top && optionsOf(top).sideMenu?.left?.enabled) ?? true;
  menuOpen = left.visible && enabled;
  refresh();
}

/** False when there is nothing left to close: the system may then leave the app. */
export function goBack(): boolean {
  if (menuOpen) {
    showMenu({ left: { visible: false } });
    return true;
  }
  const stack = layout.shownStack(tree);
  const top = stack?.screens.at(-1);
  if (!stack || !top) return false;
  if (stack.screens.length > 1) {
    void leave(found(layout.pop(tree, top.id), top.id), popMotion);
  } else if (!tree.modals.includes(stack)) {
    return false;
  } else if (optionsOf(top).hardwareBack === 'screen') {
    sendButton(top.key, 'backPress');
  } else {
    void leave(found(layout.dismissModal(tree, top.id), top.id), dismissMotion());
  }
  return true;
}

// --- Sizes

export const barHeights = { portrait: 64, landscape: 46, bottomTabs: 56 };

export const testing = exposeTesting('navigation', {
  open: async (name: string, passProps?: object): Promise<void> => {
    const top = layout.visibleScreens(tree).at(-1);
    await push(top?.id ?? '', { name, id: name, passProps, options: { bottomTabs: { visible: false } } });
  },
  relaunch: (): void => launched.emit(),
  ids: (): string[] => [...layout.visibleScreens(tree), ...tree.overlays].map(({ id }) => id),
  commands: {
    registerComponent,
    setRoot,
    push,
    pop,
    popTo,
    popToRoot,
    showModal,
    dismissModal,
    dismissAllModals,
    showOverlay,
    dismissOverlay,
    mergeOptions,
    onAppeared,
    onDisappeared,
    onTabPressed,
    onTabSelected,
  },
});
