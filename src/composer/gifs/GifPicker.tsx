import { useEffect } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { GifGrid, type GifImage } from '@/composer/gifs/GifGrid';
import { KeyboardConstants } from '@/composer/keyboards/ids';
import { saveSearchScrollPosition, searchIfNeededInitial, TRENDING } from '@/entities/gifs/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { reportPick } from '@/platform/customKeyboards';
import { showModal } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { formColumn } from '@/ui/layout/columns';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type GifPickerProps = {
  /** Part of the search screen, which has a field of its own. */
  isFullScreen?: boolean;
  onPressGif?: (gif: GifImage) => void;
};

const pick = (gif: GifImage) => reportPick(KeyboardConstants.gifPicker, gif);

/** The keyboard with GIFs: those that many send just now, or what was searched for last. */
export function GifPicker({ isFullScreen = false, onPressGif = pick }: GifPickerProps) {
  const dispatch = useDispatch<Dispatch>();
  const style = getStyleSheet(useSelector(getTheme));
  const term = useSelector(({ entities }: StoreState) => entities.gifs.search.searchText) || TRENDING;
  useEffect(() => {
    void dispatch(searchIfNeededInitial(TRENDING));
    return () => void dispatch(saveSearchScrollPosition(0));
  }, [dispatch]);
  return (
    <View style={style.keyboard}>
      {!isFullScreen && (
        <View style={style.top}>
          <Touchable testID="gif-search" onPress={() => void showModal('GifSearch', 'Gif')} style={style.search}>
            <AppIcon type="material" name="search" size={14} style={style.searchText} />
            <FormattedText id="search" defaultMessage="Search gif" style={style.searchText} />
          </Touchable>
        </View>
      )}
      <GifGrid keyword={term} onPressGif={onPressGif} isFullScreen={isFullScreen} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  keyboard: { flex: 1, backgroundColor: colors.layoutTop },
  top: { ...formColumn, paddingHorizontal: 10, marginBottom: 8 },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    height: 30,
    borderRadius: 15,
    backgroundColor: colors.layoutBottom,
  },
  searchText: { ...Typography.Mini, color: colors.textMuted },
}));
