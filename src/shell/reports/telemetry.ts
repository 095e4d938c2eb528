/*
 * Measures how long phases of the app take and sends them to a telemetry server, and separately
 * runs the usage analytics. Phases enter the recorder by start and end, by include with both times
 * known, or by startSinceLaunch; save turns the finished ones into trace records, adds the device
 * info and posts them. Recording and saving need both the app's switch and the server's consent.
 * The usage analytics has its own life from init to stopAnalytics, and recordTime reports through
 * it using the shared loadTimeCounters.
 */
import { Dimensions } from 'react-native';
import type { ClientConfig } from '@/client/records';
import { Analytics } from '@/client/rest/analytics';
import { StoreHolder } from '@/common/store-holder';
import { AppConfig } from '@/config';
import { getConfig } from '@/entities/general/selectors';
import * as device from '@/platform/device';
import { createFetch } from '@/platform/http';
import { createAnalytics } from '@/platform/reports';
import type { Analytics as UsageAnalytics } from '@/platform/reports/types';

const TRACE_CATEGORY = 'brevlo';

/** The row of the trace viewer that a metric is drawn in; one without a row is sent without it. */
const THREADS = new Map([
  ['start:overall', 0],
  ['start:process_packages', 1],
  ['start:content_appeared', 2],
  ['start:select_server_screen', 3],
  ['start:channel_screen', 4],
  ['team:switch', 5],
  ['channel:loading', 6],
  ['channel:switch_loaded', 7],
  ['channel:switch_initial', 8],
  ['channel:close_drawer', 9],
  ['channel:open_drawer', 10],
  ['posts:loading', 11],
  ['post_list:thread', 12],
  ['post_list:permalink', 13],
]);

/**
 * Times here are in milliseconds, as Date.now() gives them, while a Trace counts in thousandths of
 * that; save converts.
 */
type Metric = { name: string; startTime: number; endTime: number };
type Trace = { name: string; time: number; dur?: number; instanceKey?: number; pid?: number };

export const setTraceRecord = ({ name, time, dur = 0, instanceKey = 0, pid = 0 }: Trace) => ({
  cat: TRACE_CATEGORY,
  ph: 'X',
  name,
  ts: time,
  dur,
  pid,
  tid: THREADS.get(name),
  args: { instanceKey, tag: name },
});

/** What the reports tell of the device. The launch takes the app's own id and version from it. */
export async function getDeviceInfo() {
  const details = await device.details();
  const { width, height } = Dimensions.get('window');
  // The first locale counts as the device's own; with an empty list, country and language become
  // empty strings.
  const [locale] = device.locales;
  return {
    build_number: device.buildNumber,
    bundle_id: device.bundleId,
    brand: details.brand,
    country: locale?.countryCode ?? '',
    device_id: details.deviceId,
    device_locale: locale?.languageCode ?? '',
    device_type: details.deviceType,
    height: Math.trunc(height) || 0,
    is_emulator: details.isEmulator,
    is_tablet: device.isTablet,
    manufacturer: details.manufacturer,
    max_memory: details.maxMemory,
    model: device.model,
    system_name: details.systemName,
    system_version: device.osVersion,
    timezone: device.timeZone(),
    app_version: device.appVersion,
    width: Math.trunc(width) || 0,
  };
}

const send = createFetch({ timeout: 10000 });

export function saveToTelemetryServer(data: object): void {
  if (!AppConfig.TelemetryEnabled || !AppConfig.TelemetryUrl) return;
  const headers = {
    Accept: 'application/json',
    'Content-Type': 'application/json',
    'x-api-key': AppConfig.TelemetryApiKey,
  };
  // Nobody waits for a measurement, and a lost one does no harm.
  send(AppConfig.TelemetryUrl, { method: 'POST', headers, body: JSON.stringify({ data }) }).catch(() => {});
}

/**
 * Before a store exists the config is empty, which canSendTelemetry takes as a refusal.
 */
const serverConfig = (): ClientConfig => (StoreHolder.store ? getConfig(StoreHolder.store.getState()) : {});

/** Times the phases of the start and of the loads. */
class Recorder {
  /**
   * 0 means that the start is not known yet.
   */
  appStartTime = 0;
  metrics: Metric[] = [];
  /**
   * Phases still running, by name, with the time they began. A name can run only once at a time.
   */
  currentMetrics = new Map<string, number>();
  /** Phases that began with the app and ended before it was known when that was. */
  pendingSinceLaunchMetrics: Omit<Metric, 'startTime'>[] = [];

  setAppStartTime(time: number): void {
    this.appStartTime = time;
  }

  /**
   * Forgets running phases too, so an end() that comes after a reset finds no start and records
   * nothing. appStartTime stays, as it holds for the whole run.
   */
  reset(): void {
    this.metrics = [];
    this.currentMetrics.clear();
    this.pendingSinceLaunchMetrics = [];
  }

