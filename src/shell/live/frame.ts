import type { PlainThunk } from '@/client/actions/types';
import type { ServerEvent } from '@/client/records';
import { isRecord } from '@/platform/common';

/** What the app does on one event. */
export type EventAction = (frame: ServerEvent) => PlainThunk<unknown>;

export const textOf = ({ data }: ServerEvent, member: string): string => {
  const value = data[member];
  return typeof value === 'string' ? value : '';
};

export const numberOf = ({ data }: ServerEvent, member: string): number => {
  const value = data[member];
  return typeof value === 'number' ? value : 0;
};

/** Records travel as JSON text inside the frame. Throws when the text is none. */
export const recordOf = <T>(frame: ServerEvent, member: string): T => JSON.parse(textOf(frame, member));

/** A frame with all its parts, whatever the server left out. */
export function toServerEvent(frame: object): ServerEvent {
  const { event, data, broadcast }: { event?: unknown; data?: unknown; broadcast?: unknown } = frame;
  const audience = isRecord(broadcast) ? broadcast : {};
  const id = (member: string) => String(audience[member] || '');
  return {
    event: String(event ?? ''),
    data: isRecord(data) ? data : {},
    broadcast: { channel_id: id('channel_id'), team_id: id('team_id'), user_id: id('user_id') },
  };
}
