import { nativePlugin } from '../../platform/nativeShell';
import { LAYERS } from '../layers';

/** Lengths shared by what floats over the phone layout. */
export const TAB_BAR_HEIGHT = 50;
export const TAB_BAR_BOTTOM_GAP = 'max(20px, calc(env(safe-area-inset-bottom, 0px) - 12px))';
export const NATIVE_TAB_BAR_HEIGHT = 50;
export const HAS_NATIVE_TAB_BAR = nativePlugin('NativeTabBar') !== null;

export const TAB_BAR_AREA = HAS_NATIVE_TAB_BAR
  ? `calc(env(safe-area-inset-bottom, 0px) + ${NATIVE_TAB_BAR_HEIGHT}px)`
  : `calc(${TAB_BAR_HEIGHT + 8}px + ${TAB_BAR_BOTTOM_GAP})`;
export const ABOVE_TAB_BAR_WIDE = `calc(${TAB_BAR_AREA} + 16px)`;
export const ABOVE_TAB_BAR = `calc(${TAB_BAR_AREA} + 8px)`;

/** Of the round button of quick actions. */
export const FAB_SIZE = 60;
export const ABOVE_FAB = `calc(${ABOVE_TAB_BAR} + ${FAB_SIZE + 12}px)`;

export const LAYOUT_Z = {
  floating: LAYERS.phoneFloating,
  tabBar: LAYERS.phoneTabBar,
  pushedScreen: LAYERS.phonePushedScreen,
} as const;
