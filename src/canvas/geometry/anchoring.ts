import type {
  ExcalidrawElement,
  ExcalidrawLinearElement,
  FixedPointBinding,
  PointBinding,
} from '@excalidraw/excalidraw/element/types';

/** As fractions of the element that a connector is bound to. */
type Place = readonly [number, number];
type Side = 'start' | 'end';
type Binding = PointBinding | FixedPointBinding;
type Connector = ExcalidrawLinearElement & { elbowed?: boolean };
/** The ends that stay in the middle of the side that faces the other end. */
type Centred = Partial<Record<Side, true>>;

/** What the upkeep writes into a connector. */
export interface AnchoredEnds {
  startBinding?: Binding | null;
  endBinding?: Binding | null;
  /** Where its ends are then: the component finds the way between them. */
  points?: Place[];
  customData?: Record<string, unknown> | undefined;
}

type Point = { x: number; y: number };

/** The connector that was just drawn or dragged, and where the pointer let go of its ends. */
export interface DroppedEnds extends Partial<Record<Side, Point>> {
  id: string;
}

const CENTRE_ZONE = 0.28;
const SIDE_ZONE = 0.2;
const FOCUS_SNAP = 0.2;
/** The drawing component never stores quite 0.5. */
const SAME = 0.001;

const SIDES: readonly Side[] = ['start', 'end'];
const bindingOf = (connector: Connector, side: Side): Binding | null =>
  side === 'start' ? connector.startBinding : connector.endBinding;

/**
 * Keeps connectors at the middle of the sides that they were dropped near, whichever of the two shapes moves.
 * Answers what changes, by the connector's id.
 */
export function anchorConnectorEnds(
  elements: readonly ExcalidrawElement[],
  dropped?: DroppedEnds | null,
): Map<string, AnchoredEnds> {
  const changes = new Map<string, AnchoredEnds>();
  const connectors = elements.filter(
    (one) =>
      one.type === 'arrow' &&
      !one.isDeleted &&
      one.points.length > 1 &&
      (one.startBinding || one.endBinding || one.customData?.qvCentro || one.id === dropped?.id),
  );
  // This is asked at every movement of a shape.
  if (connectors.length === 0) return changes;
  const live = new Map<string, ExcalidrawElement>();
  for (const one of elements) if (!one.isDeleted) live.set(one.id, one);
  for (const connector of connectors) {
    const ends = dropped?.id === connector.id ? dropped : {};
    const change = anchored(connector as Connector, live, ends);
    if (change) changes.set(connector.id, change);
  }
  return changes;
}

function anchored(
  connector: Connector,
  live: ReadonlyMap<string, ExcalidrawElement>,
  dropped: Partial<DroppedEnds>,
): AnchoredEnds | null {
  const before: Centred = connector.customData?.qvCentro ?? {};
  const centred: Centred = { ...before };
  const change: AnchoredEnds = {};
  for (const side of SIDES) {
    const at = connector.elbowed ? dropped[side] : undefined;
    const given = bindingOf(connector, side);
    // The component leaves some ends unbound that it has moved to the edge of a shape.
    const binding = given ?? (at ? bindingTo(connector, side, at, live) : null);
    if (!binding) {
      delete centred[side];
      continue;
    }
    const bound = live.get(binding.elementId);
    if (!bound) continue;
    const moved = connector.elbowed
      ? moveFixedPoint(connector, side, binding, bound, centred, live, at)
      : straightened(binding);
    if (moved || !given) change[`${side}Binding`] = moved ?? binding;
  }
  if (connector.elbowed && Object.keys(change).length > 0) {
    change.points = SIDES.map((side) => endOf(connector, side, change[`${side}Binding`], live));
  }
  if (SIDES.some((side) => centred[side] !== before[side])) {
    const { qvCentro: _, ...others } = connector.customData ?? {};
    const isAny = Object.keys(centred).length > 0;
    change.customData = isAny ? { ...others, qvCentro: centred } : others;
  }
  return Object.keys(change).length > 0 ? change : null;
}

/** In the connector's own units, as its points are. */
function endOf(
  connector: Connector,
  side: Side,
  binding: Binding | null | undefined,
  live: ReadonlyMap<string, ExcalidrawElement>,
): Place {
  const shape = binding && live.get(binding.elementId);
  const [x = 0, y = 0] = connector.points.at(side === 'start' ? 0 : -1) ?? [];
  if (!shape || !('fixedPoint' in binding)) return [x, y];
  const [across, down] = binding.fixedPoint as Place;
  return [
    shape.x + across * Math.abs(shape.width) - connector.x,
    shape.y + down * Math.abs(shape.height) - connector.y,
  ];
}

