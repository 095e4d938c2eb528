import { TelemetryRecorder } from '@/shell/reports/telemetry';

const OPENING_MARKS = [
  'channel:switch_initial',
  'channel:switch_loaded',
  'post_list:permalink',
  'post_list:thread',
  'team:switch',
  'start:overall',
];

/** What was being opened is there once its last post has been laid out. */
export function recordOpeningTime(): void {
  TelemetryRecorder.end(OPENING_MARKS);
  void TelemetryRecorder.save();
}
