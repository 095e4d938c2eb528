import { isTesting } from '../common';
import type { SentReport } from './types';

const sentReports: SentReport[] = [];

export function sent(): SentReport[] {
  return sentReports;
}

/** An address that carries its key before the "@": the key travels in a header, never in the address. */
function split(address: string): { url: string; key: string } | null {
  const match = /^(https?:\/\/)(?:([^@/]*)@)?(.+)$/i.exec(address);
  return match ? { url: `${match[1]}${match[3]}`, key: match[2] ?? '' } : null;
}

export function isAddress(address: string): boolean {
  return split(address) !== null;
}

/** Posts one report and forgets it: a report that fails must not raise another one. */
export function post(kind: SentReport['kind'], address: string, body: object): void {
  try {
    const target = split(address);
    if (!target) return;
    const text = JSON.stringify(body);
    if (isTesting()) {
      sentReports.push({ kind, url: target.url, body: JSON.parse(text) });
      return;
    }
    fetch(target.url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'X-Report-Key': target.key },
      body: text,
      credentials: 'omit',
    }).catch(() => {});
  } catch {
    // A value that cannot be written as JSON is not worth a crash.
  }
}
