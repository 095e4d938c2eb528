import type { ScreenName, ScreenProps } from '@/app/screens';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import { deepMerge } from '@/common/objects';
import { getStore } from '@/common/store-holder';
import { getTheme } from '@/entities/preferences/selectors';
import type { Theme } from '@/entities/preferences/theme';
import type { MessageId } from '@/i18n/formatter';
import { createIntl, type IntlShape } from '@/i18n/IntlProvider';
import { t } from '@/i18n/t';
import { alert } from '@/platform/alert';
import { PlatformError } from '@/platform/common';
import { isAndroid } from '@/platform/device';
import { getImageSource, keepLoadingIconSet } from '@/platform/icons';
import { dismiss as dismissKeyboard } from '@/platform/keyboard';
import * as host from '@/platform/navigation';
import type { Button, Component, Options } from '@/platform/navigation/types';
import { getCurrentLocale } from '@/shell/device/locale';
import { getCloseButton } from '@/shell/navigation/close-button';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { restartApp } from '@/shell/restart';

/** What a screen cannot do without has to be passed. */
type Inputs<Name extends ScreenName> =
  Partial<ScreenProps<Name>> extends ScreenProps<Name>
    ? [passProps?: ScreenProps<Name>, options?: Options]
    : [passProps: ScreenProps<Name>, options?: Options];

const BOTTOM_TAB = 'BOTTOM_TAB';
/** Stands for a moment between two sessions and draws nothing. */
export const EMPTY_SCREEN = 'Empty';
const FLASH_TIME = 3000;
const FADE = 250;

/** These ask before they leave, so the phone's back button only tells them that it was pressed. */
const ASKED_ABOUT_BACK = new Set(['Permalink', 'LongPost', 'Search']);

const currentTheme = (): Theme => getTheme(getStore().getState());
const topId = (): string => AppRuntimeState.getNavigationTopComponentId() ?? '';

function backButton(color: string) {
  const intl = createIntl(getCurrentLocale(getStore().getState()));
  return { color, showTitle: false, accessibilityLabel: intl.formatMessage({ id: 'mobile.rate.back' }) };
}

/**
 * A screen may be gone by the time it is addressed, or not be built: nothing happens then, and no caller has to mind.
 * Answers whether the command was carried out.
 */
async function attempt(command: Promise<void>): Promise<boolean> {
  try {
    await command;
    return true;
  } catch {
    return false;
  }
}

function offerNewVersion(): void {
  const intl = createIntl(getCurrentLocale(getStore().getState()));
  alert(intl.formatMessage({ id: 'mobile.client_upgrade.listener.message' }), undefined, [
    { text: intl.formatMessage({ id: 'mobile.client_upgrade.listener.dismiss_button' }), style: 'cancel' },
    {
      text: intl.formatMessage({ id: 'mobile.client_upgrade.listener.upgrade_button' }),
      onPress: () => void restartApp(),
    },
  ]);
}

/** As above. Whoever waits for the screen is told when its code cannot be fetched. */
async function attemptOpening(command: Promise<void>): Promise<boolean> {
  try {
    await command;
    return true;
  } catch (error) {
    const reason = error instanceof PlatformError && error.code;
    if (reason === 'outdated') offerNewVersion();
    if (reason === 'network') {
      const { WARN } = General.FEEDBACK_TYPES;
      flashMessage(WARN, '', '', 'mobile.flash_message.oops', 'mobile.failed_network_action.title');
    }
    return false;
  }
}

// --- Roots

let roots = 0;

/** A root that was asked for earlier and is still waiting for its icons must not take the place of this one. */
function setRoot(layout: Parameters<typeof host.setRoot>[0]): Promise<boolean> {
  roots += 1;
  return attempt(host.setRoot(layout));
}

const SEGMENTS = General.SEGMENTS;

const TABS = [
  // No text says it in all languages.
  { id: 'Board', name: 'Board', segment: SEGMENTS.PUBLIC_BOARD, icon: 'home-filled', text: null },
  {
    id: 'JobBoard',
    name: 'JobBoard',
    segment: SEGMENTS.JOB_BOARD,
    icon: 'briefcase-1',
    text: t('mobile.company.job_board.browse_job'),
  },
  {
    id: 'Search',
    name: 'Search',
    segment: SEGMENTS.SEARCH,
    icon: 'search-magnifying-glass-filled',
    text: t('search_bar.search'),
  },
  {
    id: 'Notification',
    name: 'NotificationList',
    segment: SEGMENTS.NOTIFICATION,
    icon: 'bell-notification-filled',
    text: t('mobile.routes.activity'),
  },
] as const;

