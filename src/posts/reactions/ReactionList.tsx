import { useEffect, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getReactionsForPosts } from '@/entities/posts/selectors';
import { getTeammateNameDisplaySetting, getTheme } from '@/entities/preferences/selectors';
import { getMissingProfilesByIds } from '@/entities/users/profiles';
import { makeGetProfilesByIdsAndUsernames } from '@/entities/users/selectors';
import {
  ALL_EMOJIS,
  generateUserProfilesById,
  getMissingUserIds,
  getReactionsByName,
  getSortedReactionsForHeader,
  getUniqueUserIds,
  sortReactions,
} from '@/posts/reactions/grouping';
import { ReactionHeader } from '@/posts/reactions/ReactionHeader';
import { ReactionRow } from '@/posts/reactions/ReactionRow';
import { isLandscape } from '@/shell/device/device';
import { dismissModal } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { SlideUpPanel, type SlideUpPanelHandle } from '@/ui/sheets/SlideUpPanel';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

const NO_NAMES: readonly string[] = [];

/** The reactions to a post, and the profiles of those who gave them as far as they are loaded. */
function useReactions(postId: string) {
  const reactions = useSelector((state: StoreState) => getReactionsForPosts(state)[postId]);
  const { byName, all, header, userIds } = useMemo(() => {
    const groups = getReactionsByName(reactions);
    return {
      byName: groups,
      all: sortReactions(groups),
      header: getSortedReactionsForHeader(groups),
      userIds: getUniqueUserIds(reactions),
    };
  }, [reactions]);

  const [getProfiles] = useState(makeGetProfilesByIdsAndUsernames);
  const profiles = useSelector((state: StoreState) =>
    getProfiles(state, { allUserIds: userIds, allUsernames: NO_NAMES }),
  );
  const profilesById = useMemo(() => generateUserProfilesById(profiles), [profiles]);
  return { byName, all, header, profilesById };
}

/** As many people as one look takes. A post can have thousands of reactions. */
const STEP = 50;

/** Tells who has answered a post with which emoji. */
export function ReactionList({ postId }: { componentId: string; postId: string }) {
  const theme = useSelector(getTheme);
  const landscape = useSelector(isLandscape);
  const teammateNameDisplay = useSelector(getTeammateNameDisplaySetting);
  const style = getStyleSheet(theme);
  const { byName, all, header, profilesById } = useReactions(postId);
  const [chosen, setChosen] = useState(ALL_EMOJIS);
  // The last one may have taken the emoji back.
  const selected = byName.has(chosen) ? chosen : ALL_EMOJIS;
  const panel = useRef<SlideUpPanelHandle>(null);
  const given = byName.get(selected) ?? all;
  const [count, setCount] = useState(STEP);
  const shown = useMemo(() => given.slice(0, count), [given, count]);

  const dispatch = useDispatch<Dispatch>();
  const latest = useRef(profilesById);
  latest.current = profilesById;
  useEffect(() => {
    const missing = getMissingUserIds(latest.current, [...new Set(shown.map(({ user_id }) => user_id))]);
    if (missing.length) void dispatch(getMissingProfilesByIds(missing));
  }, [dispatch, shown]);

  const handleOnSelectReaction = (name: string) => {
    setChosen(name);
    setCount(STEP);
    panel.current?.scrollToTop();
  };

  return (
    <View style={{ flex: 1 }} testID="reaction-list">
      <SlideUpPanel
        ref={panel}
        header={(scrollFirst) => (
          <ReactionHeader
            selected={selected}
            onSelectReaction={handleOnSelectReaction}
            reactions={header}
            scrollFirst={scrollFirst}
            isLandscape={landscape}
            theme={theme}
          />
        )}
        headerHeight={37.5}
        initialPosition={0.55}
        onRequestClose={() => void dismissModal()}
        onNearEnd={() => setCount((before) => Math.min(before, given.length) + STEP)}
        theme={theme}
      >
        {shown.map(({ user_id, emoji_name }) => (
          <View key={`${user_id}-${emoji_name}`} style={style.slot}>
            <ReactionRow
              emojiName={emoji_name}
              user={profilesById.get(user_id)}
              teammateNameDisplay={teammateNameDisplay}
              isLandscape={landscape}
              theme={theme}
            />
            <View style={style.line} />
          </View>
        ))}
      </SlideUpPanel>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  slot: { height: 45, justifyContent: 'center' },
  line: {
    backgroundColor: changeOpacity(colors.textHighlighted, 0.2),
    bottom: 0,
    height: 1,
    position: 'absolute',
    width: '100%',
  },
}));
