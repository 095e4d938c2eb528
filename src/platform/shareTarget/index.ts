import { registerRootComponent, reloadAppAsync } from 'expo';
import { addEventListener } from 'expo-linking';
import { clearSharedPayloads, getResolvedSharedPayloadsAsync, getSharedPayloads } from 'expo-sharing';
import { type ComponentType, createElement, useEffect, useSyncExternalStore } from 'react';
import { BackHandler, Keyboard } from 'react-native';
import { Listeners } from '../common';
import { toPath } from '../files/paths';
import { isShareUrl } from '../linking/schemes';
import { makeClose } from './close';
import { ShareLayer } from './ShareLayer';
import type { SharedItem, ShareTargetModule } from './types';

export type * from './types';

/** The system opens the app for a share as for anything else, so what it was given decides what is drawn. */
export const isSharing: boolean = getSharedPayloads().length > 0;

let latest = 1;
let share = isSharing ? latest : null;
let closeShare = makeCloseOf(latest);
const changed = new Listeners();

function show(next: number | null): void {
  share = next;
  changed.emit();
}

function makeCloseOf(own: number): ShareTargetModule['close'] {
  return makeClose(() => {
    // Something else was shared while this was on its way.
    if (share !== own) return;
    clearSharedPayloads();
    BackHandler.exitApp();
    // Only what a share needs was started. The app itself is there when somebody opens it next.
    if (isSharing) void reloadAppAsync();
    else show(null);
  });
}

function begin(): void {
  Keyboard.dismiss();
  latest += 1;
  closeShare = makeCloseOf(latest);
  show(latest);
}

export const close: ShareTargetModule['close'] = (payload) => closeShare(payload);

export function registerRoots(App: ComponentType, ShareRoot: ComponentType): void {
  const subscribe = (listener: () => void) => {
    const listening = changed.add(listener);
    return () => listening.remove();
  };
  registerRootComponent(function Roots() {
    const open = useSyncExternalStore(subscribe, () => share);
    // An app that is swiped away sometimes goes on without its window. The next share opens one, and no event tells of it.
    useEffect(() => {
      if (share === null && getSharedPayloads().length > 0) begin();
    }, []);
    return createElement(ShareLayer, { App: isSharing ? undefined : App, ShareRoot, share: open });
  });
  addEventListener('url', ({ url }) => {
    if (isShareUrl(url)) begin();
  });
}

export async function data(): Promise<SharedItem[]> {
  const given = getSharedPayloads();
  // The system has told of a share and given nothing that can be read.
  if (given.length === 0) return [{ type: '', value: '' }];
  // Only files have to be brought here first; of an address the system would load the page.
  // Text files are called "text" too, so the address tells.
  const isText = given.every(({ value }) => !/^(content|file):\/\//.test(value));
  if (isText) return given.map(({ value }) => ({ type: 'text/plain', value }));
  const files = await getResolvedSharedPayloadsAsync();
  return files.map(({ contentUri, contentMimeType, mimeType }) => {
    const type = contentMimeType ?? mimeType ?? '';
    // "text/plain" stands for a piece of text, never for a file, and the other for a file of any kind.
    const tells = type !== 'text/plain' && type !== '*/*';
    return { type: tells ? type : '', value: toPath(decodeURIComponent(contentUri ?? '')) };
  });
}
