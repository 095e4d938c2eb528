export { FlatList } from './MovingList.web';
export { openAt } from './opening-row.web';
export { RefreshControl } from './RefreshControl.web';
export { useScrollProps } from './useScrollProps.web';
