import { useEffect, useEffectEvent, useState } from 'react';
import { stripPlaceholderValues } from '../../../records/placeholders';
import { takeSummary, useSummaryJob } from '../../summary';
import { detectPersonNames, type NameCandidate } from '../../summaryText/detectPersonNames';
import { dedupeNamedPeople } from '../../summaryText/namedPeople';
import { linkPersonName } from '../../summaryText/personName';
import { summaryMarkdownToHtml } from '../../summaryText/summaryMarkdownToHtml';
import { useOpenRecap } from '../context';
import type { SummaryText } from './useSummaryText';

/** A recap may be open in two places: the one in sight comes first. */
const HIDDEN_WAITS_MS = 1_000;

/**
 * Puts a summary that has been written into the text, with the people of the atlas by their whole names.
 * Answers the names of which the person has to say whose they are.
 */
export function useFinishedSummary(isReady: boolean, text: Pick<SummaryText, 'putSummary'>) {
  const { recap, isActive, canEdit, entities } = useOpenRecap();
  const { resumen: job } = useSummaryJob(recap.id);
  const [uncertain, setUncertain] = useState<NameCandidate[]>([]);

  function applySummaryMarkdown(markdown: string, replaced: string): boolean {
    const clean = stripPlaceholderValues(markdown.trim());
    if (!clean) return false;
    const names = detectPersonNames(clean, entities);
    const linked = names.certain.reduce(
      (words, { rawName, entity }) => linkPersonName(words, rawName, entity.canonical_name),
      clean,
    );
    const summary = dedupeNamedPeople(linked);
    if (names.uncertain.length > 0) setUncertain(names.uncertain);
    text.putSummary(summaryMarkdownToHtml(summary), replaced);
    return true;
  }

  const take = useEffectEvent(() => {
    const markdown = takeSummary(recap.id);
    if (markdown) applySummaryMarkdown(markdown, job?.notasAnteriores ?? '');
  });
  const isWaiting = job?.estado === 'listo' && isReady && canEdit;
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => take(), isActive ? 0 : HIDDEN_WAITS_MS);
    return () => clearTimeout(timer);
  }, [isWaiting, isActive]);

  return { uncertain, setUncertain };
}