  canSendTelemetry(): boolean {
    // Consent has to be explicit: a missing setting means no here, whereas crash reports take it
    // as yes.
    return AppConfig.TelemetryEnabled && serverConfig().EnableDiagnostics === 'true';
  }

  start(names: string[] = [], startTime = 0): void {
    if (!this.canSendTelemetry()) return;
    // A startTime of 0 stands for now. Starting a name that already runs replaces its earlier
    // time.
    for (const name of names) this.currentMetrics.set(name, startTime || Date.now());
  }

  end(names: string[] = []): void {
    if (!this.canSendTelemetry()) return;
    for (const name of names) {
      const startTime = this.currentMetrics.get(name) ?? 0;
      // A name that was never started, or was removed, is skipped instead of getting a duration
      // counted from 0.
      if (startTime <= 0) continue;
      this.metrics.push({ name, startTime, endTime: Date.now() });
      // Deleted so that a second end() for the same name does not record the phase twice.
      this.currentMetrics.delete(name);
    }
  }

  include(metrics: Metric[]): void {
    if (this.canSendTelemetry()) this.metrics.push(...metrics);
  }

  startSinceLaunch(names: string[] = []): void {
    if (!this.canSendTelemetry()) return;
    const endTime = Date.now();
    for (const name of names) {
      // endTime is taken now in both branches; a pending phase lacks only its start, which save
      // fills in.
      if (this.appStartTime) this.metrics.push({ name, startTime: this.appStartTime, endTime });
      else this.pendingSinceLaunchMetrics.push({ name, endTime });
    }
  }

  /**
   * Works without consent, since it only discards.
   */
  remove(names: string[] = []): void {
    for (const name of names) this.currentMetrics.delete(name);
  }

  async save(): Promise<void> {
    if (!this.canSendTelemetry()) return;
    // Reads the launch time as late as possible. With appStartTime 5, a phase that ended at 12
    // becomes 5 to 12; if it is still 0, the filter below drops the phase.
    const sinceLaunch = this.pendingSinceLaunchMetrics.map((metric) => ({ ...metric, startTime: this.appStartTime }));
    const finished = [...this.metrics, ...sinceLaunch];
    if (finished.length === 0) return;
    // Has to come before the await below: phases that finish during the wait then go into the new
    // list, and a second save cannot send these again.
    this.reset();
    // From milliseconds to microseconds: a phase from 10 to 25 gets ts 10000 and dur 15000.
    const trace_events = finished
      .filter(({ startTime, endTime }) => startTime && endTime)
      .map(({ name, startTime, endTime }) =>
        setTraceRecord({ name, time: startTime * 1000, dur: (endTime - startTime) * 1000 }),
      );
    const device_info = { ...(await getDeviceInfo()), server_version: serverConfig().Version };
    saveToTelemetryServer({ trace_events, device_info });
  }
}

export const TelemetryRecorder = new Recorder();

/** When a measured wait of the user began; 0 while none runs. */
export const loadTimeCounters = { initialLoad: 0, channelSwitch: 0, teamSwitch: 0 };

/**
 * Null means that the analytics is not running; init and recordTime both go by it.
 */
let usage: UsageAnalytics | null = null;
let diagnosticId = '';

/** Starts the usage analytics, unless they run already. */
export function init(config: ClientConfig): void {
  // A later config is ignored while the analytics runs; stopAnalytics has to come first for
  // another server to take effect.
  if (usage) return;
  diagnosticId = config.DiagnosticId ?? '';
  usage = createAnalytics({ writeKey: AppConfig.SegmentApiKey, flushAt: 20, flushInterval: 10000 });
  const { width, height } = Dimensions.get('window');
  const context = {
    app: { version: device.appVersion, build: device.buildNumber },
    device: { dimensions: { height, width }, isTablet: device.isTablet, os: device.osVersion },
    ip: '0.0.0.0',
    server: config.Version,
  };
  usage.identify({
    userId: diagnosticId,
    context,
    page: { path: '', referrer: '', search: '', title: '', url: '' },
    anonymousId: '0'.repeat(26),
  });
  // Shared through Analytics so that code elsewhere can use the same client; recordTime takes its
  // context from there, too.
  Analytics.client = usage;
  Analytics.context = context;
}

/**
 * Clears the shared references along with usage. diagnosticId may stay, because nothing reads it
 * until init sets it anew.
 */
export function stopAnalytics(): void {
  usage = null;
  Analytics.client = null;
  Analytics.context = null;
}

export function recordTime(screenName: string, counterKey: keyof typeof loadTimeCounters, userId: string): void {
  if (!usage) return;
  const startTime = loadTimeCounters[counterKey];
  // Set back before sending, so that one wait is reported once. A wait begun at 1000 and recorded
  // at 1250 gives a time of 250 ms.
  loadTimeCounters[counterKey] = 0;
  usage.screen({
    userId: diagnosticId,
    name: screenName,
    context: Analytics.context,
    properties: { actual_user_id: userId, time: Date.now() - startTime },
  });
}