/** What screen readers call a tab. The dot on it stands for news. */
function describeTab(tab: (typeof TABS)[number], hasDot: boolean): string {
  const { formatMessage } = createIntl(getCurrentLocale(getStore().getState()));
  const name = tab.text ? formatMessage({ id: tab.text }) : tab.id;
  return hasDot ? `${name}, ${formatMessage({ id: 'mobile.channel_list.unreads' })}` : name;
}

type TabProps = { selectedSegment: number };

function tabTopBar(id: string, passProps: TabProps, theme: Theme): Options['topBar'] {
  const { layoutTop, textHighlighted } = theme.colors;
  const shown = { visible: true, animate: true, background: { color: layoutTop } };
  switch (passProps.selectedSegment) {
    case SEGMENTS.SEARCH:
      return { visible: false, animate: true };
    case SEGMENTS.DIRECT_MESSAGES:
    case SEGMENTS.NOTIFICATION:
      return { ...shown, title: { text: 'Activity', alignment: 'center', color: textHighlighted, fontSize: 16 } };
    case SEGMENTS.PUBLIC_BOARD:
    case SEGMENTS.JOB_BOARD: {
      const component = { name: 'TopBarTitle', id, passProps: { ...passProps, theme } };
      return { ...shown, title: { component, alignment: 'center' } };
    }
    default:
      return { visible: true, animate: true };
  }
}

const drawTabIcons = (color: string) => Promise.all(TABS.map(({ icon }) => getImageSource('ambrell', icon, 24, color)));

/** Tabs that opened while the line was broken off are empty until then. */
async function drawMissingTabIcons(color: string): Promise<void> {
  await keepLoadingIconSet('ambrell');
  const icons = await drawTabIcons(color);
  for (const [index, { id }] of TABS.entries()) host.mergeOptions(id, { bottomTab: { icon: icons[index] } });
}

/** Opens the four tabs. What is passed reaches each of them. */
export async function resetToChannel(passProps: object = {}): Promise<void> {
  roots += 1;
  const own = roots;
  const theme = currentTheme();
  const { layoutTop, layoutDivider, textDisabled, primaryMain } = theme.colors;
  const icons = await drawTabIcons(layoutDivider);
  if (own !== roots) return;

  const children = TABS.map((tab, index) => {
    const { id, name, segment } = tab;
    const tabProps: TabProps = { selectedSegment: segment, ...passProps };
    const options: Options = {
      layout: { backgroundColor: layoutTop, componentBackgroundColor: layoutTop },
      statusBar: { visible: true },
      bottomTab: {
        icon: icons[index],
        iconColor: textDisabled,
        selectedIconColor: primaryMain,
        describe: (hasDot) => describeTab(tab, hasDot),
      },
      bottomTabs: {
        animate: isAndroid,
        visible: true,
        backgroundColor: layoutTop,
        drawBehind: false,
        titleDisplayMode: 'alwaysHide',
      },
      topBar: tabTopBar(id, tabProps, theme),
    };
    return { stack: [{ id, name, passProps: tabProps, options }] };
  });
  const opening = setRoot({ bottomTabs: { id: BOTTOM_TAB, children } });
  const { notifications, seenUntil } = getStore().getState().entities.notifications;
  setNotificationBadge(Object.values(notifications).some((one) => !one.is_read && one.create_at > seenUntil));
  void drawMissingTabIcons(layoutDivider);
  await opening;
}

async function resetToSignIn(name: string, passProps: object): Promise<void> {
  const { layoutTop } = currentTheme().colors;
  AppRuntimeState.clearNavigationComponents();
  const options: Options = {
    layout: { backgroundColor: layoutTop, componentBackgroundColor: layoutTop },
    statusBar: { visible: true },
    topBar: { visible: false },
  };
  await setRoot({ stack: [{ name, passProps, options }] });
}

