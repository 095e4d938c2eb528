import type { ComponentType, ReactNode, Ref } from 'react';
import type { ImageSourcePropType, StyleProp, TextInputProps, TextStyle, ViewStyle } from 'react-native';

export type SliderProps = {
  value: number;
  maximum: number;
  onSlidingStart?: (value: number) => void;
  onValueChange?: (value: number) => void;
  onSlidingComplete?: (value: number) => void;
  trackHeight?: number;
  trackColor?: string;
  /** The colour of the part before the thumb; `trackColor` when left out. */
  filledColor?: string;
  thumbStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  testID?: string;
};

export type ProgressRingProps = {
  size: number;
  width: number;
  /** 0 to 100, from the top, clockwise. */
  fill: number;
  color: string;
  trackColor?: string;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

export type GradientProps = {
  colors: string[];
  locations?: number[];
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

export type CalendarTheme = {
  backgroundColor?: string;
  textColor?: string;
  headerColor?: string;
  dayNameColor?: string;
  todayColor?: string;
  todayBackgroundColor?: string;
};

export type CalendarListProps = {
  /** Week days from Sunday on. */
  names: { months: string[]; monthsShort: string[]; days: string[]; daysShort: string[] };
  pastMonths: number;
  futureMonths: number;
  today: Date;
  theme?: CalendarTheme;
  /** YYYY-MM-DD */
  onDayPress: (day: { dateString: string }) => void;
  style?: StyleProp<ViewStyle>;
};

export type PagerHandle = { scrollTo(index: number): void };
export type PagerProps = {
  /** Turns a page every few seconds up to the last one; `autoplayTimeout` is in seconds. */
  autoplay?: boolean;
  autoplayTimeout?: number;
  showDots?: boolean;
  dotColor?: string;
  activeDotColor?: string;
  initialPage?: number;
  onIndexChanged?: (index: number) => void;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  ref?: Ref<PagerHandle>;
};

export type TabRoute = { key: string; title?: string };
export type TabState<R extends TabRoute> = { index: number; routes: R[] };
export type TabBarProps<R extends TabRoute> = { navigationState: TabState<R>; jumpTo: (key: string) => void };
export type TabViewProps<R extends TabRoute> = {
  navigationState: TabState<R>;
  renderScene: (scene: { route: R; jumpTo: (key: string) => void }) => ReactNode;
  renderTabBar?: (props: TabBarProps<R>) => ReactNode;
  onIndexChange: (index: number) => void;
  initialLayout?: { width: number; height?: number };
  style?: StyleProp<ViewStyle>;
};

export type StarRatingProps = {
  value: number;
  size?: number;
  /** A bundled picture with a hole in the form of a star, in place of the drawn one. */
  image?: ImageSourcePropType;
  filledColor?: string;
  emptyColor?: string;
  style?: StyleProp<ViewStyle>;
};

export type MasonryImage = {
  id: string;
  uri: string;
  dimensions: { width: number; height: number };
  /** For those who do not see it. */
  label?: string;
};
export type MasonryGridProps<T extends MasonryImage> = {
  images: T[];
  columns: number;
  /** Of the whole grid. */
  width: number;
  gap?: number;
  onEndReached?: () => void;
  /** In screen heights from the end. */
  endThreshold?: number;
  onPress: (image: T) => void;
  /** What lies over a picture, if anything. */
  renderOver?: (image: T) => ReactNode;
  style?: StyleProp<ViewStyle>;
};

export type BannerType = 'info' | 'warn' | 'error' | 'success';
export type DropdownBannerHandle = {
  alertWithType(type: BannerType, title: string, message: string): void;
  close(): void;
};
export type DropdownBannerProps = {
  colors: Record<BannerType, string>;
  icons?: Partial<Record<BannerType, ImageSourcePropType>>;
  closeInterval?: number;
  onClose?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  messageStyle?: StyleProp<TextStyle>;
  /** Set before the mount ends, so that a banner can be raised by the parent's mount effect. */
  ref?: Ref<DropdownBannerHandle>;
};

/** An animation plays as soon as it is shown; `play` starts it again. */
export type VectorAnimationHandle = { play(): void };
export type VectorAnimationProps = {
  /** The animation's parsed JSON. */
  source: object;
  loop?: boolean;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<VectorAnimationHandle>;
};

export type CodeCellInputHandle = { focus(): void; blur(): void; shake(): void };
export type CodeCellInputProps = {
  value: string;
  cells: number;
  spacing?: number;
  textStyle?: StyleProp<TextStyle>;
  cellStyle?: StyleProp<ViewStyle>;
  focusedCellStyle?: StyleProp<ViewStyle>;
  onChange: (text: string) => void;
  onBackspace?: (text: string) => void;
  onFilled?: (text: string) => void;
  autoFocus?: boolean;
  editable?: TextInputProps['editable'];
  accessibilityLabel?: string;
  testID?: string;
  ref?: Ref<CodeCellInputHandle>;
};

/** Each widget is a module of its own, so that who wants one does not load the others. */
export type VectorAnimationModule = { readonly VectorAnimation: ComponentType<VectorAnimationProps> };
