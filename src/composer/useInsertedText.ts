import { useEffect } from 'react';
import { EventEmitter } from '@/common/events';
import { useSteady } from '@/common/useSteady';
import { INSERT_TO_COMMENT, INSERT_TO_DRAFT } from '@/shell/chat/post-box';

/** The composers that are open, the newest last. Others lie under its screen. */
const open: object[] = [];

/**
 * Tells the newest composer of texts that other parts of the app put into the message. Both events are heard: which one
 * is sent depends on whether a thread was opened, also below the screen of this composer.
 */
export function useInsertedText(onInsert: (text: string) => void): void {
  const insert = useSteady(onInsert);
  useEffect(() => {
    const own = {};
    open.push(own);
    const take = (text: string) => {
      if (open.at(-1) === own) insert(text);
    };
    const stops = [EventEmitter.on(INSERT_TO_DRAFT, take), EventEmitter.on(INSERT_TO_COMMENT, take)];
    return () => {
      open.splice(open.indexOf(own), 1);
      for (const stop of stops) stop();
    };
  }, [insert]);
}
