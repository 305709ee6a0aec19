import type { ComponentProps } from 'react';
import { traducir } from '../../i18n';
import { Field, TextInput } from '../../ui/Field';
import card from './card.module.css';

interface CampoDeEmailProps extends ComponentProps<typeof TextInput> {
  error?: string;
}

export const CampoDeEmail = ({ error, ...input }: CampoDeEmailProps) => (
  <Field label={traducir('Email')} error={error} className={card.field}>
    <TextInput
      type="email"
      name="email"
      autoComplete="username"
      placeholder="ana@mail.com"
      {...input}
    />
  </Field>
);
