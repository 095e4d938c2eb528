/** The server's announcement, over the top of a list. Nothing is drawn yet. */
export function AnnouncementBanner() {
  return null;
}
