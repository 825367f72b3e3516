import { useState } from 'react';
import { companyUsers, Permission, useCompanyModules, usePermissions, useQuery } from '@/data';
import { APPROVAL_SUBJECT_META, APPROVAL_SUBJECTS } from '@/domain';
import { approvalRules } from '@/features/access/access-api';
import { RulePanel, RuleSummary } from '@/features/access/rule-panel';
import { Muted, QueryScreen, UnsavedFormsContext, useUnsavedChangesGuard } from '@/ui';

export default function ApprovalRulesScreen() {
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  const users = useQuery(companyUsers());
  const modules = useCompanyModules();
  const subjects = APPROVAL_SUBJECTS.filter(
    (subject) => modules[APPROVAL_SUBJECT_META[subject].module] !== false,
  );
  const SubjectPanel = mayChange ? RulePanel : RuleSummary;
  const [unsaved, setUnsaved] = useState(0);
  useUnsavedChangesGuard(unsaved > 0);
  return (
    <QueryScreen query={useQuery(approvalRules.list())} testID="approval-rules">
      {(rules) => (
        <UnsavedFormsContext value={setUnsaved}>
          <Muted>
            Belirlediğiniz tutarı aşan sipariş onayı, fatura kesinleştirme ve ödemeler seçtiğiniz kişilerin
            onayına düşer. Ödemeler onaylanınca otomatik işlenir.
          </Muted>
          {subjects.map((subject) => (
            <SubjectPanel key={subject} subject={subject} rules={rules} users={users} />
          ))}
        </UnsavedFormsContext>
      )}
    </QueryScreen>
  );
}
