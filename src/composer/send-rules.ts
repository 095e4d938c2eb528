import type { ClientConfig } from '@/client/records';
import { IS_REACTION_REGEX } from '@/shell/chat/post-box';
import type { DraftFile } from '@/store/state';

const DEFAULT_MAX_MESSAGE_LENGTH = 4000;

export const getMaxMessageLength = (config: ClientConfig): number =>
  Number.parseInt(config.MaxPostSize ?? '', 10) || DEFAULT_MAX_MESSAGE_LENGTH;

/** White space at the ends does not count. */
export const getTextLength = (text: string): number => text.trim().length;

const isFileLoading = (files: readonly DraftFile[]): boolean => files.some((file) => file.loading);

export type Sendable = {
  /** The title where there is one, else the message. */
  text: string;
  files: readonly DraftFile[];
  maxMessageLength: number;
  uploadFileRequestStatus: string;
};

export function canSend({ text, files, maxMessageLength, uploadFileRequestStatus }: Sendable): boolean {
  const length = getTextLength(text);
  if (length > maxMessageLength) return false;
  return files.length ? !isFileLoading(files) && uploadFileRequestStatus !== 'started' : length > 0;
}

/** The emoji, when the whole message is a reaction to the newest post. */
export const getReactionName = (text: string): string => IS_REACTION_REGEX.exec(text)?.[2] ?? '';

/**
 * Many write "/Яаралтай/ Хурал 10 цагт" or "/5 дугаар байр/ Хурал", with slashes for brackets, or begin with a path.
 * Anything else may be a command of the server, and what is meant for it alone must not become a message.
 */
export const isSlashCommand = (text: string): boolean =>
  /^\/[^\s/]*(?:\s|$)/.test(text) && !/^\/[^a-z/][^/]*\/(?:\s|$)/i.test(text);

/** The first word of a command without its slash. */
export const getStatusFromSlashCommand = (text: string): string => text.split(' ', 1)[0]?.slice(1) ?? '';

const COMMAND_STATUSES = ['online', 'away', 'dnd', 'offline'] as const;

export const isStatusSlashCommand = (word: string): word is (typeof COMMAND_STATUSES)[number] =>
  COMMAND_STATUSES.some((status) => status === word);

/** Leaves out what stands between two runs of equally many backticks. */
function withoutCodeSpans(text: string): string {
  const runs = [...text.matchAll(/`+/g)];
  let kept = '';
  let from = 0;
  for (let index = 0; index < runs.length; index++) {
    const opening = runs[index];
    let end = index + 1;
    while (end < runs.length && runs[end]?.[0] !== opening?.[0]) end++;
    const closing = runs[end];
    if (!opening || !closing) continue;
    kept += text.slice(from, opening.index);
    from = closing.index + closing[0].length;
    index = end;
  }
  return kept + text.slice(from);
}

const FENCE = /^ *(`{3,}|~{3,})[ .]*(?:[^\s.]\S*)? *$/;

function withoutCodeBlocks(text: string): string {
  const lines = text.split('\n');
  const kept: string[] = [];
  for (let index = 0; index < lines.length; index++) {
    const line = lines[index] ?? '';
    const fence = FENCE.exec(line)?.[1];
    const end = fence ? lines.findIndex((other, position) => position > index && other.trimEnd().endsWith(fence)) : -1;
    if (end > 0) index = end;
    else kept.push(line);
  }
  return kept.join('\n');
}

/** Whether the message notifies everyone in the channel. Code does not. */
export const textContainsAtAllAtChannel = (text: string): boolean =>
  /\B@(all|channel)\b/i.test(withoutCodeBlocks(withoutCodeSpans(text)));

export const insertAt = (text: string, position: number, inserted: string): string =>
  text.slice(0, position) + inserted + text.slice(position);
