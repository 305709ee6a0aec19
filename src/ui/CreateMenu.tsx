import type { LucideIcon } from 'lucide-react';
import {
  type ComponentType,
  type CSSProperties,
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import styles from './CreateMenuButton.module.css';
import { useDropDown } from './floating';
import { useClosedByMovement } from './kit/menu/useClosedByMovement';
import { LAYERS } from './layers';
import { useOverlay } from './overlays';
import { Portal } from './Portal';
import { LIGHT_PALETTE, type ThemePalette } from './theme';
import { useKeyboardWithin } from './useKeyboardWithin';

export type Icon = LucideIcon | ComponentType<{ size?: number }>;

export interface CreateMenuItem {
  id: string;
  label: string;
  icon?: Icon;
  /** Tint of the icon's tile. */
  color?: string;
  onClick?: () => void;
  disabled?: boolean;
  title?: string;
  badge?: ReactNode;
  /** A short text at the right end, such as a shortcut. */
  hint?: string;
  separator?: false;
}

export interface CreateMenuSeparator {
  id?: string;
  separator: true;
}

export type CreateMenuEntry = CreateMenuItem | CreateMenuSeparator;

const GAP = 6;
const FRAME = 10;
const ROW_HEIGHT = 30;
const SEPARATOR_HEIGHT = 7;

interface CreateMenuProps {
  trigger: RefObject<HTMLButtonElement | null>;
  entries: readonly CreateMenuEntry[];
  label: string;
  width: number;
  align: 'left' | 'right';
  theme: ThemePalette | undefined;
  isDark: boolean;
  onClose: () => void;
}

export function CreateMenu({
  trigger,
  entries,
  label,
  width,
  align,
  theme = LIGHT_PALETTE,
  isDark,
  onClose,
}: CreateMenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  const [highlighted, setHighlighted] = useState(-1);

  const close = () => {
    if (menu.current?.contains(document.activeElement)) trigger.current?.focus();
    onClose();
  };
  useOverlay({ inside: menu, onClose: close });
  const placement = useDropDown({
    open: true,
    trigger,
    width,
    align,
    gap: GAP,
    room: GAP + heightOf(entries) + 8,
  });
  useClosedByMovement(menu, onClose);

  useKeyboardWithin(menu, placement !== null);

  const choose = (item: CreateMenuItem) => {
    if (item.disabled) return;
    close();
    item.onClick?.();
  };

  const move = (step: 1 | -1) => {
    const rows = entries.flatMap((entry, index) => (isChoosable(entry) ? [index] : []));
    const at = rows.indexOf(highlighted);
    const next =
      rows[(at < 0 && step < 0 ? rows.length - 1 : at + step + rows.length) % rows.length];
    if (next === undefined) return;
    setHighlighted(next);
    menu.current?.querySelector<HTMLElement>(`[data-index="${next}"]`)?.focus();
  };

  // The keys belong to the menu wherever the focus is.
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const entry = entries[highlighted];
    if (event.key === 'ArrowDown') move(1);
    else if (event.key === 'ArrowUp') move(-1);
    else if (event.key === 'Enter' && entry && isChoosable(entry)) choose(entry);
    else if (event.key !== 'Tab') return;
    event.preventDefault();
    event.stopPropagation();
  });
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown, true);
    return () => window.removeEventListener('keydown', onKeyDown, true);
  }, []);

  if (!placement) return null;
  return (
    <Portal>
      {/* Takes the presses that would otherwise get lost in embedded pages. */}
      <div className={styles.catcher} style={{ zIndex: LAYERS.createMenuCatcher }} />
      <div
        ref={menu}
        role="menu"
        aria-label={label}
        tabIndex={-1}
        className={styles.menu}
        style={
          {
            ...placement.style,
            zIndex: LAYERS.createMenu,
            minWidth: width,
            background: isDark ? 'rgba(20,22,30,0.98)' : 'rgba(255,255,255,0.99)',
            borderColor: theme.border.primary,
            color: theme.text.primary,
            transformOrigin: `${placement.above ? 'bottom' : 'top'} ${align}`,
            '--from': placement.above ? '4px' : '-4px',
          } as CSSProperties
        }
      >
        {entries.map((entry, index) =>
          entry.separator ? (
            <hr
              key={entry.id ?? `separator-${index}`}
              className={styles.separator}
              style={{ background: theme.border.secondary }}
            />
          ) : (
            <Row
              key={entry.id}
              item={entry}
              index={index}
              theme={theme}
              isHighlighted={index === highlighted && !entry.disabled}
              onEnter={() => !entry.disabled && setHighlighted(index)}
              onLeave={() => setHighlighted((current) => (current === index ? -1 : current))}
              onChoose={() => choose(entry)}
            />
          ),
        )}
      </div>
    </Portal>
  );
}

interface RowProps {
  item: CreateMenuItem;
  index: number;
  theme: ThemePalette;
  isHighlighted: boolean;
  onEnter: () => void;
  onLeave: () => void;
  onChoose: () => void;
}

function Row({ item, index, theme, isHighlighted, onEnter, onLeave, onChoose }: RowProps) {
  const { icon: Icon, color = theme.text.tertiary } = item;
  return (
    <button
      type="button"
      role="menuitem"
      data-index={index}
      tabIndex={-1}
      title={item.title}
      aria-disabled={item.disabled || undefined}
      className={styles.row}
      style={{ background: isHighlighted ? theme.bg.tertiary : undefined }}
      onMouseMove={onEnter}
      onMouseLeave={onLeave}
      onClick={onChoose}
    >
      {Icon && (
        <span className={styles.tile} style={{ color, background: `${color}1f` }}>
          <Icon size={12} />
        </span>
      )}
      <span className={styles.label}>{item.label}</span>
      {item.badge}
      {item.hint && (
        <kbd className={styles.hint} style={{ color: 'var(--text-faint)' }}>
          {item.hint}
        </kbd>
      )}
    </button>
  );
}

function isChoosable(entry: CreateMenuEntry): entry is CreateMenuItem {
  return !entry.separator && !entry.disabled;
}

function heightOf(entries: readonly CreateMenuEntry[]): number {
  return entries.reduce(
    (height, entry) => height + (entry.separator ? SEPARATOR_HEIGHT : ROW_HEIGHT),
    FRAME,
  );
}
