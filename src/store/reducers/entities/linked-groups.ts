import type { Dict } from '@/client/records';
import { keyReducer, type With } from '@/store/reducers/create';
import type { GroupRecord, LinkedGroups } from '@/store/state';

/** The permission groups of one team or channel; only one of the two ids is sent. */
type Links = { teamID?: string; channelID?: string; groups: GroupRecord[]; totalGroupCount?: number };

/** The groups linked to each team or channel: `some` adds a page of them, `all` replaces them, `none` takes groups out. */
export function linkedGroups(types: { some: string; all: string; none: string }) {
  const links =
    (idsAfter: (held: string[], sent: string[]) => string[]) =>
    (state: Dict<LinkedGroups>, { data }: With<{ data: Links }>) => {
      const place = data.teamID ?? data.channelID ?? '';
      const ids = [
        ...new Set(
          idsAfter(
            state[place]?.ids ?? [],
            data.groups.map((group) => group.id),
          ),
        ),
      ];
      return { ...state, [place]: { ids, totalCount: data.totalGroupCount ?? ids.length } };
    };
  return keyReducer<Dict<LinkedGroups>>(
    {},
    {
      [types.some]: links((held, sent) => [...held, ...sent]),
      [types.all]: links((_, sent) => sent),
      [types.none]: links((held, sent) => held.filter((id) => !sent.includes(id))),
    },
  );
}