/** One that aims close to the centre aims at it. */
function straightened(binding: Binding): Binding | null {
  const { focus } = binding;
  return focus && Math.abs(focus) <= FOCUS_SNAP ? { ...binding, focus: 0 } : null;
}

function moveFixedPoint(
  connector: Connector,
  side: Side,
  binding: Binding,
  bound: ExcalidrawElement,
  centred: Centred,
  live: ReadonlyMap<string, ExcalidrawElement>,
  dropped: Point | undefined,
): Binding | null {
  const fixed = 'fixedPoint' in binding ? (binding.fixedPoint as Place | null) : null;
  if (dropped) delete centred[side];
  // The component has moved the end to the outline by now.
  const place = dropped ? placeIn(bound, dropped) : fixed;
  if (!centred[side] && place && isNearCentre(place)) centred[side] = true;
  const wanted = centred[side]
    ? sideFacing(bound, otherEnd(connector, side, live))
    : fixed && nearestMiddle(fixed);
  if (!wanted || (fixed && isSame(fixed, wanted))) return null;
  return { ...binding, fixedPoint: [...wanted] } as FixedPointBinding;
}

const isNearCentre = ([x, y]: Place) =>
  Math.abs(x - 0.5) <= CENTRE_ZONE && Math.abs(y - 0.5) <= CENTRE_ZONE;

const isSame = (a: Place, b: Place) => Math.abs(a[0] - b[0]) < SAME && Math.abs(a[1] - b[1]) < SAME;

const isAtEdge = (part: number) => part <= SIDE_ZONE || part >= 1 - SIDE_ZONE;

function nearestMiddle([x, y]: Place): Place | null {
  if (Math.abs(x - 0.5) <= SIDE_ZONE && isAtEdge(y)) return [0.5, y < 0.5 ? 0 : 1];
  if (Math.abs(y - 0.5) <= SIDE_ZONE && isAtEdge(x)) return [x < 0.5 ? 0 : 1, 0.5];
  return null;
}

const placeIn = ({ x, y, width, height }: ExcalidrawElement, point: Point): Place => [
  (point.x - x) / (Math.abs(width) || 1),
  (point.y - y) / (Math.abs(height) || 1),
];

const SHAPES = new Set(['rectangle', 'diamond', 'ellipse', 'embeddable', 'image']);

/** To the frontmost shape in which it was dropped. */
function bindingTo(
  connector: Connector,
  side: Side,
  dropped: Point,
  live: ReadonlyMap<string, ExcalidrawElement>,
): Binding | null {
  const shape = [...live.values()].findLast(
    (one) =>
      SHAPES.has(one.type) &&
      !one.locked &&
      placeIn(one, dropped).every((part) => part >= 0 && part <= 1),
  );
  const [x = 0, y = 0] = connector.points.at(side === 'start' ? 0 : -1) ?? [];
  const end = { x: connector.x + x, y: connector.y + y };
  return shape
    ? { elementId: shape.id, focus: 0, gap: 0, fixedPoint: [...placeIn(shape, end)] as const }
    : null;
}

const centreOf = ({ x, y, width, height }: ExcalidrawElement): Point => ({
  x: x + Math.abs(width) / 2,
  y: y + Math.abs(height) / 2,
});

function otherEnd(
  connector: Connector,
  side: Side,
  live: ReadonlyMap<string, ExcalidrawElement>,
): Point {
  const binding = bindingOf(connector, side === 'start' ? 'end' : 'start');
  const bound = binding && live.get(binding.elementId);
  if (bound) return centreOf(bound);
  const [x = 0, y = 0] = connector.points.at(side === 'start' ? -1 : 0) ?? [];
  return { x: connector.x + x, y: connector.y + y };
}

/** On a diagonal it is the left or the right one. */
function sideFacing(bound: ExcalidrawElement, target: Point): Place {
  const centre = centreOf(bound);
  const across = (target.x - centre.x) / (Math.abs(bound.width) || 1);
  const down = (target.y - centre.y) / (Math.abs(bound.height) || 1);
  if (Math.abs(across) >= Math.abs(down)) return [across >= 0 ? 1 : 0, 0.5];
  return [0.5, down >= 0 ? 1 : 0];
}
