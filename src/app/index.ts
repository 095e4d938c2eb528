import { registerRootComponent } from 'expo';
import { createElement } from 'react';
import { NavigationRoot, onAppLaunched, registerComponent, setRoot } from '@/platform/navigation';
import { Text } from '@/platform/text';
import { startNetwork } from '@/shell/network';
import { configureStore } from '@/store/configure';
import { getStorage } from '@/store/persistence/storage';

registerComponent('First', () => createElement(Text, null, 'Brevlo'));
startNetwork();

onAppLaunched(async () => {
  configureStore(await getStorage());
  if (globalThis.BREVLO_CONFIG?.testing === true) (await import('@/app/testing')).offerTesting();
  void setRoot({ stack: [{ name: 'First', options: { topBar: { visible: false } } }] });
});

registerRootComponent(NavigationRoot);
