export { BackButton } from './BackButton';
export { Breadcrumbs } from './Breadcrumbs';
export { EditableTitleBar } from './EditableTitleBar';
export { SaveStatusPill } from './SaveStatusPill';
export { useTitleEditing } from './useTitleEditing';
export { useTypedTitle } from './useTypedTitle';
