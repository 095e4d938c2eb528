import { useEffect, useState } from 'react';
import { AppState, Image, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { getChannelStats } from '@/entities/channels/actions';
import type { Theme } from '@/entities/preferences/theme';
import { useIsCovered } from '@/platform/navigation';
import { Text } from '@/platform/text';
import type { StoreState } from '@/store/state';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const SEEN = require('../../../assets/images/seen_indicator.png');

/** One question for a burst of messages, of which only the last stays the newest. */
const GATHERING_TIME = 1000;
/** The server says nothing when others read, so it is asked again while somebody looks. */
const REPEAT_TIME = 30_000;

/** How many people have seen the newest post of its channel. */
export function SeenCount({ post, theme }: { post: PostRecord; theme: Theme }) {
  const isKnown = useFreshStats(post);
  const count = useSelector(
    ({ entities }: StoreState) => entities.channels.stats[post.channel_id]?.last_post_seen_count ?? 0,
  );
  if (!isKnown || !count) return null;
  const style = getStyleSheet(theme);
  return (
    <View testID="seen-count" style={style.row}>
      <Image source={SEEN} style={style.icon} />
      <Text style={style.count}>{count}</Text>
    </View>
  );
}

/** The store's count may still be that of the post before, so it is asked for anew. */
function useFreshStats({ id, channel_id }: PostRecord): boolean {
  const dispatch = useDispatch<Dispatch>();
  const isCovered = useIsCovered();
  const [knownFor, setKnownFor] = useState('');
  useEffect(() => {
    if (isCovered) return;
    let isWanted = true;
    let timer = setTimeout(ask, GATHERING_TIME);
    async function ask() {
      const { error } = await dispatch(getChannelStats(channel_id));
      if (!isWanted) return;
      if (!error) setKnownFor(id);
      askLater();
    }
    function askLater() {
      timer = setTimeout(() => (AppState.currentState === 'active' ? ask() : askLater()), REPEAT_TIME);
    }
    return () => {
      isWanted = false;
      clearTimeout(timer);
    };
  }, [dispatch, id, channel_id, isCovered]);
  return knownFor === id;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'flex-start', flexDirection: 'row', margin: 5 },
  icon: { height: 15, marginRight: 2, tintColor: colors.textDisabled, width: 15 },
  count: { color: colors.textDisabled, fontSize: 12 },
}));
