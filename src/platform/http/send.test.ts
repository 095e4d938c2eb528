import { sendForm } from './send';

test('a slow line has time to send what the system took at once, and a dead one still ends', () => {
  jest.useFakeTimers();
  const xhr = Object.assign(new XMLHttpRequest(), { send: () => {} });
  const abort = jest.spyOn(xhr, 'abort');
  jest.spyOn(globalThis, 'XMLHttpRequest').mockReturnValue(xhr);

  sendForm({ url: 'http://chat.example/files', timeout: 10_000, body: '', contentType: '' }).catch(() => {});
  xhr.upload.dispatchEvent(new ProgressEvent('progress', { loaded: 1_300_000, total: 1_300_000 }));
  jest.advanceTimersByTime(50_000);
  expect(abort).not.toHaveBeenCalled();
  jest.advanceTimersByTime(20_000);
  expect(abort).toHaveBeenCalledTimes(1);
});