export const resetToLogin = (passProps: object = {}): Promise<void> => resetToSignIn('Login', passProps);
export const resetToWelcome = (passProps: object = {}): Promise<void> => resetToSignIn('Welcome', passProps);

export async function resetToSelectServer(allowOtherServers: boolean): Promise<void> {
  const { textHighlighted, absoluteLight } = currentTheme().colors;
  const options: Options = {
    statusBar: { visible: true },
    topBar: {
      visible: false,
      height: 0,
      backButton: backButton(textHighlighted),
      background: { color: absoluteLight },
    },
  };
  await setRoot({ stack: [{ name: 'SelectServer', passProps: { allowOtherServers }, options }] });
}

/** Takes all screens away, and resolves when they are gone. */
export async function clearScreens(): Promise<void> {
  const { layoutTop } = currentTheme().colors;
  AppRuntimeState.clearNavigationComponents();
  AppRuntimeState.modalComponentIdStack = [];
  const options: Options = { layout: { backgroundColor: layoutTop }, topBar: { visible: false } };
  await setRoot({ stack: [{ name: EMPTY_SCREEN, options }] });
}

export async function resetToTeams<Name extends ScreenName>(
  name: Name,
  title: string,
  ...[passProps, options = {}]: Inputs<Name>
): Promise<void> {
  const { layoutTop, textHighlighted } = currentTheme().colors;
  const defaults: Options = {
    layout: { componentBackgroundColor: layoutTop },
    statusBar: { visible: true },
    topBar: {
      visible: true,
      title: { text: title, color: textHighlighted },
      backButton: backButton(textHighlighted),
      background: { color: layoutTop },
    },
  };
  await setRoot({ stack: [{ id: name, name, passProps, options: deepMerge(defaults, options) }] });
}

// --- Pushing

async function pushOn(below: string, name: string, title: string, passProps?: object, options: Options = {}) {
  const { layoutTop, textHighlighted, textMuted } = currentTheme().colors;
  const defaults: Options = {
    layout: { backgroundColor: layoutTop, componentBackgroundColor: layoutTop },
    bottomTabs: { visible: false, backgroundColor: layoutTop },
    sideMenu: { left: { enabled: false }, right: { enabled: false } },
    topBar: {
      animate: true,
      visible: true,
      backButton: backButton(textMuted),
      background: { color: layoutTop },
      title: { text: title, color: textHighlighted, fontSize: 16, lineHeight: 22, letterSpacing: 0 },
    },
  };
  await attemptOpening(host.push(below, { id: name, name, passProps, options: deepMerge(defaults, options) }));
}

/** Opens a screen on the stack that is on top at the time of the call. */
export const goToScreen = <Name extends ScreenName>(
  name: Name,
  title: string,
  ...[passProps, options = {}]: Inputs<Name>
): Promise<void> => pushOn(topId(), name, title, passProps, options);

/** Forgets the screens below first: the new one is noted as soon as it shows, which may be within the call. */
function startAnew(name: string, title: string, passProps: object | undefined, options: Options): void {
  const below = topId();
  AppRuntimeState.clearNavigationComponents();
  void pushOn(below, name, title, passProps, options);
}

/** Both replace what is shown without the usual slide. */
const still: Options = { animations: { push: { enabled: false }, pop: { enabled: false } } };

export function goToScreenWithSlideUpAnimation<Name extends ScreenName>(
  name: Name,
  title: string,
  ...[passProps, options = {}]: Inputs<Name>
): void {
  const { textHighlighted } = currentTheme().colors;
  const defaults: Options = { topBar: { title: { alignment: 'center', color: textHighlighted, fontSize: 16 } } };
  startAnew(name, title, passProps, deepMerge(defaults, still, options));
}

export function resetToScreen<Name extends ScreenName>(name: Name, ...[passProps, options = {}]: Inputs<Name>): void {
  const defaults: Options = { topBar: { visible: false } };
  startAnew(name, '', passProps, deepMerge(defaults, still, options));
}

/** There are no previews to hold open: a peek opens the screen. */
export function peek<Name extends ScreenName>(name: Name, ...[passProps, options = {}]: Inputs<Name>): void {
  void attempt(host.push(topId(), { name, passProps, options }));
}

