/*
 * Draws the steps of the company wizard from one draft that the caller owns. The fields keep no
 * state here: each change goes up as a function of the latest draft, and the new draft comes back
 * down as a prop. `companyError` tells whether the first step may be left, and the summary shows
 * what the other two gathered.
 */
import { EMPLOYEE_RANGES, isValidTaxIdentifier, ONBOARDING_GOALS } from '@/domain';
import { DigitsField, KeyValue, Muted, Panel, PickerField, TextField, Toggle } from '@/ui';
import { type ChangeDraft, firstWarehouse, hasWarehouse, type OnboardingDraft } from './onboarding-draft';

type StepProps = { draft: OnboardingDraft; onChange: ChangeDraft };

const SECTORS = [
  'Toptan ticaret',
  'Perakende',
  'Üretim',
  'Teknik servis / Klima',
  'Yapı market / Hırdavat',
  'Gıda',
  'Otomotiv / Yedek parça',
  'Medikal',
  'Tekstil',
  'Hizmet',
  'Diğer',
];
/**
 * The text is its own value, so the draft stores exactly what the list shows; rewording an entry
 * leaves stored drafts with a text that is no longer among the options.
 */
const asOptions = (texts: readonly string[]) => texts.map((text) => ({ value: text, label: text }));

const WRONG_TAX_IDENTIFIER =
  'Vergi numarası geçerli değil: 10 haneli VKN veya 11 haneli T.C. kimlik numarasını kontrol edin (bilmiyorsanız boş bırakabilirsiniz).';

/**
 * Empty is not wrong, since the number is optional.
 */
const isWrong = (taxIdentifier: string) => taxIdentifier !== '' && !isValidTaxIdentifier(taxIdentifier);

/** What keeps the user on the company's step. */
export function companyError({ company, createdCompanyId }: OnboardingDraft): string | null {
  // Spaces don't count: “ Ç ” has one character left and is refused.
  if (company.name.trim().length < 2) return 'Şirket adını yazın.';
  // Once the company exists its number can't be edited, so an error about it would hold the user
  // here for good.
  return !createdCompanyId && isWrong(company.taxIdentifier) ? WRONG_TAX_IDENTIFIER : null;
}

export function CompanyStep({ draft: { company, profile, createdCompanyId }, onChange }: StepProps) {
  // A change replaces whole top-level members, so the other company fields have to be copied
  // along. The key is dropped because it stands for the data it went out with; changed data under
  // the old key could be taken for a repeat.
  const changeCompany = (changes: Partial<OnboardingDraft['company']>) =>
    onChange((last) => ({ company: { ...last.company, ...changes }, companyKey: undefined }));
  // Leaves `companyKey` alone, as the profile is not part of what the key covers.
  const changeProfile = (changes: Partial<OnboardingDraft['profile']>) =>
    onChange((last) => ({ profile: { ...last.profile, ...changes } }));

  // Locks name, tax number and tax office after creation; the profile fields stay open.
  const editable = !createdCompanyId;
  const { taxIdentifier } = company;
  // The tax number shows its error from 10 digits on, the shorter of the two valid lengths. Nine
  // digits bring no error while typing; `companyError` catches them when the user wants to go on.
  return (
    <>
      <TextField
        label="Şirket adı"
        required
        autoComplete="organization"
        editable={editable}
        value={company.name}
        onChange={(name) => changeCompany({ name })}
      />
      <DigitsField
        label="Vergi numarası (VKN veya T.C. kimlik no)"
        placeholder="İsteğe bağlı"
        maxDigits={11}
        editable={editable}
        value={taxIdentifier}
        onChange={(digits) => changeCompany({ taxIdentifier: digits })}
        error={taxIdentifier.length >= 10 && isWrong(taxIdentifier) ? WRONG_TAX_IDENTIFIER : null}
      />
      <TextField
        label="Vergi dairesi"
        editable={editable}
        value={company.taxOffice}
        onChange={(taxOffice) => changeCompany({ taxOffice })}
      />
      <TextField
        label="Telefon"
        inputMode="tel"
        autoComplete="tel"
        value={profile.phone}
        onChange={(phone) => changeProfile({ phone })}
      />
      <TextField label="İl" value={profile.city} onChange={(city) => changeProfile({ city })} />
      <PickerField
        label="Sektör"
        allowClear
        options={asOptions(SECTORS)}
        value={profile.sector}
        onChange={(sector) => changeProfile({ sector: sector ?? '' })}
      />
      <PickerField
        label="Çalışan sayısı"
        allowClear
        options={asOptions(EMPLOYEE_RANGES)}
        value={profile.employeeRange}
        onChange={(range) => changeProfile({ employeeRange: range ?? '' })}
      />
      <TextField
        label="Bizi nereden duydunuz? (isteğe bağlı)"
        value={profile.referral}
        onChange={(referral) => changeProfile({ referral })}
      />
    </>
  );
}

export function GoalsStep({ draft: { goals, warehouseName }, onChange }: StepProps) {
  // The warehouse is asked for with no goal chosen, as all modules stay on then, and with goals
  // that need stock. Choosing just `sales` hides the field but keeps its text in the draft.
  return (
    <>
      <Muted>
        Seçtiğiniz alanların modülleri menüde açık olur. Hiçbirini seçmezseniz tüm modüller açık kalır;
        sonradan Kişiselleştirme’den değiştirebilirsiniz.
      </Muted>
      <Panel>
        {ONBOARDING_GOALS.map(({ key, label }) => (
          <Toggle
            key={key}
            label={label}
            value={goals.includes(key)}
            onChange={(chosen) =>
              onChange((last) => {
                // Taking the key out first prevents duplicates and puts a goal switched on again
                // last: `sales, finance` becomes `finance`, then `finance, sales`.
                const others = last.goals.filter((goal) => goal !== key);
                return { goals: chosen ? [...others, key] : others };
              })
            }
          />
        ))}
      </Panel>
      {hasWarehouse(goals) && (
        <TextField
          label="İlk deponuzun adı"
          placeholder="Merkez Depo"
          value={warehouseName}
          onChange={(name) => onChange(() => ({ warehouseName: name }))}
        />
      )}
    </>
  );
}

export function SummaryStep({ draft }: Pick<StepProps, 'draft'>) {
  // Listed in the order of `ONBOARDING_GOALS`, not in that of the draft. With none chosen the
  // joined text is empty, and the summary names all modules instead.
  const goals = ONBOARDING_GOALS.filter(({ key }) => draft.goals.includes(key)).map(({ label }) => label);
  // Empty for a company without stock and for a blank name alike; either way the row is left out.
  const warehouse = firstWarehouse(draft);
  return (
    <Panel>
      <KeyValue label="Şirket" value={draft.company.name} />
      <KeyValue label="Kullanım" value={goals.join(', ') || 'Tüm modüller'} />
      {warehouse !== '' && <KeyValue label="İlk depo" value={warehouse} />}
    </Panel>
  );
}
