import { registerRootComponent } from 'expo';
import { start } from '@/app/launch';
import { lazily } from '@/common/lazily';
import { NavigationRoot } from '@/platform/navigation';
import { isSharing, registerShareRoot } from '@/platform/shareTarget';

registerShareRoot(lazily(async () => (await import('@/share/ShareRoot')).ShareRoot));
if (!isSharing) {
  start();
  registerRootComponent(NavigationRoot);
}
