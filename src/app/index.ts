import '@/platform/built-ins';
import { start } from '@/app/launch';
import { lazily } from '@/common/lazily';
import { NavigationRoot } from '@/platform/navigation';
import { isSharing, registerRoots } from '@/platform/shareTarget';

if (!isSharing) start();
registerRoots(
  NavigationRoot,
  lazily(async () => (await import('@/share/ShareRoot')).ShareRoot),
);
