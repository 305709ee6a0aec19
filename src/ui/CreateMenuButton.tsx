import { ChevronDown, Plus } from 'lucide-react';
import { type CSSProperties, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { traducir } from '../i18n';
import { CreateMenu, type CreateMenuEntry, type Icon } from './CreateMenu';
import styles from './CreateMenuButton.module.css';
import { classes } from './classes';
import { luminancia } from './colours';
import type { ThemePalette } from './theme';

export interface CreateMenuHandle {
  open: () => void;
  close: () => void;
  toggle: () => void;
  readonly el: HTMLButtonElement | null;
}

interface CreateMenuButtonProps {
  label?: string;
  icon?: Icon;
  accent?: string;
  /** With at least one entry the button opens a menu; without, it is a plain button. */
  items?: readonly (CreateMenuEntry | null | false | undefined)[] | null;
  onClick?: () => void;
  disabled?: boolean;
  title?: string;
  /** The key that does the same, while whoever holds ⌘ looks for it. */
  tecla?: string | false;
  /** The icon alone. */
  compact?: boolean;
  menuWidth?: number;
  menuAlign?: 'left' | 'right';
  theme?: ThemePalette;
  isDark?: boolean;
  style?: CSSProperties;
  ref?: Ref<CreateMenuHandle>;
}

/** The button with which every section makes something new. */
export function CreateMenuButton({
  label = traducir('Nuevo'),
  icon: ButtonIcon = Plus,
  theme,
  accent = theme?.functional.blue ?? 'var(--blue-fill)',
  items,
  onClick,
  disabled = false,
  title,
  tecla,
  compact = false,
  menuWidth = 208,
  menuAlign = 'right',
  isDark = false,
  style,
  ref,
}: CreateMenuButtonProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [wantsOpen, setOpen] = useState(false);
  const entries = (items ?? []).filter(
    (entry) => entry !== null && entry !== undefined && entry !== false,
  );
  const hasMenu = entries.length > 0;
  const open = wantsOpen && hasMenu && !disabled;

  useImperativeHandle(
    ref,
    () => ({
      open: () => setOpen(true),
      close: () => setOpen(false),
      toggle: () => setOpen((current) => !current),
      get el() {
        return button.current;
      },
    }),
    [],
  );

  return (
    <>
      <button
        ref={button}
        type="button"
        disabled={disabled}
        title={title ?? (hasMenu ? traducir('Crear nuevo') : label)}
        aria-label={compact ? label : undefined}
        aria-haspopup={hasMenu ? 'menu' : undefined}
        aria-expanded={hasMenu ? open : undefined}
        className={classes(styles.button, compact && styles.compact)}
        onClick={hasMenu ? () => setOpen(!open) : onClick}
        style={
          {
            background: accent,
            color: textColorOn(accent),
            '--accent': accent,
            ...style,
          } as CSSProperties
        }
      >
        <ButtonIcon size={13} />
        {!compact && label}
        {tecla ? (
          <kbd>{tecla}</kbd>
        ) : (
          hasMenu &&
          !compact && <ChevronDown size={11} aria-hidden="true" className={styles.chevron} />
        )}
      </button>
      {open && (
        <CreateMenu
          trigger={button}
          entries={entries}
          label={label}
          width={menuWidth}
          align={menuAlign === 'left' ? 'left' : 'right'}
          theme={theme}
          isDark={isDark}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  );
}

/** The colour of text that reads on a background given as "#" and six digits. */
export function textColorOn(background: string): string {
  const digits = background.replace(/^#/, '');
  return digits.length === 6 && luminancia(digits) > 0.45 ? '#0B0F19' : '#fff';
}
