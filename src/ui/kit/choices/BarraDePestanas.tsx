import { type KeyboardEvent, useRef } from 'react';
import { indexByKey } from '../../arrowKeys';
import { Spinner } from '../../Spinner';
import type { Icono } from '../menu/types';
import styles from './BarraDePestanas.module.css';

export interface Pestana<Key extends string> {
  key: Key;
  label: string;
  icon?: Icono;
  title?: string;
  /** How many things are in it; none isn't shown. */
  count?: number;
  /** What it shows is still being made. */
  isPending?: boolean;
  /** A line parts it from the ones before. */
  apart?: boolean;
}

interface BarraDePestanasProps<Key extends string> {
  tabs: readonly Pestana<Key>[];
  value: Key;
  /** Whoever only passes by with the arrow keys hasn't chosen yet. */
  onChange: (key: Key, by: 'press' | 'arrow') => void;
  /** What the tabs choose among, for assistive technology. */
  etiqueta?: string;
}

/** A row of tabs in one frame. */
export function BarraDePestanas<Key extends string>({
  tabs,
  value,
  onChange,
  etiqueta,
}: BarraDePestanasProps<Key>) {
  const bar = useRef<HTMLDivElement>(null);

  const onKeyDown = (event: KeyboardEvent) => {
    const buttons = bar.current?.querySelectorAll<HTMLElement>('[role="tab"]:enabled') ?? [];
    const open = tabs.filter(({ isPending }) => !isPending);
    const at = open.findIndex(({ key }) => key === value);
    const next = indexByKey(event.key, at, open.length);
    const tab = next === null ? undefined : open[next];
    if (next === null || !tab) return;
    event.preventDefault();
    buttons[next]?.focus();
    onChange(tab.key, 'arrow');
  };
  return (
    <div
      ref={bar}
      role="tablist"
      aria-label={etiqueta}
      className={styles.bar}
      onKeyDown={onKeyDown}
    >
      {tabs.map(({ key, label, icon: Icon, title, count, isPending, apart }) => (
        <button
          key={key}
          type="button"
          role="tab"
          aria-selected={key === value}
          tabIndex={key === value ? 0 : -1}
          className={styles.tab}
          data-apart={apart || undefined}
          title={title}
          disabled={isPending}
          onClick={() => onChange(key, 'press')}
        >
          {isPending ? <Spinner size="xs" color="current" /> : Icon && <Icon size={14} />}
          {label}
          {Boolean(count) && <span className={styles.count}>{count}</span>}
        </button>
      ))}
    </div>
  );
}