export function popTopScreen(componentId?: string): void {
  void attempt(host.pop(componentId || topId()));
}

/** Goes back to a screen further down, past all that lies over it. */
export async function popTo(componentId: string): Promise<void> {
  await attempt(host.popTo(componentId));
}

export async function popToRoot(): Promise<void> {
  await attempt(host.popToRoot(topId()));
}

// --- Modals

async function openModal(name: string, passProps: object | undefined, options: Options): Promise<void> {
  const below = topId();
  const hardwareBack = ASKED_ABOUT_BACK.has(name) ? { hardwareBack: 'screen' as const } : {};
  const opening = host.showModal({ stack: [{ id: name, name, passProps, options: { ...hardwareBack, ...options } }] });
  AppRuntimeState.addModalComponentId(below);
  if (await attemptOpening(opening)) return;
  const ids = AppRuntimeState.modalComponentIdStack;
  const index = ids.lastIndexOf(below);
  AppRuntimeState.modalComponentIdStack = ids.filter((_, position) => position !== index);
}

function modalOptions(title: string, buttonColor: string, theme: Theme): Options {
  const { layoutTop, textHighlighted } = theme.colors;
  return {
    layout: { componentBackgroundColor: layoutTop },
    statusBar: { visible: true },
    topBar: {
      animate: true,
      visible: true,
      backButton: backButton(buttonColor),
      background: { color: layoutTop },
      title: { text: title, color: textHighlighted, fontSize: 16 },
      leftButtonColor: buttonColor,
      rightButtonColor: buttonColor,
    },
  };
}

function openFullModal(name: string, title: string, passProps: object | undefined, options: Options): Promise<void> {
  const theme = currentTheme();
  const presentation: Options = { modalPresentationStyle: isAndroid ? 'none' : 'fullScreen' };
  const defaults = { ...modalOptions(title, theme.colors.textMuted, theme), ...presentation };
  return openModal(name, passProps, deepMerge(defaults, options));
}

export const showModal = <Name extends ScreenName>(
  name: Name,
  title: string,
  ...[passProps, options = {}]: Inputs<Name>
): Promise<void> => openFullModal(name, title, passProps, options);

export function showNativeModal<Name extends ScreenName>(
  name: Name,
  title: string,
  ...[passProps, options = {}]: Inputs<Name>
): Promise<void> {
  const theme = currentTheme();
  return openModal(name, passProps, deepMerge(modalOptions(title, theme.colors.textDisabled, theme), options));
}

/** What lies over a screen without hiding it fades in and out. */
function overContext(theme: Theme): Options {
  return {
    modalPresentationStyle: 'overCurrentContext',
    layout: { backgroundColor: theme.colors.overlay, componentBackgroundColor: 'transparent' },
    animations: {
      showModal: { enabled: true, alpha: { from: 0, to: 1, duration: FADE } },
      dismissModal: { enabled: isAndroid, alpha: { from: 1, to: 0, duration: FADE } },
    },
  };
}

export function showModalOverCurrentContext<Name extends ScreenName>(
  name: Name,
  ...[passProps, options = {}]: Inputs<Name>
): Promise<void> {
  const hidden: Options = { topBar: { visible: false, height: 0 } };
  return openFullModal(name, '', passProps, deepMerge(overContext(currentTheme()), hidden, options));
}

/** For the screens that leave the button to close them to their opener. */
export async function showClosableModal(
  name: 'Settings' | 'RecentMentions',
  title: string,
  intl: Pick<IntlShape, 'formatMessage'>,
): Promise<void> {
  const icon = await getCloseButton(currentTheme());
  const close = { id: 'close-settings', text: intl.formatMessage({ id: 'close' }), icon };
  await showModal(name, title, {}, { topBar: { leftButtons: [close] } });
}

export const showSearchModal = (initialValue = ''): Promise<void> =>
  showModal('Search', '', { initialValue }, { topBar: { visible: false, height: 0 } });

export async function showTermsOfServiceModal(intl: Pick<IntlShape, 'formatMessage'>): Promise<void> {
  const theme = currentTheme();
  const { layoutTop, textHighlighted } = theme.colors;
  const closeButton = await getCloseButton(theme);
  const title = intl.formatMessage({ id: 'mobile.tos_link' });
  const shown: Options = {
    layout: { backgroundColor: layoutTop },
    topBar: { visible: true, title: { text: title, color: textHighlighted } },
  };
  await showModal('TermsOfService', title, { closeButton }, deepMerge(overContext(theme), shown));
}

