/*
 * Leads a new user through three steps to a first company. The outer screen waits for the user and
 * the organizations; the wizard then collects the answers in a draft kept under the user's id.
 * Completing creates the company, prepares it, reloads the list of companies and selects the new
 * one, in that order. The draft also remembers how far this got, so another attempt goes on from
 * there, and a refused field brings the user back to the step where it can be mended.
 */
import { useNavigation, useRouter } from 'expo-router';
import { useState } from 'react';
import { clearDraft, useOnboardingDraft } from '@/account/onboarding-draft';
import { CompanyStep, companyError, GoalsStep, SummaryStep } from '@/account/onboarding-steps';
import { createCompany, prepareCompany } from '@/account/set-up-company';
import { ApiRequestError, createIdempotencyKey, useAuth, useTenant } from '@/data';
import {
  Button,
  clearMessage,
  EmptyState,
  ErrorState,
  LoadingSkeleton,
  Muted,
  Screen,
  SectionTitle,
  showError,
  useAction,
  useResetTo,
  useStepBack,
} from '@/ui';

export default function OnboardingScreen() {
  const { user } = useAuth();
  const { options, error, reload } = useTenant();

  // An error replaces the screen only while there are no options; with options at hand the wizard
  // stays.
  if (!options && error) {
    return (
      <Screen>
        <ErrorState message={error} onRetry={() => reload().catch(() => {})} />
      </Screen>
    );
  }
  if (!options || !user) return <Preparing />;

  // The company is created in the first organization of the list; further ones are not offered
  // here.
  const [organization] = options.organizations;
  if (!organization) {
    return (
      <Screen>
        <EmptyState
          title="Hesabınız bir organizasyona bağlı değil"
          description="Şirket oluşturabilmek için yöneticinizden davet isteyin."
        />
      </Screen>
    );
  }
  return <Wizard userId={user.id} organizationId={organization.id} />;
}

const Preparing = () => (
  <Screen>
    <LoadingSkeleton label="Kurulum hazırlanıyor" />
  </Screen>
);

type Step = {
  label: string;
  heading: string;
  /** The labels of fields that the service may refuse and the user mends here. */
  fields: Readonly<Record<string, string>>;
};

const COMPANY: Step = {
  label: 'İşletme',
  heading: 'İşletme bilgileri',
  fields: { name: 'Şirket adı', taxIdentifier: 'Vergi numarası', taxOffice: 'Vergi dairesi' },
};
/**
 * `name` means the warehouse here and the company in the step before, so a refused field can be
 * labelled only together with its step.
 */
const GOALS: Step = {
  label: 'Kullanım',
  heading: 'Kelvora’yı ne için kullanacaksınız?',
  fields: { name: 'İlk deponuzun adı' },
};
const SUMMARY: Step = { label: 'Özet', heading: 'Her şey hazır', fields: {} };
/**
 * The order of this array is the order of the wizard; the steps before and after are found by
 * position.
 */
const steps = [COMPANY, GOALS, SUMMARY];

