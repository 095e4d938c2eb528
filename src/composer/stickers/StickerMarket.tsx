import { useEffect, useRef } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { toError } from '@/common/errors';
import { NoStickers } from '@/composer/stickers/NoStickers';
import { StickerRow, WIDEST } from '@/composer/stickers/StickerRow';
import { useStickers } from '@/composer/stickers/useStickers';
import { getTheme } from '@/entities/preferences/selectors';
import { getStickersBySection, type StickerPack } from '@/entities/stickers/selectors';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import type { IconImage } from '@/platform/icons/types';
import { Text } from '@/platform/text';
import { purchaseStickerPack } from '@/shell/chat/sticker';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { List } from '@/ui/lists/List';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const SAMPLES = 5;

/** All packs of stickers, to be added to the user's own. */
export function StickerMarket({ componentId, closeButton }: { componentId: string; closeButton?: IconImage }) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const packs = useSelector(getStickersBySection);
  const loading = useStickers();
  useNavigatorStyles(componentId, theme);
  useTopBarButtons(componentId, { left: useCloseButton('close-edit-post', closeButton) });
  useFailureAlert();

  return (
    <View style={style.page}>
      <ThemedStatusBar />
      <List
        testID="sticker-packs"
        // Without an answer it is not known which packs are whole, or belong to the user.
        data={loading.status === 'failed' ? [] : [...packs.values()]}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <Pack pack={item} />}
        showsVerticalScrollIndicator={false}
        ListEmptyComponent={<NoStickers {...loading} />}
        contentContainerStyle={style.list}
      />
    </View>
  );
}

function Pack({ pack }: { pack: StickerPack }) {
  const style = getStyleSheet(useSelector(getTheme));
  const { id, name, stickers } = pack;
  return (
    <View testID={`pack-${id}`} style={style.pack}>
      <View style={style.header}>
        <View style={style.texts}>
          <Text style={style.name}>{name}</Text>
          <Text style={style.count}>{stickers.length} Stickers</Text>
        </View>
        <Ownership pack={pack} />
      </View>
      <StickerRow items={stickers.slice(0, SAMPLES)} countPerRow={SAMPLES} />
    </View>
  );
}

/** Whether the user has the pack, gets it just now, or can add it. */
function Ownership({ pack: { id, name, isOwned } }: { pack: StickerPack }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const status = useSelector(({ views, requests }: StoreState) =>
    views.sticker.purchasingStickerPackId === id ? requests.stickers.purchaseStickerPack.status : '',
  );
  const color = theme.colors.secondaryMain;
  if (status === 'started') return <ActivityIndicator size="large" color={color} />;
  if (isOwned || status === 'success') {
    return <AppIcon type="ion" name="md-checkmark-circle" size={25} style={{ color }} />;
  }
  return (
    <Touchable
      testID="add-pack"
      accessibilityLabel={`${intl.formatMessage({ id: 'add' })} ${name}`}
      onPress={() => void dispatch(purchaseStickerPack(id))}
      style={style.add}
    >
      <FormattedText id="add" style={style.addText} />
    </Touchable>
  );
}

const FAILURE = { id: 'sticker.market.failure', defaultMessage: 'Error has occurred. Please try again...' };

function useFailureAlert(): void {
  const intl = useIntl();
  const { status, error } = useSelector((state: StoreState) => state.requests.stickers.purchaseStickerPack);
  const before = useRef(status);
  useEffect(() => {
    // One that failed before the market opened has been told of.
    if (status === 'failure' && before.current !== status) {
      alert('Error', getErrorText(intl, toError(error), FAILURE));
    }
    before.current = status;
  }, [intl, status, error]);
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  page: { flex: 1, backgroundColor: colors.layoutTop },
  list: { flexGrow: 1, width: '100%', maxWidth: WIDEST, alignSelf: 'center' },
  pack: { alignItems: 'center', paddingTop: 16, borderBottomWidth: 1, borderBottomColor: colors.layoutDivider },
  header: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', paddingHorizontal: 16 },
  texts: { flex: 1 },
  name: { ...Typography.Small, fontWeight: '700', color: colors.textHighlighted },
  count: { ...Typography.Mini, color: colors.textMuted },
  add: { borderWidth: 1, borderColor: colors.primaryMain, borderRadius: 8, paddingHorizontal: 16, paddingVertical: 6 },
  addText: { ...Typography.Mini, fontWeight: '700', color: colors.primaryMain },
}));
