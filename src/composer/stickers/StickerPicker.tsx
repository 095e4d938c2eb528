import { useMemo, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSelector, useStore } from 'react-redux';
import { KeyboardConstants } from '@/composer/keyboards/ids';
import { NoStickers } from '@/composer/stickers/NoStickers';
import { STICKERS, StickerRow, WIDEST } from '@/composer/stickers/StickerRow';
import { useStickers } from '@/composer/stickers/useStickers';
import { getTheme } from '@/entities/preferences/selectors';
import { getStickersBySection } from '@/entities/stickers/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { reportPick } from '@/platform/customKeyboards';
import { Text } from '@/platform/text';
import { arrowKeys } from '@/platform/touch/arrow-keys';
import { showModal } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { AppIcon } from '@/ui/icons/AppIcon';
import { StickerImage } from '@/ui/images/StickerImage';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const RECENT = 'recent';

/** What the user can send: first what was sent before, then one pack after the other. */
function useSections() {
  const store = useStore<StoreState>();
  // As it was when the keyboard opened: a sticker that is tapped twice must not move in between.
  const [recent] = useState(() => store.getState().views.recentStickers);
  const packs = useSelector(getStickersBySection);
  return useMemo(() => {
    const owned = [...packs.values()].filter(({ isOwned }) => isOwned);
    const before = { id: RECENT, name: '', stickers: recent.map((id) => ({ id })) };
    return recent.length ? [before, ...owned] : owned;
  }, [packs, recent]);
}

const pick = (id: string) => reportPick(KeyboardConstants.stickerPicker, id);

/** The keyboard with the user's stickers. */
export function StickerPicker() {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const sections = useSections();
  const loading = useStickers();
  const [currentIndex, setCurrentIndex] = useState(0);
  const list = useRef<ScrollView>(null);
  const tops = useRef(new Map<string, number>());
  const marketTitle = intl.formatMessage({ id: 'sticker.market' });

  return (
    <View style={style.keyboard}>
      {sections.length === 0 ? (
        <NoStickers {...loading} />
      ) : (
        <ScrollView {...arrowKeys} ref={list} showsVerticalScrollIndicator={false} keyboardShouldPersistTaps="handled">
          {sections.map(({ id, name, stickers }) => (
            <View
              key={id}
              onLayout={({ nativeEvent }) => tops.current.set(id, nativeEvent.layout.y)}
              style={style.section}
            >
              {name !== '' && <Text style={style.name}>{name}</Text>}
              <StickerRow items={stickers} label={name || undefined} onStickerPress={pick} />
            </View>
          ))}
        </ScrollView>
      )}
      <View style={style.bar}>
        <ScrollView {...arrowKeys} horizontal showsHorizontalScrollIndicator={false} accessibilityRole="tablist">
          {sections.map(({ id, name, stickers: [first] }, index) => (
            <Touchable
              key={id}
              accessibilityRole="tab"
              accessibilityLabel={name || STICKERS}
              aria-selected={index === currentIndex}
              onPress={() => {
                setCurrentIndex(index);
                list.current?.scrollTo({ y: tops.current.get(id) ?? 0, animated: true });
              }}
              style={[style.tab, index === currentIndex && style.currentTab]}
            >
              {first && <StickerImage id={first.id} size={35} />}
            </Touchable>
          ))}
        </ScrollView>
        <Touchable
          testID="sticker-market"
          accessibilityLabel={marketTitle}
          onPress={() => void showModal('StickerMarket', marketTitle)}
          style={style.tab}
        >
          <AppIcon type="ion" name="md-add-circle" size={30} style={{ color: theme.colors.secondaryMain }} />
        </Touchable>
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  keyboard: { flex: 1, backgroundColor: colors.layoutTop },
  section: { width: '100%', maxWidth: WIDEST, alignItems: 'center', alignSelf: 'center' },
  name: {
    ...Typography.Micro,
    color: colors.textMuted,
    alignSelf: 'stretch',
    height: 25,
    paddingHorizontal: 16,
    paddingTop: 7,
  },
  bar: { flexDirection: 'row', height: 40, borderTopWidth: 1, borderTopColor: colors.layoutDivider },
  tab: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  currentTab: { backgroundColor: colors.layoutDivider, borderRadius: 8 },
}));
