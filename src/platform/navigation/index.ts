export {
  dismissAllModals,
  dismissModal,
  dismissOverlay,
  isOpen,
  mergeOptions,
  onAppeared,
  onAppLaunched,
  onDisappeared,
  onTabPressed,
  onTabSelected,
  pop,
  popTo,
  popToRoot,
  push,
  setRoot,
  showModal,
  showOverlay,
  testing,
  updateProps,
} from './commands';
export { afterInteractions } from './drawing';
export { NavigationRoot } from './NavigationRoot';
export { useClose, useIsCovered, useScreen } from './Registered';
export { registerComponent, setDefaultOptions, setLazyRegistrator } from './registry';
