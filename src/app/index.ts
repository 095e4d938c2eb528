import { registerRootComponent } from 'expo';
import { start } from '@/app/launch';
import { NavigationRoot } from '@/platform/navigation';

start();
registerRootComponent(NavigationRoot);
