import { completeState } from '@/store/root-reducer';
import type { StoreState } from '@/store/state';

const initial = completeState({});

/** What a first start begins with. The app's language is open until a person or the stored state names one. */
export const initialState: StoreState = { ...initial, views: { ...initial.views, i18n: { locale: '' } } };
