import { useState } from 'react';
import { LayoutAnimation, type LayoutChangeEvent, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Pager } from '@/platform/widgets/Pager';
import { VectorAnimation } from '@/platform/widgets/VectorAnimation';
import { FormattedText } from '@/ui/FormattedText';
import { formColumn } from '@/ui/layout/columns';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import companies from '../../../assets/animations/walkthrough-companies.json';
import people from '../../../assets/animations/walkthrough-people.json';
import search from '../../../assets/animations/walkthrough-search.json';

const PAGES = [
  {
    id: 'job',
    titleId: 'mobile.welcome.job',
    titleHightlightId: 'mobile.welcome.job.highlight',
    descriptionId: 'mobile.welcome.job.description',
    animation: search,
  },
  {
    id: 'review',
    titleId: 'mobile.welcome.review',
    titleHightlightId: 'mobile.welcome.review.highlight',
    descriptionId: 'mobile.welcome.review.description',
    animation: companies,
  },
  {
    id: 'profession',
    titleId: 'mobile.welcome.profession',
    titleHightlightId: 'mobile.welcome.profession.highlight',
    descriptionId: 'mobile.welcome.profession.description',
    animation: people,
  },
] as const;

const MARGIN = 48;
/** What a page's texts need at most, as a rule, so that the first page does not jump when they are measured. */
const TEXT_HEIGHT = 200;
/** Long enough to read a page. */
const SECONDS_A_PAGE = 5;

/** Three pages that turn by themselves, below an animation that stays in its place. */
export function Walkthrough({ footerHeight }: { footerHeight: number }) {
  const style = getStyleSheet(useSelector(getTheme));
  const window = useWindowDimensions();
  const [swiperIndex, setSwiperIndex] = useState(0);
  const [textHeight, setTextHeight] = useState(TEXT_HEIGHT);

  // The tallest text decides for all pages, so that nothing jumps when a page turns.
  const room = window.height - footerHeight - textHeight - MARGIN;
  const box = { width: window.width, height: Math.max(0, Math.min(window.width, room)) };

  const handleChangeSwiperIndex = (index: number) => {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setSwiperIndex(index);
  };

  const handleDescriptionLayout = ({ nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    setTextHeight((tallest) => Math.max(tallest, height));
  };

  return (
    <View style={style.content}>
      <View style={[style.animation, box]}>
        <VectorAnimation source={PAGES[swiperIndex]?.animation ?? search} style={box} />
      </View>
      <Pager
        autoplay
        autoplayTimeout={SECONDS_A_PAGE}
        style={StyleSheet.absoluteFill}
        onIndexChanged={handleChangeSwiperIndex}
      >
        {PAGES.map(({ id, titleId, titleHightlightId, descriptionId }, page) => (
          <View key={`image_${id}`}>
            <View style={box} />
            <View style={style.pagination} aria-hidden>
              {PAGES.map((other, index) => (
                <View key={other.id} style={style.position}>
                  <View style={[style.pointer, index !== page && style.hidden]} />
                  <View style={[style.bar, index === page && style.activeBar]} />
                </View>
              ))}
            </View>
            <View style={style.texts} onLayout={handleDescriptionLayout}>
              <FormattedText
                id={titleId}
                values={{ highlight: <FormattedText id={titleHightlightId} style={style.highlight} /> }}
                accessibilityRole="header"
                style={style.title}
              />
              <FormattedText id={descriptionId} style={style.description} />
            </View>
          </View>
        ))}
      </Pager>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  content: { flex: 1 },
  animation: { position: 'absolute', top: 0, alignItems: 'center', backgroundColor: colors.primaryMain },
  pagination: { flexDirection: 'row' },
  position: { flex: 1, alignItems: 'center' },
  pointer: {
    borderLeftWidth: 20,
    borderRightWidth: 20,
    borderTopWidth: 16,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
    borderTopColor: colors.primaryMain,
  },
  hidden: { opacity: 0 },
  bar: { height: 6, borderRadius: 3, alignSelf: 'stretch', marginHorizontal: 4, backgroundColor: colors.layoutDivider },
  activeBar: { backgroundColor: colors.secondaryDark },
  texts: { ...formColumn, paddingHorizontal: 16, paddingTop: 24 },
  title: {
    fontFamily: 'FiraSans-ExtraBold',
    fontWeight: '800',
    fontSize: 24,
    lineHeight: 30,
    letterSpacing: -0.32,
    color: colors.textHighlighted,
  },
  highlight: { color: colors.secondaryDark },
  description: {
    fontFamily: 'FiraSans-Regular',
    fontWeight: '400',
    fontSize: 14,
    lineHeight: 20,
    letterSpacing: -0.16,
    marginTop: 8,
    color: colors.textMuted,
  },
}));
