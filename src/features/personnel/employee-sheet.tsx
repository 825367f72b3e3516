/*
 * The form for an employee's card, used both for a new employee and for an existing one. The
 * record fills the form, and on saving toRequest shapes the values for personnelApi. Two
 * permissions change what is there: one covers salary, IBAN and identity number, the other the
 * list of user accounts. A field that is hidden must also be handled in the request, so that
 * saving doesn't wipe what the user never saw.
 */
import { companyUsers, Permission, toOptions, usePermissions, useQuery } from '@/data';
import { employeeBodySchema } from '@/domain';
import { personName } from '@/lib';
import {
  AmountField,
  CodeField,
  DateField,
  ENDS_TOO_EARLY,
  FieldRow,
  FormSheet,
  joinTexts,
  keepChoice,
  PickerField,
  TextField,
  useEditForm,
  useToday,
} from '@/ui';
import { type EmployeeDetail, personnelApi } from './personnel-api';

/**
 * The start date is missing here because its default comes from useToday, a hook, which can only
 * be called inside the component.
 */
const newEmployee = {
  firstName: '',
  lastName: '',
  employeeNo: '',
  title: '',
  department: '',
  phone: '',
  email: '',
  endDate: '',
  birthDate: '',
  grossSalary: '',
  iban: '',
  nationalId: '',
  emergencyContact: '',
  userId: '',
  notes: '',
};

type EmployeeSheetProps = {
  /** Null for a new one. */
  employee: EmployeeDetail | null;
  onClose: () => void;
  /**
   * Gets no more than the id, which is what both creating and updating answer with.
   */
  onSaved?: (employee: { id: string }) => void;
};

export function EmployeeSheet({ employee, onClose, onSaved }: EmployeeSheetProps) {
  const { can } = usePermissions();
  // Decides on the fields and on the request alike, and the two must stay together. Without this
  // right the record comes without these values, so the form holds blanks, and sending them would
  // put blanks in place of the real pay.
  const maySeeSalary = can(Permission.PERSONNEL_VIEW_SALARY);
  // Without USER_VIEW the list isn't loaded and the picker stays hidden. The linked account is
  // still among the values and goes back with the request as it was.
  const users = useQuery(companyUsers(), { enabled: can(Permission.USER_VIEW) }).data;
  const form = useEditForm({
    record: employee,
    query: employee && personnelApi.detail(employee.id),
    initialValues: { ...newEmployee, startDate: useToday() },
    // The record has a user object, but the form and the request want its id. Without this step an
    // edit would send an empty userId for somebody who has an account.
    toValues: ({ user }) => ({ userId: user?.id ?? '' }),
    choices: {
      userId: keepChoice(
        toOptions(users, (user) => joinTexts(personName(user), user.email)),
        employee?.user?.id,
        employee?.user?.email,
      ),
    },
    schema: employeeBodySchema,
    // The empty end date has to be ruled out first, since any date is greater than ''. Leaving on
    // the first day is allowed: with a start on 2090-03-01, the same day passes and 2090-02-28 is
    // refused.
    validate: ({ startDate, endDate }) => ({
      endDate: endDate !== '' && startDate > endDate && ENDS_TOO_EARLY,
    }),
    // Spaces in the IBAN are for reading only and are taken out here; the field's limit of 34
    // counts them. Without the right to see salaries, false is spread, which adds no keys at all.
    toRequest: ({ employeeNo, grossSalary, iban, nationalId, ...values }) => ({
      ...values,
      // Nobody is without one: the service proposes it, and keeps it.
      employeeNo: employeeNo || undefined,
      ...(maySeeSalary && { grossSalary, iban: iban.replace(/\s/g, ''), nationalId }),
    }),
    create: personnelApi.create,
    update: (request, { id }) => personnelApi.update(id, request),
    fallback: 'Çalışan kaydedilemedi.',
  });
  const { firstName, lastName } = form.values;

  return (
    <FormSheet
      title={form.record ? 'Çalışan kartını düzenle' : 'Yeni çalışan'}
      form={form}
      canSave={firstName.trim() !== '' && lastName.trim() !== ''}
      onClose={onClose}
      onSaved={onSaved}
    >
      <FieldRow>
        <TextField label="Ad" required maxLength={80} {...form.field('firstName')} />
        <TextField label="Soyad" required maxLength={80} {...form.field('lastName')} />
      </FieldRow>
      <TextField label="Sicil no (boşsa otomatik)" maxLength={20} {...form.field('employeeNo')} />
      <TextField label="Pozisyon" maxLength={120} {...form.field('title')} />
      <TextField label="Departman" maxLength={120} {...form.field('department')} />
      <TextField label="Telefon" keyboardType="phone-pad" maxLength={32} {...form.field('phone')} />
      <TextField label="E-posta" keyboardType="email-address" maxLength={255} {...form.field('email')} />
      <FieldRow>
        <DateField label="İşe giriş" required {...form.field('startDate')} />
        <DateField label="Çıkış (ayrıldıysa)" {...form.field('endDate')} />
      </FieldRow>
      <DateField label="Doğum tarihi" {...form.field('birthDate')} />
      {maySeeSalary && (
        <>
          <AmountField label="Aylık brüt ücret" {...form.field('grossSalary')} />
          <CodeField label="IBAN" maxLength={34} {...form.field('iban')} />
          <TextField
            label="T.C. kimlik no"
            keyboardType="number-pad"
            maxLength={11}
            {...form.field('nationalId')}
          />
        </>
      )}
      <TextField label="Acil durumda aranacak kişi" maxLength={200} {...form.field('emergencyContact')} />
      {users && users.length > 0 && (
        <PickerField
          label="Sistem kullanıcısı (kendi iznini talep edebilsin)"
          placeholder="Bağlı değil"
          allowClear
          {...form.choice('userId')}
        />
      )}
      <TextField label="Notlar" multiline maxLength={2000} {...form.field('notes')} />
    </FormSheet>
  );
}
