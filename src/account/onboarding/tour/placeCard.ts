import type { Box, Size } from '../../../ui/floating';

/** What of a step decides where things stand. */
export interface StepShape {
  isWide: boolean;
  /** The person is to do something in what it explains. */
  isActedIn: boolean;
}

/** The list of steps in the corner, whole and folded. */
const LIST: Size = { width: 300, height: 400 };
const FOLDED_LIST_HEIGHT = 72;

export const MARGIN = 12;
const GAP = 14;
/** A target at the left edge no wider than this is a tab of the rail. */
const RAIL = 100;

export interface CardPlace {
  left: number;
  top: number;
  /** Below its target: a small arrow leads there. */
  hasArrow: boolean;
}

/** A wide card leaves a section's list free only on a page that is wider than this. */
const ROOM_BESIDE_LIST = 1_260;
/** On a lower page a picture in the card would cover what the person acts in. */
const ROOM_FOR_MEDIA = 720;

export const widthOfCard = ({ isWide, isActedIn }: StepShape, page: Size) =>
  Math.min(
    isWide && !(isActedIn && page.width < ROOM_BESIDE_LIST) ? 640 : 366,
    page.width - 2 * MARGIN,
  );

export const hasRoomForMedia = ({ isActedIn }: StepShape, page: Size) =>
  !isActedIn || page.height >= ROOM_FOR_MEDIA;

/** Whether the list of steps folds, to leave room for the card and for what the person is to do. */
export function foldsList(spot: Box, page: Size, shape: StepShape): boolean {
  const { isActedIn } = shape;
  const beside = widthOfCard(shape, page) + LIST.width + 3 * MARGIN;
  if (beside > page.width) return true;
  if (!isActedIn || spot.width > 2 * LIST.width) return false;
  if (spot.width + GAP + beside > page.width) return true;
  const isUnderList = spot.right > page.width - LIST.width;
  return isUnderList && page.height - LIST.height - spot.top < LIST.height;
}

/** The part of the page that the card may take. */
export const roomForCard = (spot: Box, page: Size, shape: StepShape): Size =>
  foldsList(spot, page, shape)
    ? { ...page, height: page.height - FOLDED_LIST_HEIGHT - MARGIN }
    : page;

/** Beside what it explains, and clear of the list of steps. */
export function placeCard(spot: Box, card: Size, page: Size, shape: StepShape): CardPlace {
  const place = besideSpot(spot, card, roomForCard(spot, page, shape), shape.isActedIn);
  if (foldsList(spot, page, shape)) return place;
  const beforeList = page.width - LIST.width - 2 * MARGIN - card.width;
  const isAboveList = place.top + card.height + 2 * MARGIN <= page.height - LIST.height;
  return isAboveList || place.left <= beforeList
    ? place
    : { ...place, left: beforeList, hasArrow: false };
}

/**
 * The first side of what it explains that has room for the card. Else it lies over it, and low where the
 * person is to act: the controls and what comes first are at the top.
 */
function besideSpot(spot: Box, card: Size, page: Size, isActedIn: boolean): CardPlace {
  const clampLeft = (left: number) => clamp(left, page.width - card.width - MARGIN);
  const clampTop = (top: number) => clamp(top, page.height - card.height - MARGIN);
  const at = (left: number, top: number, hasArrow = false): CardPlace => ({
    left: clampLeft(left),
    top: clampTop(top),
    hasArrow,
  });
  const right = spot.right + GAP;
  const fitsRight = right + card.width + MARGIN <= page.width;
  if (spot.left < RAIL && spot.width < RAIL && fitsRight) return at(right, spot.top);
  const below = spot.bottom + GAP;
  if (below + card.height + MARGIN <= page.height) return at(spot.left, below, true);
  const above = spot.top - GAP - card.height;
  if (above >= MARGIN) return at(spot.left, above);
  const left = spot.left - GAP - card.width;
  if (left >= MARGIN) return at(left, spot.top);
  if (fitsRight) return at(right, spot.top);
  return {
    left: clampLeft(spot.left + (spot.width - card.width) / 2),
    top: isActedIn ? clampTop(spot.bottom) : Math.max(8, spot.top + 8),
    hasArrow: false,
  };
}

const clamp = (value: number, most: number) => Math.max(MARGIN, Math.min(value, most));
