import { WaitingListeners } from './waiting';

test('events that come before anybody listens reach the first listener, in their order', () => {
  const events = new WaitingListeners<[text: string]>();
  events.emit('launch');
  events.emit('second');
  const heard: string[] = [];
  const first = events.add((text) => heard.push(`first ${text}`));
  events.add((text) => heard.push(`later ${text}`));
  first.remove();
  events.emit('third');
  expect(heard).toEqual(['first launch', 'first second', 'later third']);
});
