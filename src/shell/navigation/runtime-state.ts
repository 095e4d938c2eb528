import { ViewTypes } from '@/client/constants/views';

/** What the app must know while it runs and never stores. Navigation lists hold the newest screen first. */
class RuntimeState {
  /** Every screen that was ever shown; a change of theme restyles their bars. */
  allNavigationComponentIds: string[] = [];
  appStarted = false;
  deviceToken: string | null = null;
  currentServerUrl: string | null = null;
  /** The screens that are shown now. */
  navigationComponentIdStack: string[] = [];
  /** For each open modal the screen that was on top before it, the oldest first. */
  modalComponentIdStack: string[] = [];
  currentTabIndex = 0;

  getNavigationTopComponentId = (): string | undefined => this.navigationComponentIdStack[0];
  getCurrentTabIndex = (): number => this.currentTabIndex;
  checkIsLastShownModal = (): boolean => this.modalComponentIdStack.length === 1;

  clearNavigationComponents = (): void => {
    this.navigationComponentIdStack = [];
    this.allNavigationComponentIds = [];
  };

  changeCurrentTabIndex = (index: number): void => {
    this.currentTabIndex = index;
  };

  addModalComponentId = (id: string): void => {
    this.modalComponentIdStack = [...this.modalComponentIdStack, id];
  };

  addNavigationComponentId = (id: string): void => {
    this.addToNavigationComponentIdStack(id);
    this.addToAllNavigationComponentIds(id);
  };

  addToNavigationComponentIdStack = (id: string): void => {
    // A flash message lies over a screen and never takes its place.
    if (id === ViewTypes.ALERT_COMPONENT_ID) return;
    this.navigationComponentIdStack = [id, ...this.navigationComponentIdStack.filter((other) => other !== id)];
  };

  addToAllNavigationComponentIds = (id: string): void => {
    if (!this.allNavigationComponentIds.includes(id)) {
      this.allNavigationComponentIds = [id, ...this.allNavigationComponentIds];
    }
  };

  removeNavigationComponentId = (id: string): void => {
    this.navigationComponentIdStack = this.navigationComponentIdStack.filter((other) => other !== id);
  };

  /** The first entry stays: it names the screen under all modals. */
  removeLastModalComponentId = (): void => {
    if (this.modalComponentIdStack.length > 1) this.modalComponentIdStack = this.modalComponentIdStack.slice(0, -1);
  };
}

export const AppRuntimeState = new RuntimeState();
