import { isRecord } from '../common';

export type PlayerState = { source: string; paused: boolean; volume: number; muted: boolean; fit: string };
export type PlayerEvent =
  { name: 'loadStart' | 'end' } | { name: 'load' | 'progress'; seconds: number } | { name: 'error'; text: string };

/** A page that holds nothing but a video. The app sets its state and hears its events. */
export const playerPage = `<!doctype html><meta name="viewport" content="width=device-width">
<style>html, body { margin: 0; height: 100%; } video { width: 100%; height: 100%; }</style>
<video playsinline></video>
<script>
  const video = document.querySelector('video');
  const tell = (name, rest) => window.ReactNativeWebView.postMessage(JSON.stringify({ name, ...rest }));
  video.onloadstart = () => tell('loadStart');
  video.onloadedmetadata = () => tell('load', { seconds: Number.isFinite(video.duration) ? video.duration : 0 });
  video.ontimeupdate = () => tell('progress', { seconds: video.currentTime });
  video.onended = () => tell('end');
  video.onerror = () => tell('error', { text: video.error ? video.error.message : '' });
  function show({ source, paused, volume, muted, fit }) {
    if (video.dataset.source !== source) video.src = video.dataset.source = source;
    Object.assign(video, { volume, muted });
    video.style.objectFit = fit;
    if (paused) return video.pause();
    if (video.error) video.load();
    video.play().catch(() => {});
  }
</script>`;

export const showScript = (state: PlayerState): string => `show(${JSON.stringify(state)}); true;`;
export const seekScript = (seconds: number): string => `video.currentTime = ${Number(seconds)}; true;`;

export function readEvent(text: string): PlayerEvent | null {
  const event: unknown = JSON.parse(text);
  if (!isRecord(event)) return null;
  const { name, seconds, text: message } = event;
  if (name === 'loadStart' || name === 'end') return { name };
  if ((name === 'load' || name === 'progress') && typeof seconds === 'number') return { name, seconds };
  return name === 'error' ? { name, text: String(message) } : null;
}
