import { useEffect, useEffectEvent, useState } from 'react';
import type { SummaryOptions } from '../../../backend/calls/summary';
import { useAuth } from '../../../backend/session';
import { useWorkspace } from '../../../backend/workspace';
import { traducir } from '../../../i18n';
import { isFullRecord } from '../../../records/meeting';
import { normalizarLargo } from '../../../records/summaryLength';
import { recapStyleOptions, recapStyles } from '../../styles';
import {
  clearSummaryJob,
  getSummaryJob,
  resumeSummaryJob,
  startSummaryJob,
  useSummaryJob,
} from '../../summary';
import { takeAskedSummary } from '../../summary/handOver';
import { useOpenRecap } from '../context';
import type { SummaryText } from './useSummaryText';

export const ANOTHER_RUNNING = traducir('Otro recap está generando resumen, esperá a que termine');

/** The summary that is being written of the open recap, and how one is started. `text` is what it will replace. */
export function useSummarize(text: Pick<SummaryText, 'now'>, onStarted: () => void) {
  const { recap, workspaceId, canEdit } = useOpenRecap();
  const { getToken } = useAuth();
  const { userWorkspaces } = useWorkspace();
  const { resumen: job, otroResumiendose: isAnotherRunning } = useSummaryJob(recap.id);
  const isRunning = job?.estado === 'generando' || job?.estado === 'segundo_plano';
  const hasTranscript = Boolean(recap.transcription?.trim());
  const meetingName = recap.name || traducir('Reunión');
  const canStart = canEdit && hasTranscript && !isRunning && !isAnotherRunning;

  const [wishes, setWishes] = useState<SummaryOptions>({});

  function summarize(opciones: SummaryOptions = {}) {
    if (!canStart) return;
    setWishes(opciones);
    const started = startSummaryJob({
      meetingId: recap.id,
      resumenAnterior: recap.summary ?? '',
      notasAnteriores: text.now(),
      meetingName,
      workspaceId,
      getToken,
      opciones,
    });
    if (started) onStarted();
  }

  // Whoever recorded the meeting may have asked for its summary already.
  const takeUp = useEffectEvent(() => {
    if (!isFullRecord(recap) || recap.summary?.trim() || !canStart) return;
    const asked = takeAskedSummary(recap.id);
    if (!asked) return;
    const workspace = userWorkspaces.find(({ id }) => id === workspaceId);
    const style = recapStyles(workspace).find(({ id }) => id === asked.style);
    summarize({
      ...(style && recapStyleOptions(workspace, style.id)),
      ...(asked.length && { length: normalizarLargo(asked.length) }),
    });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever there may be something to take up.
  useEffect(() => takeUp(), [recap.transcription, recap.summary, isAnotherRunning]);

  const isWhole = isFullRecord(recap);
  const resume = useEffectEvent(() => {
    if (canEdit) void resumeSummaryJob({ meetingId: recap.id, meetingName, getToken }, recap);
  });
  useEffect(() => {
    if (isWhole) resume();
  }, [isWhole]);

  // What went wrong is told as long as the recap is open.
  useEffect(
    () => () => {
      if (getSummaryJob(recap.id)?.estado === 'error') clearSummaryJob(recap.id);
    },
    [recap.id],
  );

  return {
    job,
    isRunning,
    isAnotherRunning,
    hasTranscript,
    canStart,
    summarize,
    /** What somebody wrote for a summary that then failed. */
    failedInstructions: job?.estado === 'error' ? wishes.customInstructions : undefined,
  };
}

export type Summarizing = ReturnType<typeof useSummarize>;
