/*
 * Follows phases from recording to the posted body, with fetch mocked and telemetry switched on in
 * the config. It shows that the server's setting counts when a phase is recorded, and that a
 * second save sends nothing again.
 */
import { StoreHolder } from '@/common/store-holder';
import { TelemetryRecorder } from '@/shell/reports/telemetry';
import { completeState } from '@/store/root-reducer';

const mockSend = jest.fn(async (_url: string, _options: { body: string }) => ({}));
jest.mock('@/platform/http', () => ({
  ...jest.requireActual('@/platform/http'),
  // telemetry.ts calls createFetch while it loads, before mockSend has its value, so the lookup is
  // put off until a request is made.
  createFetch: () => (url: string, options: { body: string }) => mockSend(url, options),
}));
jest.mock('@/config', () => ({
  AppConfig: {
    ...jest.requireActual('@/config').AppConfig,
    TelemetryEnabled: true,
    TelemetryUrl: 'https://times.example',
    TelemetryApiKey: 'key',
  },
}));

const useServer = (EnableDiagnostics: string) => {
  const state = completeState({ entities: { general: { config: { EnableDiagnostics, Version: '5.31.0' } } } });
  StoreHolder.store = { dispatch: jest.fn(), subscribe: jest.fn(), getState: () => state };
};

test('finished phases are sent once, where the server takes them', async () => {
  useServer('false');
  // Dropped on the spot, so allowing diagnostics afterwards does not bring it back.
  TelemetryRecorder.include([{ name: 'start:overall', startTime: 1, endTime: 2 }]);
  useServer('true');
  await TelemetryRecorder.save();
  expect(mockSend).not.toHaveBeenCalled();

  // The start time is still unknown here, so the phase waits and takes the 5 set next.
  TelemetryRecorder.startSinceLaunch(['start:splash_screen']);
  TelemetryRecorder.setAppStartTime(5);
  TelemetryRecorder.include([{ name: 'channel:loading', startTime: 10, endTime: 25 }]);
  TelemetryRecorder.end(['never started']);
  await TelemetryRecorder.save();
  await TelemetryRecorder.save();
  expect(mockSend).toHaveBeenCalledTimes(1);
  const { data } = JSON.parse(mockSend.mock.calls[0]?.[1].body ?? '');
  expect(data).toMatchObject({
    trace_events: [
      { name: 'channel:loading', ph: 'X', ts: 10000, dur: 15000, tid: 6 },
      { name: 'start:splash_screen' },
    ],
    device_info: { server_version: '5.31.0' },
  });
  // An undefined tid disappears in JSON.stringify.
  expect(data.trace_events[1]).not.toHaveProperty('tid');
});
