/*
 * Shows one employee's card: contact and pay details, the annual leave balance and the sections
 * for transactions, assets and documents. The route passes a read function to `RecordRoute` and
 * gets the employee back through a render callback, so the inner component works with a record
 * that is already there. Editing and deleting share one state value that names the open dialog,
 * and closing either resets it to null. A finished deletion leaves the screen, since its record is
 * gone.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Pencil from 'lucide-react-native/icons/pencil';
import Phone from 'lucide-react-native/icons/phone';
import { useState } from 'react';
import { callPhone } from '@/business/contact';
import { Permission, usePermissions } from '@/data';
import { AssetsSection } from '@/features/personnel/assets-section';
import { DocumentsSection } from '@/features/personnel/documents-section';
import { EmployeeSheet } from '@/features/personnel/employee-sheet';
import { EmployeeStatusBadge } from '@/features/personnel/employee-status-badge';
import { type EmployeeDetail, type LeaveBalance, personnelApi } from '@/features/personnel/personnel-api';
import { TransactionsSection } from '@/features/personnel/transactions-section';
import { useWayTo } from '@/shell/screens/can-open';
import {
  ConfirmAction,
  date,
  goBack,
  joinTexts,
  KeyValue,
  KeyValues,
  LinkRow,
  Muted,
  money,
  Panel,
  RecordRoute,
  RecordScreen,
  SectionTitle,
} from '@/ui';

export default function EmployeeScreen() {
  return (
    <RecordRoute read={personnelApi.detail}>{(employee) => <Employee employee={employee} />}</RecordRoute>
  );
}

type EmployeeProps = { employee: EmployeeDetail };

/**
 * Kept apart from the route so that its hooks run with an employee in hand. Title, department and
 * e-mail use `||`, which turns both null and an empty text into a dash, while the linked user
 * falls back through `??`, also when there is no user at all.
 */
function Employee({ employee }: EmployeeProps) {
  const { id, fullName, employeeNo, status, phone } = employee;
  const mayManage = usePermissions().can(Permission.PERSONNEL_MANAGE);
  // A single value rather than two flags, so the edit sheet and the deletion question cannot be
  // open together. The edit sheet is mounted while open and so starts afresh each time; the
  // question stays mounted and is switched by `visible`.
  const [open, setOpen] = useState<'edit' | 'deletion' | null>(null);
  const close = () => setOpen(null);

  return (
    <RecordScreen
      title={fullName}
      subtitle={`Sicil ${employeeNo}`}
      badge={<EmployeeStatusBadge status={status} />}
      actions={[
        phone ? { label: 'Ara', icon: Phone, onPress: () => void callPhone(phone) } : null,
        mayManage && { label: 'Düzenle', icon: Pencil, onPress: () => setOpen('edit') },
        mayManage && { label: 'Sil', destructive: true, onPress: () => setOpen('deletion') },
      ]}
      sections={{
        'Avans / prim': <TransactionsSection employee={employee} />,
        Zimmetler: <AssetsSection employee={employee} />,
        'Özlük dosyası': <DocumentsSection employee={employee} />,
      }}
      testID="employee"
    >
      <Panel>
        <KeyValues
          values={{
            Pozisyon: employee.title || '—',
            Departman: employee.department || '—',
            'İşe giriş': joinTexts(date(employee.startDate), `${employee.seniorityYears} yıl kıdem`),
            Çıkış: employee.endDate && date(employee.endDate),
            Telefon: phone,
            'E-posta': employee.email || '—',
            'Sistem kullanıcısı': employee.user?.email ?? 'Bağlı değil',
            'Brüt ücret': employee.grossSalary && money(employee.grossSalary),
            IBAN: employee.iban,
            'T.C. kimlik no': employee.nationalId,
            'Acil durum': employee.emergencyContact,
          }}
        />
      </Panel>
      <AnnualLeave {...employee.leaveBalance} />
      {open === 'edit' && <EmployeeSheet employee={employee} onClose={close} />}
      <ConfirmAction
        visible={open === 'deletion'}
        title="Çalışan kaydı silinsin mi?"
        description="Kart geri getirilemez. Ayrılan çalışan için silmek yerine çıkış tarihi girmeniz önerilir."
        confirmLabel="Sil"
        destructive
        action={() => personnelApi.remove(id)}
        fallback="Çalışan silinemedi."
        onClose={close}
        movesOn
        onDone={goBack}
      />
    </RecordScreen>
  );
}

/**
 * Receives the balance spread into props. With entitlement 14, used 5 and pending 2 the last row
 * joins "14 / 5" with "onay bekleyen 2"; with pending 0 the second part is `false`.
 */
function AnnualLeave({
  serviceYearStart,
  serviceYearEnd,
  entitlement,
  used,
  pending,
  remaining,
}: LeaveBalance) {
  // The result serves as both the condition and the press handler, so a falsy one leaves the link
  // row out.
  const openLeaves = useWayTo()('/hr/leaves');
  return (
    <>
      <Panel>
        <SectionTitle>Yıllık izin</SectionTitle>
        <KeyValue label="Hizmet yılı" value={`${date(serviceYearStart)} – ${date(serviceYearEnd)}`} />
        <KeyValue label="Kalan" value={`${remaining} gün`} emphasize />
        <KeyValue
          label="Hak / kullanılan"
          value={joinTexts(`${entitlement} / ${used}`, pending > 0 && `onay bekleyen ${pending}`)}
        />
        {entitlement === 0 && <Muted>Bir yılı doldurmadığı için henüz yıllık izin hakkı yok.</Muted>}
      </Panel>
      {openLeaves && <LinkRow icon={CalendarDays} title="İzin kayıtları" onPress={openLeaves} />}
    </>
  );
}
