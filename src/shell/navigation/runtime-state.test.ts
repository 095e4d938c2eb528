import { AppRuntimeState } from '@/shell/navigation/runtime-state';

test('a screen that is shown again moves to the top and is held once', () => {
  for (const id of ['A', 'B', 'A', 'DropdownAlert']) AppRuntimeState.addNavigationComponentId(id);
  expect(AppRuntimeState.navigationComponentIdStack).toEqual(['A', 'B']);
  expect(AppRuntimeState.allNavigationComponentIds).toEqual(['DropdownAlert', 'B', 'A']);

  AppRuntimeState.removeNavigationComponentId('A');
  expect(AppRuntimeState.getNavigationTopComponentId()).toBe('B');
});

test('the screen under all modals stays known', () => {
  for (const id of ['A', 'B']) AppRuntimeState.addModalComponentId(id);
  for (let i = 0; i < 3; i++) AppRuntimeState.removeLastModalComponentId();
  expect(AppRuntimeState.modalComponentIdStack).toEqual(['A']);
  expect(AppRuntimeState.checkIsLastShownModal()).toBe(true);
});
