import { IS_REACTION_REGEX } from '@/shell/chat/post-box';

test.each([
  ['+:smile:', 'smile'],
  ['+::', ''],
  ['+:SMILE:', 'SMILE'],
  ['+:smile: yes', undefined],
])('%s reacts with %s', (text, name) => expect(IS_REACTION_REGEX.exec(text)?.[2]).toBe(name));
