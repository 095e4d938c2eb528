import { StoreHolder } from '@/common/store-holder';
import { restart } from '@/platform/hotUpdate';

/** Loads the app again, with what the store holds now. */
export async function restartApp(): Promise<void> {
  await StoreHolder.persistor?.flush().catch((error) => console.warn('The state could not be written', error));
  restart(false);
}
