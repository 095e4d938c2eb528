import type { ComponentType } from 'react';
import type { Fn, Off } from '../common';
import type { IconImage } from '../icons/types';

/** A screen, overlay, title or button, named by its registered name. A missing id is made up. */
export type Component = { name: string; id?: string; passProps?: object; options?: Options };

/** The first is the root, the last is shown. */
export type Stack = { stack: Component[] };

export type Layout = Stack | { bottomTabs: { id: string; children: Stack[] }; leftMenu?: Component };

/** What every screen gets besides its passProps. */
export type ScreenInput = { componentId: string };

/** A component that can be registered. Its static options are read when it is registered. */
export type ScreenComponent = ComponentType<ScreenInput> & { options?: Options };

/** Only asked for its static options, so that it may want any props. */
export type BareComponent = ComponentType<never> & { options?: Options };

export type LazyScreen = { component: ScreenComponent; options?: Options };
export type LazyRegistrator = (name: string) => Promise<LazyScreen> | undefined;

export type ScreenHandlers = {
  navigationButtonPressed?(event: { buttonId: string }): void;
  screenDidAppear?(): void;
  screenDidDisappear?(): void;
};

export type Shown = { componentId: string; componentName: string; kind: 'screen' | 'overlay' };
export type TabSelected = { selectedTabIndex: number; unselectedTabIndex: number };

export type Button = {
  id: string;
  text?: string;
  icon?: IconImage;
  component?: Component;
  color?: string;
  enabled?: boolean;
  showAsAction?: string;
};

export type Tween = { from: number; to: number; duration: number };
export type Motion = { enabled?: boolean; alpha?: Tween; translationY?: Tween };

export type Options = {
  layout?: {
    backgroundColor?: string;
    componentBackgroundColor?: string;
    orientation?: ('portrait' | 'landscape')[];
  };
  statusBar?: { visible?: boolean; style?: 'light' | 'dark' };
  topBar?: {
    visible?: boolean;
    animate?: boolean;
    height?: number;
    background?: { color?: string };
    title?: {
      text?: string;
      color?: string;
      fontSize?: number;
      lineHeight?: number;
      letterSpacing?: number;
      alignment?: 'center';
      component?: Component;
    };
    backButton?: {
      visible?: boolean;
      icon?: IconImage;
      color?: string;
      showTitle?: boolean;
      accessibilityLabel?: string;
    };
    leftButtons?: Button[];
    rightButtons?: Button[];
    leftButtonColor?: string;
    rightButtonColor?: string;
  };
  bottomTabs?: {
    visible?: boolean;
    animate?: boolean;
    backgroundColor?: string;
    drawBehind?: boolean;
    titleDisplayMode?: 'alwaysHide';
    currentTabIndex?: number;
  };
  bottomTab?: {
    icon?: IconImage;
    iconColor?: string;
    selectedIconColor?: string;
    dotIndicator?: { visible?: boolean; color?: string; size?: number; animated?: boolean };
    /** The tab in words, and its dot. Asked for anew at each drawing, since the language can change. */
    describe?: (hasDot: boolean) => string;
  };
  sideMenu?: {
    left?: { enabled?: boolean; visible?: boolean };
    right?: { enabled?: boolean; visible?: boolean };
  };
  modalPresentationStyle?: 'fullScreen' | 'none' | 'overCurrentContext';
  animations?: { push?: Motion; pop?: Motion; showModal?: Motion; dismissModal?: Motion };
  overlay?: { interceptTouchOutside?: boolean };
  hardwareBack?: 'screen';
};

export type NavigationModule = {
  /** The entry registers it as the app's root. */
  NavigationRoot: ComponentType;

  registerComponent(name: string, wrapped: ScreenComponent, bare?: BareComponent): void;
  setLazyRegistrator(load: LazyRegistrator): void;
  setDefaultOptions(options: Options): void;

  // The layout changes and the events go out inside the call; the promise resolves when all is drawn.
  // An id that is not shown rejects with the code "notShown".
  setRoot(layout: Layout): Promise<void>;
  push(onId: string, component: Component): Promise<void>;
  /** Gives an open screen other inputs; those that are not named stay. */
  updateProps(id: string, passProps: object): Promise<void>;
  pop(id: string): Promise<void>;
  popTo(id: string): Promise<void>;
  popToRoot(id: string): Promise<void>;
  showModal(stack: Stack): Promise<void>;
  dismissModal(id: string, options?: Options): Promise<void>;
  dismissAllModals(options?: Options): Promise<void>;
  showOverlay(component: Component): Promise<void>;
  dismissOverlay(id: string): Promise<void>;
  mergeOptions(id: string, options: Options): void;
  /** Whether a screen is open under this id, also one that others cover. */
  isOpen(id: string): boolean;

  /** Closes the screen that calls it, and never another one that stands in its place. */
  useClose(): () => void;
  /** Ties the handlers, always as last drawn, to the screen or overlay that calls it. */
  useScreen(handlers: ScreenHandlers): void;

  onAppLaunched(listener: Fn): Off;
  onAppeared(listener: (event: Shown) => void): Off;
  onDisappeared(listener: (event: Shown) => void): Off;
  onTabPressed(listener: (event: { tabIndex: number }) => void): Off;
  onTabSelected(listener: (event: TabSelected) => void): Off;

  /** Runs the task once no transition runs, at most 500 ms later. */
  afterInteractions(task: Fn): Off;

  testing: {
    /** Pushes any screen on the one that is on top. */
    open(name: string, passProps?: object): Promise<void>;
    /** Tells the app again that it was launched, as when Android rebuilds it. */
    relaunch(): void;
    /** The ids on screen, lowest first, overlays last. */
    ids(): string[];
    /** The commands themselves, for tests that bring their own screens. */
    commands: Pick<
      NavigationModule,
      | 'registerComponent'
      | 'setRoot'
      | 'push'
      | 'pop'
      | 'popTo'
      | 'popToRoot'
      | 'showModal'
      | 'dismissModal'
      | 'dismissAllModals'
      | 'showOverlay'
      | 'dismissOverlay'
      | 'mergeOptions'
      | 'onAppeared'
      | 'onDisappeared'
      | 'onTabPressed'
      | 'onTabSelected'
    >;
  };
};

declare global {
  interface PlatformTestHooks {
    navigation?: NavigationModule['testing'];
  }
}
