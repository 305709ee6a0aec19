import {
  BookOpenCheck,
  Briefcase,
  Church,
  CircleQuestionMark,
  Drama,
  GraduationCap,
  ListChecks,
  ListTree,
  type LucideIcon,
  MessagesSquare,
  NotebookPen,
  Scale,
  ScrollText,
  Sparkles,
  Stethoscope,
  Users,
  WandSparkles,
} from 'lucide-react';

const ICONS: Partial<Record<string, LucideIcon>> = {
  auto: WandSparkles,
  structured: ListTree,
  narrative: ScrollText,
  executive: Briefcase,
  action_items: ListChecks,
  standup: Users,
  interview: MessagesSquare,
  legal: Scale,
  study_guide: BookOpenCheck,
  qa_review: CircleQuestionMark,
  lecture: GraduationCap,
  journal: NotebookPen,
  sermon: Church,
  rehearsal: Drama,
  soap: Stethoscope,
};

interface IconoDeModoDeCapturaProps {
  mode: { id: string };
  size?: number;
}

/** Styles that a workspace wrote itself share an icon. */
export function IconoDeModoDeCaptura({ mode, size = 13 }: IconoDeModoDeCapturaProps) {
  const Icono = ICONS[mode.id] ?? Sparkles;
  return <Icono size={size} aria-hidden="true" />;
}
