/*
 * Draws decisions as rows, cut to DECISIONS_PREVIEW_LIMIT until the button below unfolds the rest.
 * Each row shows the first date that isn't empty: the decision's own, its source's, or the day
 * part of created_at. originOf turns the source into a label and a callback on the host, which
 * become the link button of the row.
 */
import { ExternalLink, Signpost } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { Definition } from '../../records/dailyNote';
import { Button, IconButton } from '../../ui/Button';
import { type AtlasHost, useAtlasHost } from '../contexts';
import { decisionDateLabel } from '../entity/dates';
import { DECISIONS_PREVIEW_LIMIT } from '../entity/previews';
import { Reemplaza } from '../pieces/Reemplaza';
import { SectionRow } from '../pieces/SectionRow';

/** What was decided, with the way to where that was. */
export function DecisionList({ items }: { items: readonly Definition[] }) {
  const host = useAtlasHost();
  const [isWhole, setWhole] = useState(false);
  const shown = isWhole ? items : items.slice(0, DECISIONS_PREVIEW_LIMIT);
  return (
    <>
      {shown.map((decision, index) => {
        // Null for a source that can't be opened; the row then shows its date without a button.
        const origin = originOf(decision, host);
        return (
          <SectionRow
            key={decision.id}
            primera={index === 0}
            Icono={Signpost}
            color="var(--purple)"
            titulo={decision.title}
            apoyo={<Reemplaza titulo={decision.supersedes_title} />}
            derecha={
              <>
                {decisionDateLabel(
                  decision.date || decision.source_date || decision.created_at.slice(0, 10),
                )}
                {origin && (
                  <IconButton label={origin.label} size="sm" onClick={origin.open}>
                    <ExternalLink size={13} />
                  </IconButton>
                )}
              </>
            }
          />
        );
      })}
      {items.length > DECISIONS_PREVIEW_LIMIT && (
        <Button variant="quiet" size="sm" onClick={() => setWhole(!isWhole)}>
          {isWhole ? traducir('Ver menos') : `${traducir('Ver todas')} (${items.length})`}
        </Button>
      )}
    </>
  );
}

/**
 * Recaps are tried first and need an id; a daily note is found by its date instead, so a missing
 * source_date leaves it without a link.
 */
function originOf(
  { source_type, source_id, source_name, source_date }: Definition,
  { onNavigateToRecap, onNavigateToDailyNote }: AtlasHost,
) {
  if (source_id && ['recap', 'recap_hito'].includes(source_type)) {
    return {
      label: source_name || traducir('Abrir el recap'),
      open: () => onNavigateToRecap(source_id, 'accionables'),
    };
  }
  if (!source_date || source_type !== 'daily_note') return null;
  return {
    label: traducir('Abrir la nota del día'),
    // Ten characters are the year, month and day, so a time after them is cut off before the host
    // gets it.
    open: () => onNavigateToDailyNote(source_date.slice(0, 10)),
  };
}
