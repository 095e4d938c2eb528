import { useEffect } from 'react';
import { Animated, FlatList, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { getTheme } from '@/entities/preferences/selectors';
import { getAvatars, selectAvatars } from '@/entities/users/avatars';
import { useIntl } from '@/i18n/IntlProvider';
import { insets } from '@/platform/device';
import { CachedImage } from '@/platform/image';
import { FormattedText } from '@/ui/FormattedText';
import { formColumn } from '@/ui/layout/columns';
import { useSlidingSheet } from '@/ui/sheets/useSlidingSheet';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const COLUMNS = 3;
const MARGIN = 8;
/** What the sheet and the list keep free at both sides. */
const SIDES = 4 * MARGIN;

type AvatarListProps = { onSelect?: (avatarId: string) => void; onCancelPress?: () => void };

/** A sheet with the ready-made pictures. */
export function AvatarList({ onSelect, onCancelPress }: AvatarListProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { signupButtonText } = globalStylesWithTheme(theme);
  const style = getStyleSheet(theme);
  const avatars = useSelector(selectAvatars);
  const { width } = useWindowDimensions();
  const { top, close, isOpen } = useSlidingSheet();
  const isEmpty = avatars.length === 0;

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the sheet opens
  useEffect(() => {
    if (isEmpty) void dispatch(getAvatars());
  }, []);

  const size = (Math.min(width, formColumn.maxWidth) - SIDES) / COLUMNS - 2 * MARGIN;
  const title = intl.formatMessage({ id: 'avatars.choose' });
  return (
    <Pressable
      onPress={isOpen ? () => close(onCancelPress) : undefined}
      tabIndex={-1}
      style={style.backdrop}
      testID="avatars-backdrop"
    >
      <Animated.View style={[style.panel, !isOpen && style.moving, { transform: [{ translateY: top }] }]}>
        <View aria-modal role="dialog" aria-label={title} style={style.sheet}>
          <View style={style.header}>
            <FormattedText id="avatars.choose" style={[signupButtonText, { color: theme.colors.textHighlighted }]} />
          </View>
          <FlatList
            data={avatars}
            numColumns={COLUMNS}
            keyExtractor={(_, index) => `avatar_${index}`}
            contentContainerStyle={style.grid}
            renderItem={({ item: { id }, index }) => (
              <Touchable
                accessibilityLabel={`${title} ${index + 1}`}
                onPress={() => close(() => onSelect?.(id))}
                style={{ margin: MARGIN }}
              >
                <CachedImage
                  source={{ uri: Client4.getAvatarImage(id) }}
                  style={{ width: size, height: size, borderRadius: size / 2 }}
                />
              </Touchable>
            )}
          />
        </View>
      </Animated.View>
    </Pressable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  backdrop: { flex: 1, backgroundColor: colors.overlay, cursor: 'auto' },
  panel: { flex: 1, justifyContent: 'flex-end', paddingHorizontal: MARGIN, paddingBottom: insets.bottom + MARGIN },
  moving: { pointerEvents: 'none' },
  sheet: { ...formColumn, maxHeight: '80%', borderRadius: 12, backgroundColor: colors.layoutTop },
  header: { padding: 16, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.layoutBottom },
  grid: { alignItems: 'flex-start', paddingHorizontal: MARGIN, paddingVertical: MARGIN },
}));
