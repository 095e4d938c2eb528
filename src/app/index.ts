import { registerRootComponent } from 'expo';
import { createElement } from 'react';
import { NavigationRoot, onAppLaunched, registerComponent, setRoot } from '@/platform/navigation';
import { Text } from '@/platform/text';

registerComponent('First', () => createElement(Text, null, 'Brevlo'));

onAppLaunched(() => {
  void setRoot({ stack: [{ name: 'First', options: { topBar: { visible: false } } }] });
});

registerRootComponent(NavigationRoot);
