import { ChevronDown, ChevronUp, Replace, Search, X } from 'lucide-react';
import type { KeyboardEvent, ReactNode } from 'react';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import { Button } from '../../ui/Button';
import styles from './FindReplaceBar.module.css';
import type { FindReplace } from './useFindReplace';

interface FindReplaceBarProps {
  find: FindReplace;
  /** Whether the text can be changed. */
  canReplace: boolean;
  placeholder?: string;
  /** Said where nothing is found. */
  nothing?: string;
  /** Stands before the button that closes it. */
  children?: ReactNode;
}

/** Stands over a text while something is looked for in it. */
export function FindReplaceBar({
  find,
  canReplace,
  placeholder = traducir('Buscar…'),
  nothing = '0',
  children,
}: FindReplaceBarProps) {
  const { findQuery, findTotal, findIdx, findReplace, navigateFind } = find;
  if (!find.findOpen) return null;
  const count = findTotal > 0 ? `${findIdx + 1} / ${findTotal}` : nothing;
  const next = onEnter((event) => navigateFind(event.shiftKey ? -1 : 1));
  const walk = (event: KeyboardEvent) => {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    if (!step) return next(event);
    event.preventDefault();
    navigateFind(step);
  };
  return (
    <search ref={find.barRef} className={styles.bar}>
      <div className={styles.row}>
        <Search size={13} aria-hidden="true" />
        <input
          ref={find.findInputRef}
          value={findQuery}
          placeholder={placeholder}
          aria-label={placeholder}
          aria-invalid={findQuery !== '' && findTotal === 0}
          onChange={(event) => find.setFindQuery(event.target.value)}
          onKeyDown={walk}
        />
        <span
          role="status"
          className={styles.count}
          data-nada={(findQuery && findTotal === 0) || undefined}
        >
          {findQuery && count}
        </span>
        <IconButton
          title={traducir('Anterior (Shift+Enter)')}
          disabled={findTotal === 0}
          onClick={() => navigateFind(-1)}
        >
          <ChevronUp size={14} />
        </IconButton>
        <IconButton
          title={traducir('Siguiente (Enter)')}
          disabled={findTotal === 0}
          onClick={() => navigateFind(1)}
        >
          <ChevronDown size={14} />
        </IconButton>
        {canReplace && (
          <button
            type="button"
            className={styles.toggle}
            aria-label={traducir('Replace')}
            title={traducir('Buscar y reemplazar (⌘H)').replace('⌘H', shortcutLabel('H'))}
            aria-pressed={findReplace}
            onClick={() => find.setFindReplace(!findReplace)}
          >
            <Replace size={14} aria-hidden="true" />
            <span>{traducir('Replace')}</span>
          </button>
        )}
        {children}
        <IconButton title={traducir('Cerrar (Esc)')} onClick={find.closeFindBar}>
          <X size={14} />
        </IconButton>
      </div>
      {canReplace && findReplace && <ReplaceRow find={find} />}
    </search>
  );
}

function ReplaceRow({ find }: Pick<FindReplaceBarProps, 'find'>) {
  const isIdle = find.findTotal === 0;
  return (
    <div className={styles.row}>
      <Replace size={13} aria-hidden="true" />
      <input
        value={find.replaceQuery}
        placeholder={traducir('Reemplazar por…')}
        aria-label={traducir('Reemplazar por…')}
        onChange={(event) => find.setReplaceQuery(event.target.value)}
        onKeyDown={onEnter(find.replaceCurrentMatch)}
      />
      <Button
        size="sm"
        disabled={isIdle}
        title={traducir('Reemplazar este (Enter)')}
        onClick={find.replaceCurrentMatch}
      >
        {traducir('Reemplazar')}
      </Button>
      <Button
        size="sm"
        disabled={isIdle}
        title={traducir('Reemplazar todos')}
        onClick={find.replaceAllMatches}
      >
        {traducir('Todos ({{total}})', { total: find.findTotal })}
      </Button>
    </div>
  );
}

const onEnter = (action: (event: KeyboardEvent) => void) => (event: KeyboardEvent) => {
  if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
  event.preventDefault();
  action(event);
};

interface IconButtonProps {
  title: string;
  disabled?: boolean;
  onClick: () => void;
  children: ReactNode;
}

const IconButton = ({ title, ...rest }: IconButtonProps) => (
  <button type="button" title={title} aria-label={title} className={styles.icon} {...rest} />
);
