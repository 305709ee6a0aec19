import type { ChangeEventHandler, KeyboardEventHandler, ReactNode, Ref } from 'react';
import type { SaveState } from '../../backend/typedText';
import { traducir } from '../../i18n';
import styles from './EditableTitleBar.module.css';
import { SaveStatusPill } from './SaveStatusPill';

export interface EditableTitleBarProps {
  title: string;
  isEditing?: boolean;
  /** What stands in the field while the title is being edited. */
  editingValue?: string;
  onTitleChange?: ChangeEventHandler<HTMLInputElement>;
  /** Somebody goes to the title. Without it the title can only be read. */
  onTitleFocus?: () => void;
  /** What that does, in words. */
  titleHint?: string;
  onTitleBlur?: () => void;
  onTitleKeyDown?: KeyboardEventHandler<HTMLInputElement>;
  titleInputRef?: Ref<HTMLInputElement>;
  savingState?: SaveState;
  leadingSlot?: ReactNode;
  additionalControls?: ReactNode;
  compact?: boolean;
}

/**
 * The strip over every open item: its title, edited in place, and what can be done with it.
 * `useTitleEditing` brings the rest of its props where a new name is saved on leaving the field.
 */
export function EditableTitleBar({
  title,
  isEditing = false,
  editingValue = '',
  onTitleChange,
  onTitleFocus,
  titleHint = traducir('Click para editar'),
  onTitleBlur,
  onTitleKeyDown,
  titleInputRef,
  savingState = 'idle',
  leadingSlot,
  additionalControls,
  compact = false,
}: EditableTitleBarProps) {
  return (
    <header className={styles.bar} data-compact={compact || undefined}>
      {leadingSlot}
      <h1 className={styles.title}>
        {isEditing ? (
          <input
            ref={titleInputRef}
            // biome-ignore lint/a11y/noAutofocus: whoever pressed the title wants to type.
            autoFocus
            value={editingValue}
            placeholder={title}
            aria-label={traducir('Título')}
            autoComplete="off"
            onChange={onTitleChange}
            onFocus={({ target }) => {
              // What was typed already goes on being typed.
              if (editingValue === title) target.select();
              onTitleFocus?.();
            }}
            onBlur={onTitleBlur}
            onKeyDown={onTitleKeyDown}
          />
        ) : onTitleFocus ? (
          <button type="button" title={titleHint} onClick={onTitleFocus}>
            {title}
          </button>
        ) : (
          <span title={title}>{title}</span>
        )}
      </h1>
      <div className={styles.controls}>
        {additionalControls}
        {isEditing && <SaveStatusPill state={savingState} variant="compact" />}
      </div>
    </header>
  );
}
