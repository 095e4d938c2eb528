import { isRecord } from '../common';
import type { DeviceNotificationPreferences } from './types';

export type * from './types';

// Not among the plain store's keys, which a sign-out clears.
const KEY = 'brevlo-notifications';

type Choices = Pick<DeviceNotificationPreferences, 'selectedUri' | 'shouldBlink' | 'shouldVibrate'>;

/** A sound is a few notes, in hertz. */
const SOUNDS = [
  { name: 'Chime', uri: 'sound:chime', notes: [880, 1175] },
  { name: 'Drop', uri: 'sound:drop', notes: [988, 659] },
  { name: 'Knock', uri: 'sound:knock', notes: [220, 220] },
];

function readChoices(): Choices {
  const choices: unknown = JSON.parse(localStorage.getItem(KEY) ?? '{}');
  const { selectedUri, shouldBlink, shouldVibrate } = isRecord(choices) ? choices : {};
  return {
    selectedUri: typeof selectedUri === 'string' ? selectedUri : null,
    shouldBlink: shouldBlink === true,
    shouldVibrate: shouldVibrate !== false,
  };
}

function choose(change: Partial<Choices>): void {
  localStorage.setItem(KEY, JSON.stringify({ ...readChoices(), ...change }));
}

export async function getPreferences(): Promise<DeviceNotificationPreferences> {
  const sounds = SOUNDS.map(({ name, uri }) => ({ name, uri }));
  return { defaultUri: 'sound:chime', sounds, ...readChoices() };
}

export function setNotificationSound(uri: string | null): void {
  choose({ selectedUri: uri });
}

export function setShouldVibrate(on: boolean): void {
  choose({ shouldVibrate: on });
}

export function setShouldBlink(on: boolean): void {
  choose({ shouldBlink: on });
}

const NOTE_LENGTH = 0.18;

export function previewSound(uri: string): void {
  const notes = SOUNDS.find((sound) => sound.uri === uri)?.notes;
  if (!notes || typeof AudioContext === 'undefined') return;
  const context = new AudioContext();
  const volume = new GainNode(context, { gain: 0.2 });
  volume.connect(context.destination);
  notes.forEach((frequency, index) => {
    const note = new OscillatorNode(context, { type: 'triangle', frequency });
    note.connect(volume);
    note.start(context.currentTime + index * NOTE_LENGTH);
    note.stop(context.currentTime + (index + 0.8) * NOTE_LENGTH);
    if (index === notes.length - 1) note.onended = () => void context.close();
  });
}