/** The first argument is left from callers that name the modal; the top one is meant. */
export async function dismissModal(_name?: unknown, options: Options = {}): Promise<void> {
  AppRuntimeState.removeLastModalComponentId();
  await attempt(host.dismissModal(topId(), options));
}

export async function dismissAllModals(options: Options = {}): Promise<void> {
  await attempt(host.dismissAllModals(options));
}

// --- Overlays

const touchable: Options = {
  layout: { componentBackgroundColor: 'transparent' },
  overlay: { interceptTouchOutside: false },
};
const portrait: Options = { layout: { componentBackgroundColor: 'transparent', orientation: ['portrait'] } };

let flashes = 0;
let flashTimer: ReturnType<typeof setTimeout> | undefined;

/** Shows a message for three seconds; a newer one takes its place and gets its own three. */
export function flashMessage(
  type: string,
  title?: string,
  message?: string,
  titleId?: MessageId,
  messageId?: MessageId,
): void {
  const id = ViewTypes.ALERT_COMPONENT_ID;
  const passProps = { type, title, message, titleId, messageId };
  clearTimeout(flashTimer);
  flashes += 1;
  const own = flashes;
  // The time begins when it can be read: on a slow line or a busy phone that takes a while.
  void attempt(host.showOverlay({ id, name: id, passProps, options: touchable })).then(() => {
    if (own === flashes) flashTimer = setTimeout(() => void dismissOverlay(id), FLASH_TIME);
  });
}

const showNamed = (name: string, component: Omit<Component, 'name'>): void =>
  void attempt(host.showOverlay({ name, ...component }));

export const showClientUpdgradeOverlay = (): void =>
  showNamed('ClientUpgradeListener', { id: 'ClientUpgradeListener', options: deepMerge(touchable, portrait) });

/** This and `showOverlay` are for hosts; the app's own overlays are shown by the functions above. */
export const showFabTeamIcon = (passProps: object = {}, options: Options = {}): void =>
  showNamed('Footer', {
    id: 'Footer',
    passProps: { ...passProps, currentTabIndex: AppRuntimeState.getCurrentTabIndex() },
    options: deepMerge(touchable, portrait, options),
  });

export const showOverlay = <Name extends ScreenName>(name: Name, ...[passProps, options = {}]: Inputs<Name>): void =>
  showNamed(name, { passProps, options: deepMerge(touchable, options) });

export async function dismissOverlay(componentId: string): Promise<void> {
  await attempt(host.dismissOverlay(componentId));
}

// --- Options, tabs, menus and the badge

export const mergeNavigationOptions = (componentId: string, options: Options): void =>
  host.mergeOptions(componentId, options);

export const setButtons = (
  componentId: string,
  buttons: { leftButtons?: Button[]; rightButtons?: Button[] } = { leftButtons: [], rightButtons: [] },
): void => host.mergeOptions(componentId, { topBar: buttons });

export function switchTab(index: number): void {
  AppRuntimeState.changeCurrentTabIndex(index);
  host.mergeOptions(BOTTOM_TAB, { bottomTabs: { currentTabIndex: index } });
}

/** The dot on the tab with the activity of others. */
export function setNotificationBadge(visible: boolean): void {
  const dotIndicator = { color: '#F55536', visible, size: isAndroid ? 32 : 12, animated: true };
  host.mergeOptions('Notification', { bottomTab: { dotIndicator } });
}

/** The app has no side menu. These reach the one that a host may add. */
export function openMainSideMenu(): void {
  dismissKeyboard();
  host.mergeOptions(BOTTOM_TAB, { sideMenu: { left: { visible: true } } });
}

export const enableMainSideMenu = (enabled: boolean, visible = true): void =>
  host.mergeOptions(BOTTOM_TAB, { sideMenu: { left: { enabled, visible } } });

export function closeMainSideMenu(): void {
  dismissKeyboard();
  host.mergeOptions('PublicChannelList', { sideMenu: { left: { visible: false } } });
}
