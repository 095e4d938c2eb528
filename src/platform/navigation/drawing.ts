import { callSafely, type Fn, type Off } from '../common';
import { type Moving, prepareMotion } from './motion';
import { allNodes, emptyTree, type ScreenNode, type Tree, visibleScreens } from './tree';
import type { Motion, ScreenHandlers } from './types';

// The tree changes inside a command; drawing follows here, one change after the other.

/** One screen or overlay as the host draws it. */
export type Placed = { node: ScreenNode; z: number };

export type Scene = {
  tree: Tree;
  /** In the order in which they came, so that the host never moves a mounted view in the page. */
  placed: Placed[];
  /** Keys that are drawn; during a transition also those that leave or are being covered. */
  seen: ReadonlySet<number>;
  /** Keys that take touches. */
  live: ReadonlySet<number>;
  moving?: { key: number; style: Moving['style'] };
};

export type Transition = { key: number; motion: Motion };

type Step = { tree: Tree; transition?: Transition; done: Fn };

const none: ReadonlySet<number> = new Set();
let scene: Scene = { tree: emptyTree, placed: [], seen: none, live: none };
let version = 0;
let refreshing = false;
const subscribers = new Set<Fn>();

let attached = false;
let reducedMotion = false;
const queue: Step[] = [];
let running = false;
let commits: { version: number; done: Fn }[] = [];

const mounted = new Set<number>();
const mountWaiters = new Map<number, Fn[]>();
const appeared = new Set<number>();
const handlers = new Map<number, Set<{ current: ScreenHandlers }>>();
const idleTasks = new Set<Fn>();

// --- What the host reads and reports

export const getScene = () => scene;
export const getVersion = () => version;

export function subscribe(listener: Fn): Fn {
  subscribers.add(listener);
  return () => subscribers.delete(listener);
}

/** Draws again soon. May be called while something is being drawn. */
export function refresh(): void {
  if (refreshing) return;
  refreshing = true;
  queueMicrotask(() => {
    refreshing = false;
    redraw();
  });
}

function redraw(): void {
  version += 1;
  for (const subscriber of subscribers) subscriber();
}

/** Without a host nothing is drawn, and every step counts as done at once. */
export function attachHost(): Fn {
  attached = true;
  return () => {
    attached = false;
    mounted.clear();
    appeared.clear();
    settle(Number.POSITIVE_INFINITY);
    for (const key of [...mountWaiters.keys()]) releaseWaiters(key);
  };
}

export function setReducedMotion(on: boolean): void {
  reducedMotion = on;
}

/** The host has drawn this version, with everything in it mounted. */
export function settle(drawn: number): void {
  const done = commits.filter((commit) => commit.version <= drawn);
  commits = commits.filter((commit) => commit.version > drawn);
  for (const commit of done) commit.done();
}

export function contentMounted(key: number): Fn {
  mounted.add(key);
  // A screen whose code came late appears now; the others when their step says so.
  if (commits.length === 0) tellAppearance();
  releaseWaiters(key);
  return () => {
    mounted.delete(key);
  };
}

export function addHandlers(key: number, entry: { current: ScreenHandlers }): Fn {
  const entries = handlers.get(key) ?? new Set();
  handlers.set(key, entries.add(entry));
  return () => {
    entries.delete(entry);
    if (entries.size === 0) handlers.delete(key);
  };
}

export function sendButton(key: number, buttonId: string): void {
  tell(key, (screen) => screen.navigationButtonPressed?.({ buttonId }));
}

function tell(key: number, call: (screen: ScreenHandlers) => void): void {
  for (const entry of [...(handlers.get(key) ?? [])]) callSafely(call, entry.current);
}

// --- What the commands ask for

/** Resolves when the change is drawn, its transition has ended and what left is unmounted. */
export function draw(tree: Tree, transition?: Transition): Promise<void> {
  return new Promise((done) => {
    queue.push({ tree, transition, done });
    if (!running) {
      running = true;
      // After the call, so that commands given together are seen together.
      queueMicrotask(run);
    }
  });
}

/** Resolves once the screen itself is there, or has left before it came. */
export function whenMounted(key: number): Promise<void> {
  if (!attached || mounted.has(key) || !scene.placed.some(({ node }) => node.key === key)) return Promise.resolve();
  return new Promise((resolve) => {
    mountWaiters.set(key, [...(mountWaiters.get(key) ?? []), resolve]);
  });
}

