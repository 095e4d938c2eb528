import { createElement, isValidElement, memo, startTransition } from 'react';
import {
  FlatList as ToolkitList,
  View,
  type ViewProps,
  VirtualizedList,
  type VirtualizedListProps,
} from 'react-native';
import { markUpsideDown } from './marking.web';
import { ReadingOrder } from './ReadingOrder.web';

type Props = VirtualizedListProps<unknown>;
type First = { index: number; key?: string };
type State = { cellsAroundViewport: { first: number; last: number }; firstRow?: First };

/** After so many milliseconds the rows around new ones have been measured. */
const SETTLING = 1000;

type StateChange = (state: Readonly<object>, props: Readonly<Props>) => object | null;

function readKeys({ data, getItem, getItemCount, keyExtractor }: Props) {
  const count = getItemCount?.(data) ?? 0;
  const keyAt = (index: number) => (index < count ? keyExtractor?.(getItem?.(data, index), index) : undefined);
  return { count, keyAt };
}

/** The first row that keeps its place. Those in front of it stay in front, whatever comes. */
function findFirstRow(props: Props): First {
  const index = props.maintainVisibleContentPosition?.minIndexForVisible ?? 0;
  return { index, key: readKeys(props).keyAt(index) };
}

/** How many rows have come before the one that was the first; none when that one has gone. */
function countNewRows(props: Props, first: First | undefined): number {
  const { count, keyAt } = readKeys(props);
  if (!props.maintainVisibleContentPosition || first?.key === undefined) return 0;
  for (let index = first.index; index < count; index += 1) if (keyAt(index) === first.key) return index - first.index;
  return 0;
}

// What the toolkit's types do not name: its own step, and where it has measured the rows or guesses them to be.
const derive: unknown = Reflect.get(VirtualizedList, 'getDerivedStateFromProps');
type Row = { index: number; offset: number; length: number };
type Measured = {
  _frames: Record<string, Row>;
  _averageCellLength: number;
  _headerLength: number;
  invertedWheelEventHandler(event: WheelEvent): void;
  __getFrameMetricsApprox(index: number, props: Props): Row;
};
const hasMeasured = (list: object): list is Measured => '_frames' in list && '_averageCellLength' in list;

/**
 * The wheel turns a list that stands upside down the wrong way. The toolkit minds that over its rows alone, and goes no
 * further than it has measured them.
 */
function turnBack(event: WheelEvent): void {
  const { currentTarget: list, deltaY } = event;
  if (!(list instanceof HTMLElement)) return;
  event.preventDefault();
  list.scrollTop -= deltaY;
}

/**
 * The toolkit draws the rows at certain places of the list. When many come in front at once, others would stand at those
 * places, and what is being read would be gone; so the places move along, as they do on the phone.
 */
class MovingPlaces extends VirtualizedList<unknown> {
  private settledAt = 0;
  private places: Row[] = [];
  private guesses: Record<string, Row> = {};

  constructor(props: Props) {
    super(props);
    const scroll = this.scrollToIndex.bind(this);
    this.scrollToIndex = (target) => {
      this.place();
      scroll(target);
    };
    if (!hasMeasured(this)) return;
    const guess = this.__getFrameMetricsApprox;
    this.__getFrameMetricsApprox = (index, now) => this.places[index] ?? guess(index, now);
    this.invertedWheelEventHandler = (event) => {
      if (this.props.inverted) turnBack(event);
    };
  }

  /**
   * Puts the rows under each other, as they stand in the page. The browser tells of a row that has grown, and not of those
   * that it has moved by that. One that was never drawn keeps the room that it was first given.
   */
  private place(): void {
    if (!hasMeasured(this) || !this.props.maintainVisibleContentPosition || !this._averageCellLength) return;
    const { count, keyAt } = readKeys(this.props);
    let offset = this._headerLength;
    this.places = [];
    for (let index = 0; index < count; index += 1) {
      const key = keyAt(index) ?? '';
      this.guesses[key] ??= { index, offset, length: this._averageCellLength };
      const row = this._frames[key] ?? this.guesses[key];
      if (index || row.index) row.offset = offset;
      row.index = index;
      offset = row.offset + row.length;
      this.places.push(row);
    }
  }

  /**
   * Which rows to draw is all that changes here. Drawing them waits for what a person does in the meantime, except right
   * after rows have come in front: then the places must follow at once. The toolkit asks again when other rows come.
   */
  setState(change: StateChange): void {
    const { data } = this.props;
    this.place();
    if (performance.now() < this.settledAt) super.setState(change);
    else startTransition(() => super.setState((state, props) => (props.data === data ? change(state, props) : null)));
  }

  static getDerivedStateFromProps(props: Props, state: State): object {
    const { count } = readKeys(props);
    const moved = countNewRows(props, state.firstRow);
    const move = (place: number) => Math.min(place + moved, count - 1);
    const { first, last } = state.cellsAroundViewport;
    const next = moved ? { ...state, cellsAroundViewport: { first: move(first), last: move(last) } } : state;
    const derived: unknown = typeof derive === 'function' ? derive(props, next) : next;
    return { ...(typeof derived === 'object' ? derived : next), firstRow: findFirstRow(props) };
  }

  /** The rows that are not drawn get as much room as lies between these places. */
  render() {
    this.place();
    return super.render();
  }

  componentDidUpdate(before: Props, state: object): void {
    const moved = countNewRows(this.props, findFirstRow(before));
    if (moved) this.settledAt = performance.now() + SETTLING;
    // Else the toolkit would look for the places by an offset that is about to change. It hears of the new one next.
    if (!moved) super.componentDidUpdate?.(before, state);
  }
}

type CellProps = ViewProps & { index?: number; item?: unknown; cellKey?: string };

function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isValidElement<object>(a) || !isValidElement<object>(b) || a.type !== b.type) return false;
  const names = Object.keys(a.props);
  return (
    names.length === Object.keys(b.props).length &&
    names.every((name) => Reflect.get(a.props, name) === Reflect.get(b.props, name))
  );
}

/** The toolkit draws all rows anew for each that comes. One that was asked for the same as before stays as it is. */
const hasSameRow = ({ children: before }: CellProps, { children: after }: CellProps): boolean =>
  Array.isArray(before) && Array.isArray(after) && before.every((child, index) => isSame(child, after[index]));

/**
 * What stands around a row of an inverted list. As the toolkit has it, each is a flexible box, and the browser goes
 * through all of them several times to find their heights whenever a row comes.
 */
const Cell = memo(
  ({ index: _index, item: _item, cellKey: _key, style, ...view }: CellProps) => (
    <View {...view} style={[style, block]} />
  ),
  hasSameRow,
);

// The toolkit's types do not know it.
const block: object = { display: 'block' };

/**
 * On Windows a press on the wheel lets the pointer scroll. In a list that stands upside down it would go the wrong way,
 * and the browser offers no way to turn that.
 */
const mouse: object = {
  onMouseDown: (event: MouseEvent) => {
    if (event.button === 1) event.preventDefault();
    markUpsideDown(event);
  },
};

const upsideDown: Partial<Props> = {
  CellRendererComponent: Cell,
  renderScrollComponent: (props) => <ReadingOrder {...props} {...mouse} />,
};

export class FlatList<T> extends ToolkitList<T> {
  render() {
    const list = super.render();
    if (!isValidElement<Props>(list)) return list;
    return createElement(MovingPlaces, { ...list.props, ...(list.props.inverted && upsideDown) });
  }
}
