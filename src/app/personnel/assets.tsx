/*
 * Lists assets handed to employees, each card leading to the employee who holds or held it. Two
 * chips act as a radio pair over one boolean, which is an argument of the query, so switching them
 * asks for a different list instead of filtering the loaded one.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { useQuery } from '@/data';
import { personnelApi } from '@/features/personnel/personnel-api';
import { Chip, ChipRow, date, joinTexts, QueryList, RecordCard } from '@/ui';

export default function PersonnelAssetsScreen() {
  const router = useRouter();
  // Starts with the assets still out. One boolean drives both chips, so exactly one is selected at
  // a time.
  const [onlyActive, setOnlyActive] = useState(true);
  const assets = useQuery(personnelApi.assets(onlyActive));
  return (
    <QueryList
      query={assets}
      header={
        <ChipRow label="Durum" role="radiogroup">
          <Chip label="Teslimde olanlar" selected={onlyActive} onPress={() => setOnlyActive(true)} />
          <Chip
            label="Tümü (iade edilenler dahil)"
            selected={!onlyActive}
            onPress={() => setOnlyActive(false)}
          />
        </ChipRow>
      }
      empty={{ title: 'Zimmet yok' }}
      testID="employee-assets"
    >
      {({ name, employee, category, serialNumber, assignedAt, returnedAt }) => (
        <RecordCard
          title={joinTexts(name, employee.fullName)}
          lines={[
            joinTexts(category || '—', serialNumber),
            joinTexts(`teslim ${date(assignedAt)}`, returnedAt ? `iade ${date(returnedAt)}` : 'teslimde'),
          ]}
          onPress={() => router.push(`/personnel/${employee.id}`)}
        />
      )}
    </QueryList>
  );
}
