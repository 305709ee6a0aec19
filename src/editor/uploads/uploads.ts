import { uploadDocumentFile } from '../../backend/assets';
import type { Token } from '../../backend/calls/request';
import { traducir } from '../../i18n';
import { askMeanwhile } from '../../platform/askBeforeLeaving';
import { messageOf } from '../../platform/messageOf';
import { newUuid } from '../../platform/uuid';
import { Viewed } from '../../platform/viewed';
import type { DocumentFile } from '../../records/document';
import type { RichTextEditorProps } from '../types';

export interface RunningUpload {
  id: string;
  name: string;
  /** In percent. */
  progress: number;
}

interface View {
  running: readonly RunningUpload[];
  error: string | null;
}

const ERROR_MS = 6_000;

type Owner = Pick<
  RichTextEditorProps,
  'workspaceId' | 'documentId' | 'maxUploadBytes' | 'onFileUploaded'
> & { getToken?: () => Token };

/** The files that are on their way into a text. */
export class Uploads extends Viewed<View> {
  /** As it was last drawn. */
  owner: Owner = {};

  private errorTimer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    super({ running: [], error: null });
  }

  /** Lists files that are going to be sent, and gives what sends each. */
  announce(files: readonly File[]) {
    const entries = files.map((file) => ({ id: newUuid(), name: file.name, progress: 0 }));
    this.show({ running: [...this.view.running, ...entries] });
    return files.map((file, index) => ({
      file,
      send: () => this.send(file, entries[index]?.id ?? ''),
    }));
  }

  /** Its failure has been shown when this fails. */
  async upload(file: File) {
    const [{ send } = { send: () => this.send(file, '') }] = this.announce([file]);
    return send();
  }

  private async send(
    file: File,
    id: string,
  ): Promise<{ url: string; record: DocumentFile | null }> {
    const { workspaceId, documentId, maxUploadBytes, onFileUploaded, getToken } = this.owner;
    try {
      const { url, fileRecord } = await askMeanwhile(() =>
        uploadDocumentFile(
          workspaceId,
          file,
          getToken?.(),
          maxUploadBytes,
          documentId ? Number(documentId) : null,
          (progress) => this.progressed(id, progress),
        ),
      );
      if (fileRecord) onFileUploaded?.(fileRecord);
      return { url, record: fileRecord };
    } catch (error) {
      this.fail(messageOf(error) || traducir('Error al subir archivo'));
      throw error;
    } finally {
      this.show({ running: this.view.running.filter((upload) => upload.id !== id) });
    }
  }

  private progressed(id: string, progress: number) {
    const running = this.view.running.map((upload) =>
      upload.id === id ? { ...upload, progress } : upload,
    );
    this.show({ running });
  }

  private fail(error: string) {
    clearTimeout(this.errorTimer);
    this.show({ error });
    this.errorTimer = setTimeout(() => this.show({ error: null }), ERROR_MS);
  }
}
