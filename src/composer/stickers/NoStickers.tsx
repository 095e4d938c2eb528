import { LoadFailure } from '@/composer/keyboards/LoadFailure';
import { NothingFound } from '@/composer/keyboards/NothingFound';
import type { useStickers } from '@/composer/stickers/useStickers';
import { Loading } from '@/ui/placeholders/Loading';

/** Says why there are no stickers to be seen, be it only for the moment. */
export function NoStickers({ status, error, load }: ReturnType<typeof useStickers>) {
  if (status === 'failed') return <LoadFailure error={error} onRetry={load} />;
  return status === 'loading' ? <Loading /> : <NothingFound />;
}
