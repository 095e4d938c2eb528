import { StyleSheet, type TextStyle } from 'react-native';
import { select } from '@/platform/device';
import { makeStyleFromTheme } from '@/ui/theme/colors';

const TEXT_FONT = 'Roboto';
const TITLE_FONT = 'NotoSansJP-Bold';

/** The type scale, from the largest to the smallest. */
export const Typography = {
  DisplayDesktop: { fontSize: 46, lineHeight: 52, fontWeight: '900', fontFamily: TITLE_FONT },
  Display: { fontSize: 38, lineHeight: 44, fontWeight: '900', fontFamily: TITLE_FONT },
  Title: { fontSize: 32, lineHeight: 36, fontWeight: '500', letterSpacing: 0.36, fontFamily: TITLE_FONT },
  Large: { fontSize: 24, lineHeight: 30, fontWeight: '500', letterSpacing: 0.08, fontFamily: TEXT_FONT },
  Regular: { fontSize: 18, lineHeight: 26, fontWeight: '500', letterSpacing: -0.44, fontFamily: TEXT_FONT },
  Small: { fontSize: 16, lineHeight: 22, fontWeight: '400', letterSpacing: -0.32, fontFamily: TEXT_FONT },
  Mini: { fontSize: 14, lineHeight: 20, fontWeight: '400', letterSpacing: -0.16, fontFamily: TEXT_FONT },
  Micro: { fontSize: 12, lineHeight: 18, fontWeight: '500', fontFamily: TEXT_FONT },
} as const satisfies Record<string, TextStyle>;

const { Large, Regular, Small, Mini, Micro } = Typography;

const centered = { alignItems: 'center', justifyContent: 'center' } as const;

