/** What a recap was found to leave behind, before it is compared with what is there already. */
export interface FoundInRecap {
  proposals: FoundProposal[];
  decisions: FoundKnowledge[];
  milestones: FoundKnowledge[];
}

export interface FoundKnowledge {
  title: string;
  entityIds: number[];
}

export interface FoundProposal extends FoundKnowledge {
  /** Who does it, also where the atlas doesn't know them. */
  who: string | null;
  dueDate: string | null;
  /** The hour of that day at which it reminds of itself, as HH:MM. */
  remindTime: string | null;
  clarity: 0 | 1 | 2;
  relevance: 'key' | 'secondary' | null;
}
