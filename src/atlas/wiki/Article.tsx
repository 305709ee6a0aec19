import type { MouseEvent } from 'react';
import { SafeHtml } from '../../ui/SafeHtml';
import styles from './wiki.module.css';

interface ArticleProps {
  html: string;
  /** Of the entity that a name leads to. */
  onEntity: (id: string) => void;
  onCitation?: (n: number) => void;
}

/** An article, whose names and numbers lead on. */
export function Article({ html, onEntity, onCitation }: ArticleProps) {
  const onClick = (event: MouseEvent) => {
    const target = event.target as HTMLElement;
    const entity = target.closest<HTMLElement>('[data-entity]')?.dataset.entity;
    const citation = target.closest<HTMLElement>('[data-cite]')?.dataset.cite;
    if (!entity && !citation) return;
    // The address of the page says what is open, and is no business of theirs.
    event.preventDefault();
    event.stopPropagation();
    if (entity) onEntity(entity);
    else onCitation?.(Number(citation));
  };
  return <SafeHtml html={html} className={styles.article} onClick={onClick} />;
}