function releaseWaiters(key: number): void {
  const waiters = mountWaiters.get(key) ?? [];
  mountWaiters.delete(key);
  for (const resolve of waiters) resolve();
}

/** Runs the task once no change is being drawn, at most 500 ms later. */
export function afterInteractions(task: Fn): Off {
  const runTask = () => {
    if (!idleTasks.delete(runTask)) return;
    clearTimeout(latest);
    callSafely(task);
  };
  const latest = setTimeout(runTask, 500);
  idleTasks.add(runTask);
  setTimeout(runIdleTasks);
  return {
    remove: () => {
      idleTasks.delete(runTask);
      clearTimeout(latest);
    },
  };
}

function runIdleTasks(): void {
  if (running) return;
  for (const task of [...idleTasks]) task();
}

// --- One change after the other

async function run(): Promise<void> {
  for (let step = queue.shift(); step; step = queue.shift()) {
    await drawStep(step);
    step.done();
  }
  // The covered screens of a new root wait until the first one has been drawn.
  const waiting = allNodes(scene.tree).filter((node) => node !== scene.tree.root?.menu);
  if (waiting.length > scene.placed.length) {
    scene = { ...scene, placed: place(scene.tree, new Set(waiting.map((node) => node.key))) };
    redraw();
  }
  running = false;
  // A task waits for this; one that draws again starts the next round.
  if (queue.length > 0) {
    running = true;
    queueMicrotask(run);
  } else {
    runIdleTasks();
  }
}

async function drawStep({ tree, transition }: Step): Promise<void> {
  const before = scene;
  const live = new Set([...visibleScreens(tree), ...tree.overlays].map((node) => node.key));
  const kept = new Set([...before.placed.map(({ node }) => node.key), ...live]);
  const placed = place(tree, kept);
  const staying = new Set(placed.map(({ node }) => node.key));
  const leaving = before.placed.filter(({ node }) => !staying.has(node.key));

  // A change that waits behind this one would only be held up.
  const duration = attached && !reducedMotion && queue.length === 0 ? getDuration(transition?.motion) : 0;
  const move = transition && duration > 0 ? prepareMotion(transition.motion, duration) : undefined;
  scene = {
    tree,
    placed: [...placed, ...leaving].sort((a, b) => a.node.key - b.node.key),
    seen: new Set([...before.live, ...live]),
    live,
    moving: move && transition && { key: transition.key, style: move.style },
  };
  await committed();
  tellAppearance();
  await move?.run();

  scene = { tree, placed, seen: live, live };
  await committed();
  tellAppearance();
  for (const { node } of leaving) releaseWaiters(node.key);
}

function committed(): Promise<void> {
  if (!attached) {
    redraw();
    return Promise.resolve();
  }
  return new Promise((done) => {
    commits.push({ version: version + 1, done });
    redraw();
  });
}

function tellAppearance(): void {
  const visible = scene.placed.filter(({ node }) => scene.live.has(node.key)).sort((a, b) => a.z - b.z);
  for (const key of [...appeared].reverse()) {
    if (scene.live.has(key)) continue;
    appeared.delete(key);
    tell(key, (screen) => screen.screenDidDisappear?.());
  }
  for (const { node } of visible) {
    if (appeared.has(node.key) || !mounted.has(node.key)) continue;
    appeared.add(node.key);
    tell(node.key, (screen) => screen.screenDidAppear?.());
  }
}

// The tab bar and the drawer lie between the root's screens and the modals.
export const layers = { tabBar: 1000, menu: 1500, modal: 2000, overlay: 1_000_000 };

function place(tree: Tree, keys: ReadonlySet<number>): Placed[] {
  const placed: Placed[] = [];
  const add = (nodes: readonly ScreenNode[], from: number) => {
    nodes.forEach((node, index) => {
      if (keys.has(node.key)) placed.push({ node, z: from + index });
    });
  };
  for (const stack of tree.root?.stacks ?? []) add(stack.screens, 0);
  tree.modals.forEach((stack, index) => {
    add(stack.screens, layers.modal + index * 100);
  });
  add(tree.overlays, layers.overlay);
  return placed.sort((a, b) => a.node.key - b.node.key);
}

const getDuration = ({ enabled, alpha, translationY }: Motion = {}): number =>
  enabled === false ? 0 : Math.max(alpha?.duration ?? 0, translationY?.duration ?? 0);
