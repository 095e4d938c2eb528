/** The banners above the feed, or the request to rate one's company. Nothing is drawn yet. */
export function HomeBanner() {
  return null;
}
