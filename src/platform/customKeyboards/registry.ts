import type { ComponentType } from 'react';
import { type Fn, Listeners, type Off } from '../common';

// biome-ignore lint/suspicious/noExplicitAny: each keyboard has props of its own, handed over by its host.
type Keyboard = ComponentType<any>;
type Host = { shows(): string | undefined; pick(id: string, payload: unknown): void };

const factories = new Map<string, () => Keyboard>();
const made = new Map<string, Keyboard>();
const resigned = new Listeners();
let hosts: Host[] = [];

export function registerKeyboard(id: string, factory: () => Keyboard): void {
  factories.set(id, factory);
  made.delete(id);
}

/** The same component each time, so that a keyboard keeps its state while its host is drawn again. */
export function keyboardFor(id: string): Keyboard | undefined {
  const component = made.get(id) ?? factories.get(id)?.();
  if (component) made.set(id, component);
  return component;
}

export function addHost(host: Host): Off {
  hosts.push(host);
  return {
    remove() {
      hosts = hosts.filter((other) => other !== host);
    },
  };
}

export function reportPick(id: string, payload: unknown): void {
  hosts.findLast((host) => host.shows() === id)?.pick(id, payload);
}

export function dismissKeyboard(): void {
  resigned.emit();
}

export function onResigned(listener: Fn): Off {
  return resigned.add(listener);
}
