import { trackFeature } from '../../backend/analytics';
import { refactorDailyNote } from '../../backend/calls/days';
import { traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import { Viewed } from '../../platform/viewed';
import { textoPlano } from '../../records/lines/noteText';
import { textoDeFallo } from '../../ui/textoDeError';
import type { Refactor } from '../day/extensions';
import type { LinesStore } from '../lines/LinesStore';
import type { DailyStore } from '../store/DailyStore';
import type { DayNote, NotesBackend } from '../store/DayNote';
import { findProtectedLines } from './findProtectedLines';
import { borrarCopia, guardarCopia, huellaDe, leerCopia, noOfrecerMas } from './stored';
import { lineasConAlgoMas, textoOrdenado } from './textoOrdenado';

interface OrderView {
  /** A day that is being put in order, or was a moment ago. */
  paso: { date: string; estado: 'ordenando' | 'hecho' } | null;
  refactor: (Refactor & { backup: string }) | null;
  /** Counts what changed the copies that this device keeps. */
  changes: number;
}

const SHOWN_AS_NEW = 2_600;
const SHORTEST = 5;
const NOTE_CHANGED = traducir('La nota cambió mientras tanto: quedó como estaba.');

/** Puts notes in order by topic, at once or for the person to look at first. What is typed meanwhile wins. */
export class NoteOrder extends Viewed<OrderView> {
  constructor(
    private readonly store: DailyStore,
    private readonly lines: LinesStore,
    private readonly backend: NotesBackend,
  ) {
    super({ paso: null, refactor: null, changes: 0 });
  }

  readonly ordenar = async (date: string) => {
    const day = this.store.day(date);
    if (!day || this.view.paso?.estado === 'ordenando') return;
    this.store.showError(null);
    this.show({ paso: { date, estado: 'ordenando' } });
    trackFeature('ordenar_nota', { action: 'aplicar' });
    const backup = textNow(day);
    try {
      const markdown = await this.ask(day);
      if (!isAsBefore(day, backup)) {
        this.store.showError(NOTE_CHANGED);
        return this.show({ paso: null });
      }
      const content = textoOrdenado(backup, markdown);
      const huella = huellaDe(textoPlano(content));
      guardarCopia(this.backend.workspaceId, date, { backup, huella });
      this.replace(day, content);
      this.show({ paso: { date, estado: 'hecho' } });
      setTimeout(() => this.show({ paso: null }), SHOWN_AS_NEW);
    } catch (error) {
      console.error('[ordenar-nota]', error);
      this.store.showError(traducir('No se pudo ordenar la nota'));
      this.show({ paso: null });
    }
  };

  deshacer(date: string) {
    const { workspaceId } = this.backend;
    const day = this.store.day(date);
    const copia = leerCopia(workspaceId, date);
    if (!day || !copia) return;
    this.replace(day, copia.backup);
    borrarCopia(workspaceId, date);
    trackFeature('ordenar_nota', { action: 'deshacer' });
  }

  /** It isn't offered for that day again. */
  readonly descartar = (date: string) => {
    noOfrecerMas(this.backend.workspaceId, date);
    this.show({ changes: this.view.changes + 1 });
    trackFeature('ordenar_nota', { action: 'descartar' });
  };

  readonly refactorizar = async (date: string) => {
    const day = this.store.day(date);
    if (!day || this.view.refactor) return;
    const backup = textNow(day);
    if (textoPlano(backup).trim().length < SHORTEST) {
      return this.store.showError(traducir('El día no tiene contenido para refactorizar.'));
    }
    this.store.showError(null);
    this.show({ refactor: { date, backup, streamedMarkdown: '', isStreaming: true } });
    try {
      const streamedMarkdown = await this.ask(day);
      this.show({ refactor: { date, backup, streamedMarkdown, isStreaming: false } });
    } catch (error) {
      const reason = textoDeFallo(messageOf(error));
      this.store.showError(`${traducir('Error al refactorizar:')} ${reason}`);
      this.show({ refactor: null });
    }
  };

  readonly aceptarRefactor = () => {
    const { refactor } = this.view;
    const day = this.store.day(refactor?.date ?? null);
    this.show({ refactor: null });
    if (!refactor || !day) return;
    const { backup, streamedMarkdown } = refactor;
    if (isAsBefore(day, backup)) this.replace(day, textoOrdenado(backup, streamedMarkdown));
    else this.store.showError(NOTE_CHANGED);
  };

  readonly descartarRefactor = () => this.show({ refactor: null });

  private async ask(day: DayNote): Promise<string> {
    const { workspaceId, getToken } = this.backend;
    const { tasks } = this.lines.of(day).readNow();
    const content = textNow(day);
    const text = textoPlano(content);
    const taskTexts = tasks.map((task) => task.text);
    const kept = [...findProtectedLines(text, taskTexts), ...lineasConAlgoMas(content)];
    const protegidas = [...new Set(kept)];
    const markdown = await refactorDailyNote(text, workspaceId, day.date, protegidas, getToken());
    if (!markdown) throw new Error('The answer was empty');
    return markdown;
  }

  private replace(day: DayNote, content: string) {
    day.change(() => content);
    this.lines.of(day).readNow();
    this.show({ changes: this.view.changes + 1 });
  }
}

function textNow(day: DayNote): string {
  day.editor?.readTyping();
  return day.getView().content;
}

/** Nobody wrote in it since, and it is still open. */
const isAsBefore = (day: DayNote, content: string): boolean =>
  textNow(day) === content && !day.getView().closed_at;
