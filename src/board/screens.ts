/** The screens of this room by the names under which navigation opens them. */
export const boardScreens = {
  Board: async () => (await import('@/board/home/Board')).Board,
  TopicList: async () => (await import('@/board/add/TopicList')).TopicList,
  PickerModal: async () => (await import('@/board/PickerModal')).PickerModal,
  NotificationList: async () => (await import('@/board/activity/NotificationList')).NotificationList,
};
