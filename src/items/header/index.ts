export { BackButton } from './BackButton';
export { Breadcrumbs } from './Breadcrumbs';
export { EditableTitleBar, type EditableTitleBarProps } from './EditableTitleBar';
export { SaveStatusPill } from './SaveStatusPill';
export { useTitleEditing } from './useTitleEditing';
