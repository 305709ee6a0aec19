import { ListChecks } from 'lucide-react';
import { useProposalCount, useUntoldLeftovers } from '../../actionItems';
import { traducir } from '../../i18n';
import { isEmptyContent } from '../../records/isEmptyContent';
import type { Pestana } from '../../ui/kit';
import { useOpenRecap } from './context';
import type { EscritoDuranteLaReunionProps } from './notes/useEscritoDuranteLaReunion';
import type { useMiParte } from './own/useMiParte';
import type { RecapTab } from './tabs';

interface WhatThereIs {
  wanted: RecapTab;
  miParte: ReturnType<typeof useMiParte>;
  escrito: EscritoDuranteLaReunionProps;
}

/** The parts that this recap has. */
export function useTabs({ wanted, miParte, escrito }: WhatThereIs): Pestana<RecapTab>[] {
  const { recap } = useOpenRecap();
  const proposals = useProposalCount(recap.workspace_id, recap.id);
  useUntoldLeftovers(recap.id, recap.shared ? wanted : null);
  const written = escrito.docsDeLaReunion.length + escrito.diarioDeLaReunion.length;
  const hasNotes = written > 0 || wanted === 'notes' || !isEmptyContent(recap.user_notes);
  const tabs: (Pestana<RecapTab> | false)[] = [
    { key: 'summary', label: traducir('Resumen') },
    { key: 'accionables', label: traducir('Accionables'), icon: ListChecks, count: proposals },
    miParte.analizando
      ? {
          key: 'mi-parte',
          label: traducir('Vos'),
          isPending: true,
          title: traducir('Analizando lo que dijiste…'),
        }
      : miParte.extra !== null && { key: 'mi-parte', label: traducir('Vos') },
    { key: 'transcription', label: traducir('Transcripción'), apart: true },
    Boolean(recap.transcription_diarized?.trim()) && {
      key: 'speakers',
      label: traducir('Hablantes'),
    },
    Boolean(recap.screen_description?.trim()) && {
      key: 'screen',
      label: traducir('🖥 Screen Comprensión'),
    },
    hasNotes && {
      key: 'notes',
      label: traducir('Notas'),
      title: traducir('Notas y documentos escritos durante la reunión'),
      count: written,
    },
  ];
  return tabs.filter((tab) => tab !== false);
}
