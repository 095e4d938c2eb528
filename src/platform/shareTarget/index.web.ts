import { registerRootComponent } from 'expo';
import { type ComponentType, createElement } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { exposeTesting, isRecord, testingAtLoad } from '../common';
import { makeClose } from './close';
import type { SharedItem, ShareTargetTesting } from './types';

export type * from './types';

export const isSharing: boolean = location.pathname === '/share';

let root: Root | null = null;
let items = readItems(testingAtLoad('shareTarget').items);
let ended: 'posted' | 'cancelled' | null = null;

function readItems(given: unknown): SharedItem[] {
  const list: unknown[] = Array.isArray(given) ? given : [];
  return list.filter(isRecord).map(({ type, value }) => ({ type: String(type), value: String(value) }));
}

export function registerRoots(App: ComponentType, ShareRoot: ComponentType): void {
  const element = document.getElementById('root');
  if (!isSharing || !element) {
    registerRootComponent(App);
    return;
  }
  root = createRoot(element);
  root.render(createElement(ShareRoot));
}

export async function data(): Promise<SharedItem[]> {
  return items;
}

export const close = makeClose((outcome) => {
  ended = outcome;
  root?.unmount();
  // Only a page that another one has opened can go by itself; any other stays empty.
  window.close();
});

export const testing: ShareTargetTesting = exposeTesting('shareTarget', {
  items(next: SharedItem[]) {
    items = next;
  },
  outcome: () => ended,
});
