import { usePathname } from 'expo-router';
import { Fragment, useEffect, useEffectEvent } from 'react';
import type { PickedFile } from '@/devices/pick-files';
import { Button, ButtonRow, Notice, pickFrom, useLocalAction, useOpenPage } from '@/ui';
import { takeInterruptedFiles } from '../interruption';

export type FileSource = {
  label: string;
  /** One of `@/devices/pick-files`. */
  pick: () => Promise<PickedFile | readonly PickedFile[] | null>;
};

type FileSourcesProps = {
  sources: readonly FileSource[];
  /** Receives what was picked; it isn't called for nothing. */
  onPick: (files: readonly PickedFile[]) => void;
  disabled?: boolean;
};

/** Of longer labels each has a line for itself. */
const LONGEST_IN_ROW = 24;

/** A button for each place that a file can come from: the camera, the gallery, the device's documents. */
export function FileSources({ sources, onPick, disabled = false }: FileSourcesProps) {
  const { busy, error, run } = useLocalAction();
  const pathname = usePathname();
  const openPage = useOpenPage();
  const pick = async (source: FileSource) => {
    const options = { pending: null, fallback: 'Dosya açılamadı.' };
    const open = async () => [(await pickFrom(openPage(), source.pick)) ?? []].flat();
    const picked = await run('pick', open, options);
    if (picked?.length) onPick(picked);
  };
  const takeInterrupted = useEffectEvent(() => {
    const picked = takeInterruptedFiles(pathname);
    if (picked.length > 0) onPick(picked);
  });
  useEffect(() => takeInterrupted(), []);
  const Row = sources.some(({ label }) => label.length > LONGEST_IN_ROW) ? Fragment : ButtonRow;
  return (
    <>
      {error && <Notice tone="error">{error}</Notice>}
      <Row>
        {sources.map((source) => (
          <Button
            key={source.label}
            label={source.label}
            variant="secondary"
            disabled={disabled || busy !== null}
            onPress={() => pick(source)}
          />
        ))}
      </Row>
    </>
  );
}
