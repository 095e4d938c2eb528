import type { ComponentType } from 'react';
import type { MessageId } from '@/i18n/formatter';

/** What is being written, and where. */
export type Typed = {
  value: string;
  cursor: number;
  /** The text before the cursor. */
  before: string;
  isSearch: boolean;
  /** Where it is written. Nothing can be sent from elsewhere, such as the screen that edits a message. */
  channelId?: string;
  rootId?: string;
  /** Takes the whole new text. */
  write: (text: string) => void;
};

/** Suggestions of one kind. A row is a name or an id, and whatever draws it looks up the rest. */
export type Section = {
  key: string;
  title?: MessageId;
  isLoading?: boolean;
  rows: readonly string[];
  rowHeight: number;
  Row: ComponentType<{ id: string }>;
  choose: (id: string) => void;
  /** Whether a row begins as what was written does; without it the first one is meant. */
  isLikely?: (id: string) => boolean;
  /** None is meant when none is likely: what was written may stand for itself. */
  mayBeNone?: boolean;
};
