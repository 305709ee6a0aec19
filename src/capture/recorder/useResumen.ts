import { useState } from 'react';
import { useWorkspace } from '../../backend/workspace';
import { readText, writeText } from '../../platform/storage';
import {
  DEFAULT_RECAP_STYLE,
  initialRecapStyle,
  recapStyles,
  rememberRecapStyle,
} from '../../recaps/styles';
import { type LengthChoice, normalizarLargo } from '../../records/summaryLength';

const STYLE = 'qv_recap_template';
const LENGTH = 'qv_recap_largo';

/** How the recap will be summarised. */
export function useResumen() {
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  const workspace = userWorkspaces.find(({ id }) => id === selectedWorkspaceId);
  const [chosen, setChosen] = useState<string | null>(null);
  const [summaryLength, setLength] = useState(() => normalizarLargo(readText(LENGTH)));
  const usual = workspace ? initialRecapStyle(workspace) : readText(STYLE) || DEFAULT_RECAP_STYLE;

  return {
    recapTemplates: recapStyles(workspace),
    summaryTemplate: chosen ?? usual,
    summaryLength,
    elegirEstilo(style: string) {
      setChosen(style);
      writeText(STYLE, style);
      if (selectedWorkspaceId) rememberRecapStyle(selectedWorkspaceId, style);
    },
    setSummaryLength(length: LengthChoice) {
      setLength(normalizarLargo(length));
      writeText(LENGTH, length);
    },
  };
}
