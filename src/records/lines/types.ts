/** A day that a sentence names. */
export interface FoundDate {
  /** As it was written. */
  text: string;
  /** Day/month/year with two, two and four digits. */
  normalized: string;
  temporality: 'pasado' | 'presente' | 'futuro';
}

/** Task, decision, something already done, open question; anything else is just said. */
export type SentenceClass = 'T' | 'D' | 'M' | 'Q' | 'N';

/** A sentence of a note with what it seems to be. */
export interface ClassifiedSentence {
  id: string;
  text: string;
  cls: SentenceClass;
  /** The class while a sentence is still being looked at. */
  clsLlm?: SentenceClass;
  status: 'ready' | 'processing' | 'deleted';
  /** Somebody wrote the class before the line. */
  declarada: boolean;
  /** The line was ticked off, or struck through. */
  hecha: boolean;
  /** Where it begins in the text. */
  startIdx: number;
  dates: FoundDate[];
  /** How clear it is what there is to do: 2, 1 or 0. Tasks only. */
  acc: 0 | 1 | 2 | null;
  urg: boolean;
  people: string[];
  orgs: string[];
  projects: string[];
  /** The line above it in the outline, and all lines above that one. */
  parentText: string | null;
  ancestorTexts: string[];
  /** Those of them that this one is a part of. */
  headings: string[];
}

export interface FoundNames {
  people: string[];
  orgs: string[];
  projects: string[];
}

export interface ClassifiedNote {
  sentences: ClassifiedSentence[];
  entities: FoundNames;
}

/** A task, decision or milestone of a note on its way to the panel and to the closing of the day. */
export interface IntelligenceItem {
  text: string;
  acc?: 0 | 1 | 2 | null;
  urgent?: boolean;
  /** The note itself says that it is done. */
  done?: boolean;
  /** Whom the line itself gives it to. */
  doers?: string[];
  relatedPersons?: string[];
  relatedProjects?: string[];
  relatedOrganizations?: string[];
  /** Plain tags of the atlas. */
  relatedEntities?: string[];
  dates?: Partial<FoundDate>[];
  /** The first of the dates, as it is normalized. */
  extractedDate?: string | null;
}

/** What became of a marked line of a day. */
export interface LineState {
  estado: 'hecha' | 'cancelada' | 'sonado' | null;
  /** The task that was made of it. */
  taskId: number | null;
  /** Its provisional line on the server. */
  segmentId: number | null;
  dismissed: boolean;
}
