import type { ComponentType } from 'react';
import { AppRegistry, BackHandler } from 'react-native';
import { makeClose } from './close';
import type { SharedItem } from './types';

export type * from './types';

// The activity that the system opens for a share, and what it was given, are native code that no published module has.

/** The system names the component to draw, so the app's own root is never in the way. */
export const isSharing: boolean = false;

export function registerShareRoot(root: ComponentType): void {
  AppRegistry.registerComponent('CorvaneShare', () => root);
}

export async function data(): Promise<SharedItem[]> {
  return [];
}

export const close = makeClose(() => BackHandler.exitApp());
