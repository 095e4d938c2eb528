export { RefreshControl } from './RefreshControl.web';
export { useScrollProps } from './useScrollProps.web';
