import { useState } from 'react';
import { useQuery } from '@/data';
import type { TradeDocumentKind } from '@/domain';
import { type PrintTemplate, templates } from './templates-api';

/** Stands for the layout that needs no template. */
const CLASSIC = { value: '', label: 'Klasik düzen' };

/** The layouts in which a document can be printed, and the one that the user has chosen. */
export function usePrintLayout(kind: TradeDocumentKind) {
  const { data = [] } = useQuery(templates.forPrint());
  const offered = data.filter(({ kinds }) => kinds.length === 0 || kinds.includes(kind));
  const options = [CLASSIC, ...offered.map(toOption)];
  const [chosen, choose] = useState<string>();
  const initial = defaultTemplate(offered, kind)?.id ?? CLASSIC.value;
  const layout =
    options.find(({ value }) => value === chosen) ??
    options.find(({ value }) => value === initial) ??
    CLASSIC;
  return { options, layout, choose };
}

const toOption = ({ id, name, isDefault }: PrintTemplate) => ({
  value: id,
  label: isDefault ? `${name} (varsayılan)` : name,
});

/** A default for the kind goes before one for all kinds. */
function defaultTemplate(offered: readonly PrintTemplate[], kind: TradeDocumentKind) {
  const defaults = offered.filter(({ isDefault }) => isDefault);
  return defaults.find(({ kinds }) => kinds.includes(kind)) ?? defaults[0];
}
