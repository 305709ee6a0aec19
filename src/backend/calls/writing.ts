import { traducir } from '../../i18n';
import type { Fields } from '../contract';
import { CutStreamError, streamedCall } from './eventStream';
import type { Token } from './request';

/** Texts that the assistant writes while the page shows them. Aborting what is returned ends them in silence. */

type Piece = { text?: string; contexto?: RewriteContext };

/** What was found of the days that somebody asked about. */
export type FoundSources = Partial<
  Record<'recaps' | 'notas' | 'tareas' | 'eventos' | 'documentos' | 'pasajes', number> &
    Record<'desde' | 'hasta', string>
>;

/** How far the search of the workspace is that a rewriting draws on: "buscando", then anything else. */
export type RewriteContext = { estado: string; fuentes?: FoundSources };

interface Outcome {
  onDone?(text: string): void;
  onError?(error: Error): void;
}

/** Writes a text in HTML anew, as the instruction wishes. */
export function streamAiRewrite(
  workspaceId: string,
  html: string,
  instruction: string,
  token: Token,
  {
    fullDocumentHtml = '',
    useWorkspace = false,
    documentId,
    ...callbacks
  }: Outcome & {
    /** The text around it, where only a part is written anew. */
    fullDocumentHtml?: string;
    useWorkspace?: boolean;
    documentId?: number | null;
    onContexto?(context: RewriteContext): void;
    onChunk?(piece: string): void;
  },
): AbortController {
  const fields = {
    workspace_id: workspaceId,
    html,
    instruction,
    full_document_html: fullDocumentHtml,
    use_workspace: useWorkspace,
    document_id: documentId ?? undefined,
  };
  return told('rewrite-text', fields, token, callbacks);
}

export type GenerationOptions = {
  length: 'concise' | 'balanced' | 'full';
  /** A built-in kind, or "custom" with a structure. */
  template: string;
  templateStructure: string;
  instruction: string;
  includeDocs: boolean;
  includeRecaps: boolean;
  includeCanvas: boolean;
  includeFiles: boolean;
  includeWorkspace: boolean;
};

/** Writes a document out of what lies in it. */
export function generateDocumentContent(
  workspaceId: string,
  documentId: number,
  token: Token,
  options: GenerationOptions,
  callbacks: Outcome & { onChunk?(piece: string, text: string): void },
): AbortController {
  const fields = {
    workspace_id: workspaceId,
    document_id: documentId,
    length: options.length,
    template: options.template,
    template_structure: options.templateStructure,
    instruction: options.instruction,
    include_docs: options.includeDocs,
    include_recaps: options.includeRecaps,
    include_canvas: options.includeCanvas,
    include_files: options.includeFiles,
    include_workspace: options.includeWorkspace,
  };
  return told('generate-document-content', fields, token, callbacks);
}

function told<Name extends 'rewrite-text' | 'generate-document-content'>(
  name: Name,
  fields: Fields<Name>,
  token: Token,
  callbacks: Outcome & {
    onContexto?(context: RewriteContext): void;
    onChunk?(piece: string, text: string): void;
  },
): AbortController {
  const cancel = new AbortController();
  const listen = async () => {
    let whole = '';
    for await (const piece of streamedCall<Piece>(name, fields, token, cancel.signal)) {
      if (cancel.signal.aborted) return;
      if (piece.contexto) callbacks.onContexto?.(piece.contexto);
      if (!piece.text) continue;
      whole += piece.text;
      callbacks.onChunk?.(piece.text, whole);
    }
    callbacks.onDone?.(whole);
  };
  listen().catch((error) => {
    if (cancel.signal.aborted) return;
    const words = traducir('La respuesta del modelo de lenguaje se cortó. Probá de nuevo.');
    const isCut = error instanceof CutStreamError;
    callbacks.onError?.(isCut ? new Error(words, { cause: error }) : error);
  });
  return cancel;
}
