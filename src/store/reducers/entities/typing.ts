import { WebsocketEvents } from '@/client/constants/websocket-events';
import { keyReducer } from '@/store/reducers/create';
import { omit, put } from '@/store/reducers/maps';
import { putInner } from '@/store/reducers/records';
import type { TypingState } from '@/store/state';

export const typing = keyReducer<TypingState>(
  {},
  {
    [WebsocketEvents.TYPING]: (state, { data: { id, userId, now } }) =>
      id && userId ? putInner(state, id, userId, now) : state,
    // Each event is followed by its own stop, which counts only if no later event came in between.
    [WebsocketEvents.STOP_TYPING]: (state, { data: { id, userId, now } }) => {
      const since = state[id]?.[userId];
      if (since === undefined || since > now) return state;
      const others = omit(state[id] ?? {}, userId);
      return Object.keys(others).length ? put(state, id, others) : omit(state, id);
    },
  },
);
