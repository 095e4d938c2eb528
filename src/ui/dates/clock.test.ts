import { completeState } from '@/store/root-reducer';
import { makeUser } from '@/testing/fixtures';
import { getMoveToZone, getTimeZone } from '@/ui/dates/clock';

test('the user reads times by their own zone, and by that of the device when this does not know it', () => {
  const evening = Date.UTC(2026, 2, 31, 22, 30);
  const readIn = (manualTimezone: string) => {
    const timezone = { useAutomaticTimezone: 'false', automaticTimezone: '', manualTimezone };
    const state = completeState({
      entities: {
        users: { currentUserId: 'me', profiles: { me: makeUser('me', { timezone }) } },
        general: { config: { ExperimentalTimezone: 'true' } },
      },
    });
    const moved = new Date(getMoveToZone(state)(evening));
    return [getTimeZone(state), `${moved.getMonth() + 1}/${moved.getDate()} ${moved.getHours()}:${moved.getMinutes()}`];
  };
  expect(readIn('Asia/Calcutta')).toEqual(['Asia/Calcutta', '4/1 4:0']);
  expect(readIn('Nowhere/Atlantis')[0]).toBeNull();
});