function Wizard({ userId, organizationId }: { userId: string; organizationId: string }) {
  const router = useRouter();
  const startAt = useResetTo();
  const navigation = useNavigation();
  const { reload, selectCompany } = useTenant();
  const { draft, change } = useOnboardingDraft(userId);
  const { busy, run } = useAction();
  const [step, setStep] = useState(COMPANY);
  // Undefined at the first step, where the index is -1, just as `stepAfter` is at the last.
  const stepBefore = steps[steps.indexOf(step) - 1];
  // Has to come before the return for a missing draft, as hooks may not be skipped. At the first
  // step, or while completing, no handler is given.
  useStepBack(stepBefore && busy === null ? () => setStep(stepBefore) : undefined);
  if (!draft) return <Preparing />;

  const stepAfter = steps[steps.indexOf(step) + 1];

  // Only the company step is checked on the way forward. The old message goes first, so it does
  // not linger over the next step.
  const goOn = (next: Step) => {
    const error = step === COMPANY ? companyError(draft) : null;
    clearMessage();
    if (error) showError(error);
    else setStep(next);
  };

  const complete = async () => {
    // Takes the key of an earlier attempt if the draft has one, and makes a new one otherwise.
    const { companyKey = createIdempotencyKey('onboarding') } = draft;
    let companyId = draft.createdCompanyId;
    try {
      if (!companyId) {
        // Stored before the request goes out: if the answer is lost, the next attempt sends the
        // same key and can be recognised as a repeat, not as a second company.
        change(() => ({ companyKey }));
        companyId = await createCompany(organizationId, draft.company, companyKey);
        // Stored before the preparation starts, so when that fails, the next attempt skips the
        // creation and prepares the same company.
        change(() => ({ createdCompanyId: companyId }));
      }
      await prepareCompany({ organizationId, companyId }, draft);
      await reload();
      // Somebody who has left meanwhile finds the company in the list.
      const isWaiting = navigation.isFocused();
      // Follows the reload, and whether the user is still here is asked once, after it. The draft
      // is cleared in both cases, as the company is complete by then.
      if (isWaiting) await selectCompany(organizationId, companyId);
      clearDraft(userId);
      if (isWaiting) startAt('/');
    } catch (failure) {
      // Whoever leaves it at that finds the company in the list.
      if (companyId) reload().catch(() => {});
      // Whether there is an id tells which request failed: without one it was the creation, so the
      // company step is where to mend it; with one it came later.
      refuse(failure, companyId ? GOALS : COMPANY);
    }
  };

  // Shows the first refused field only. If the step knows the field, the wizard goes there and
  // uses its label: a refused `taxOffice` during creation opens the company step with 'Vergi
  // dairesi: …'. An unknown field is shown by its raw name without a change of step, and other
  // failures show their message or the general text.
  const refuse = (failure: unknown, mendedAt: Step) => {
    const { message, fieldErrors } = failure instanceof ApiRequestError ? failure : {};
    const [refused] = fieldErrors ?? [];
    const label = refused && mendedAt.fields[refused.field];
    if (label) setStep(mendedAt);
    showError(
      refused
        ? `${label ?? refused.field}: ${refused.message}`
        : message || 'Kurulum tamamlanamadı. Bilgileriniz kayıtlı; tekrar deneyebilirsiniz.',
    );
  };

  // The last step has no `stepAfter`, which is what turns the main button into the one that
  // completes. Going back a step is locked while that runs.
  return (
    <Screen
      // Each step begins at its top.
      key={step.label}
      footer={
        <>
          {stepAfter ? (
            <Button label="Devam" onPress={() => goOn(stepAfter)} />
          ) : (
            <Button
              label="Kurulumu tamamla"
              loading={busy !== null}
              onPress={() => run('complete', complete)}
            />
          )}
          {stepBefore ? (
            <Button
              label="Önceki adım"
              variant="secondary"
              disabled={busy !== null}
              onPress={() => setStep(stepBefore)}
            />
          ) : (
            <Button
              label="Geri dön"
              variant="secondary"
              onPress={() => router.dismissTo('/select-company')}
            />
          )}
        </>
      }
    >
      <Muted>
        Birkaç adımda şirketinizi hazırlayalım. Bilgileriniz otomatik kaydedilir; yarıda bıraksanız da
        kaldığınız yerden devam edersiniz.
      </Muted>
      <Muted>
        {steps.map((one, index) => `${index + 1}. ${one.label}${one === step ? ' ●' : ''}`).join('   ')}
      </Muted>
      <SectionTitle>{step.heading}</SectionTitle>
      {step === COMPANY && <CompanyStep draft={draft} onChange={change} />}
      {step === GOALS && <GoalsStep draft={draft} onChange={change} />}
      {step === SUMMARY && <SummaryStep draft={draft} />}
    </Screen>
  );
}
