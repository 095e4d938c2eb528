export { FlatList } from './MovingList.web';
export { RefreshControl } from './RefreshControl.web';
export { useScrollProps } from './useScrollProps.web';
