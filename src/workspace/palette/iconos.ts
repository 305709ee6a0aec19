import {
  AudioLines,
  Bookmark,
  BookOpenText,
  Building2,
  CalendarDays,
  File,
  FileText,
  Folder,
  FolderKanban,
  House,
  List,
  type LucideIcon,
  Newspaper,
  NotebookPen,
  Settings2,
  Shapes,
  SquareCheckBig,
  Tag,
  UserRound,
} from 'lucide-react';

const ICONOS = {
  doc: FileText,
  recap: AudioLines,
  task: SquareCheckBig,
  person: UserRound,
  organization: Building2,
  project: FolderKanban,
  entity: Tag,
  note: NotebookPen,
  canvas: Shapes,
  file: File,
  clip: Bookmark,
  todas: List,

  inicio: House,
  calendar: CalendarDays,
  files: Folder,
  atlas: BookOpenText,
  digest: Newspaper,
  ajustes: Settings2,
} satisfies Record<string, LucideIcon>;

export type IconoDeFila = keyof typeof ICONOS;

export const iconoDeFila = (nombre: IconoDeFila): LucideIcon => ICONOS[nombre];
