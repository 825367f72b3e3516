import type { ReactNode } from 'react';
import { Panel, type PanelProps, SectionTitle, s } from '@/ui';

type TitledPanelProps = PanelProps & { title: ReactNode };

/** The title has room of its own above it, which the panel needn't add to. */
export function TitledPanel({ title, children, style, ...panel }: TitledPanelProps) {
  return (
    <Panel {...panel} style={[{ paddingTop: s.sm }, style]}>
      <SectionTitle>{title}</SectionTitle>
      {children}
    </Panel>
  );
}