/** The named styles that many screens share, in the colours of the theme. */
export const globalStylesWithTheme = makeStyleFromTheme(({ colors }) => {
  const {
    absoluteLight,
    absoluteWhite,
    layoutBottom,
    layoutDivider,
    layoutTop,
    primaryMain,
    secondaryDark,
    textDisabled,
    textHighlighted,
    textMuted,
  } = colors;

  const button = { borderRadius: 8, height: 54, ...centered } as const;
  const buttonText = { ...Mini, fontWeight: '700', fontStyle: 'normal', textAlign: 'center' } as const;
  const input = { fontSize: 16, color: textHighlighted, flex: 1, flexWrap: 'wrap', fontFamily: TEXT_FONT } as const;

  return {
    // Buttons
    signupButton: { ...button, backgroundColor: primaryMain },
    signupButtonDisabeld: { ...button, backgroundColor: layoutDivider },
    signupButtonText: { ...buttonText, color: absoluteWhite },
    signupButtonTextDisabled: { ...buttonText, color: textDisabled },
    primaryButtonText: { ...Small, fontWeight: '700', color: absoluteWhite },
    secondaryButtonContainer: { ...button, borderWidth: 1, borderColor: layoutDivider },
    secondaryButtonDisabled: { ...button, borderWidth: 1, borderColor: layoutBottom, opacity: 0.4 },
    secondaryButtonText: { ...Mini, fontWeight: '500', color: textMuted },
    primaryTextButton: { ...Mini, fontWeight: '500', color: primaryMain },
    textButtonPrimary: { ...Small, fontWeight: '400', color: primaryMain },
    textBoldButtonSecondary: { ...Small, fontWeight: '700', color: secondaryDark },
    oauthButton: { ...button, backgroundColor: layoutBottom },
    oauthButtonDisabled: { ...button, backgroundColor: `${layoutBottom}50` },
    checkboxButtonContainer: {
      marginVertical: 4,
      borderWidth: 1,
      borderColor: layoutDivider,
      borderRadius: 6,
      padding: 4,
    },
    floatingButton: {
      backgroundColor: primaryMain,
      width: 64,
      height: 64,
      borderRadius: 32,
      shadowColor: layoutTop,
      shadowOffset: { width: 0, height: 2 },
      shadowOpacity: 0.5,
      shadowRadius: 4,
      elevation: 2,
      ...centered,
    },
    floatingButtonIcon: { fontSize: 24, color: absoluteLight },

    // Texts
    headerV2: { ...Regular, fontWeight: '500', color: textHighlighted },
    headerV3: { ...Large, fontWeight: '700', color: textHighlighted },
    subheader: { textAlign: 'center', fontSize: 16, lineHeight: 22, color: textHighlighted, marginBottom: 15 },
    subheaderV2: { ...Small, color: textHighlighted },
    description: { ...Small, color: textHighlighted },
    titleMini: { ...Mini, fontWeight: '700', color: textDisabled },
    sectionLabel: { ...Micro, fontWeight: '500', color: textMuted },
    microText: { ...Micro, fontWeight: '400', color: textMuted },
    info: { fontSize: 16, fontWeight: '400', color: colors.stateInfo, lineHeight: 22 },
    tip: { fontSize: 12, lineHeight: 16, color: textMuted },
    textWithLink: { ...Mini, fontWeight: '400', color: textMuted },
    linkSecondary: { ...Mini, fontWeight: '500', color: secondaryDark },
    errorLabel: {
      color: colors.stateAlert,
      marginTop: 8,
      marginBottom: 8,
      paddingHorizontal: 8,
      fontSize: 12,
      textAlign: 'left',
    },

    // Inputs
    textInput: { ...input, fontWeight: '400', letterSpacing: -0.32 },
    textInputV2: { ...input, fontStyle: 'normal', lineHeight: 22, letterSpacing: 0, height: 22, marginBottom: 0 },
    textInputContainer: { borderRadius: 8, backgroundColor: layoutBottom, marginVertical: 8, marginHorizontal: 0 },
    textInputContainerV2: {
      flexDirection: 'row',
      justifyContent: 'space-between',
      borderWidth: 1,
      backgroundColor: layoutBottom,
      borderRadius: 8,
      ...select({ ios: { paddingVertical: 12, paddingHorizontal: 16 }, android: { paddingHorizontal: 16 } }),
    },
    pinTextStyle: { ...Small, fontWeight: '700', color: textHighlighted },
    pinCellStyle: { borderWidth: 1, borderColor: layoutBottom, backgroundColor: layoutBottom, borderRadius: 8 },
    pinCellFocusedStyle: { borderWidth: 1, borderColor: primaryMain, borderRadius: 8 },

    // Bulletins and sheets
    bulletinTime: { ...Micro, fontWeight: '400', color: textDisabled },
    bulletinCompanyName: { ...Micro, fontWeight: '500', color: primaryMain, flexShrink: 1 },
    bulletinUsername: { ...Micro, fontWeight: '400', color: textMuted, flexShrink: 1 },
    bulletinDot: { color: textDisabled, paddingHorizontal: 4, fontSize: 12 },
    closeIcon: { fontSize: 22, color: textDisabled },
    slideUpPanelHeaderContainer: {
      backgroundColor: layoutBottom,
      borderBottomWidth: 1,
      borderBottomColor: layoutDivider,
      padding: 8,
      height: 64,
      borderTopLeftRadius: 8,
      borderTopRightRadius: 8,
      ...centered,
    },
    shadow: {
      shadowColor: layoutBottom,
      shadowOffset: { width: 1, height: 1 },
      shadowRadius: 2,
      shadowOpacity: 1,
      elevation: 2,
    },
  } as const;
});

/** The named styles that are the same in every theme. */
export const GlobalStyles = StyleSheet.create({
  safeArea: { flex: 1 },
  container: { flex: 1, flexDirection: 'column', backgroundColor: 'white', ...centered },
  header: { textAlign: 'center', marginTop: 15, marginBottom: 15, fontSize: 32, fontWeight: '500' },
  buttonText: { color: '#5890FF', fontSize: 18 },
  label: { fontSize: 20, fontWeight: '400' },
  inputBox: {
    fontSize: 16,
    height: 45,
    borderColor: 'gainsboro',
    borderWidth: 1,
    marginTop: 5,
    marginBottom: 5,
    paddingLeft: 10,
    alignSelf: 'stretch',
    borderRadius: 3,
    color: '#3d3c40',
  },
  centered,
  justifyCentered: { justifyContent: 'center' },
  alingCentered: { alignItems: 'center' },
  floatingButtonContainer: { position: 'absolute', right: 24, bottom: 24, zIndex: 100 },
  row: { flexDirection: 'row' },
  placeholderImage: { width: 160, height: 160 },
  bottomButtonContainer: { padding: 8, width: '100%' },
  subContainer: { justifyContent: 'space-between', flex: 1 },
  scrollView: { flexGrow: 1 },
  oauthButtonContainer: { marginVertical: 8, width: 56, height: 56, marginRight: 16 },
  oauthButtonImage: { width: 24, height: 24 },
});
