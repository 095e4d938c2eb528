export type TrackRecord = {
  event: string;
  userId: string;
  properties: Record<string, unknown>;
  context: Record<string, unknown>;
  page: { path: string; referrer: string; search: string; title: string; url: string };
  anonymousId: string;
};

/** The usage analytics of the process; set while the server has its diagnostics on. */
export const Analytics: {
  client: { track(record: TrackRecord): void } | null;
  context: Record<string, unknown> | null;
} = { client: null, context: null };
