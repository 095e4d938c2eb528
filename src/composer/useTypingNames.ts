import { useState } from 'react';
import { useSelector } from 'react-redux';
import { createIdsSelector } from '@/common/selectors';
import { getUsers } from '@/entities/base';
import { getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import type { StoreState } from '@/store/state';

const makeGetTypingNames = () => {
  const getIds = createIdsSelector([(state: StoreState, place: string) => state.entities.typing[place]], (typing) =>
    Object.keys(typing ?? {}),
  );
  return createIdsSelector([getIds, getUsers, getTeammateNameDisplaySetting], (ids, users, nameDisplay) =>
    ids.flatMap((id) => (users[id] ? [displayUsername(users[id], nameDisplay)] : [])),
  );
};

/** Who is writing in a channel, or in one of its threads. */
export function useTypingNames(channelId: string, rootId = ''): readonly string[] {
  const [getNames] = useState(makeGetTypingNames);
  return useSelector((state: StoreState) => getNames(state, channelId + rootId));
}
