import { app } from '@/store/reducers/app';
import { device } from '@/store/reducers/device';
import { entities } from '@/store/reducers/entities/entities';
import { errors } from '@/store/reducers/errors';
import { requests } from '@/store/reducers/requests/requests';
import { views } from '@/store/reducers/views/views';
import { websocket } from '@/store/reducers/websocket';

/** What the server tells and what is known of the talk with it. */
export const serviceReducers = { entities, errors, requests, websocket };

/** The app's own state. */
export const appReducers = { app, device, views };
