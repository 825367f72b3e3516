/*
 * Shows the approval rules by subject, as RulePanel for those with SETTINGS_UPDATE and as
 * RuleSummary for the rest. Both take the same props, so the choice is made once for all subjects.
 */
import { companyUsers, Permission, useCompanyModules, usePermissions, useQuery } from '@/data';
import { APPROVAL_SUBJECT_META, APPROVAL_SUBJECTS } from '@/domain';
import { approvalRules } from '@/features/access/access-api';
import { RulePanel, RuleSummary } from '@/features/access/rule-panel';
import { FormPanels, Muted, QueryScreen } from '@/ui';

export default function ApprovalRulesScreen() {
  const mayChange = usePermissions().can(Permission.SETTINGS_UPDATE);
  // Passed on as a whole query, so the rules need not wait for the users.
  const users = useQuery(companyUsers());
  const modules = useCompanyModules();
  // Only an explicit false hides a subject; a module with no entry, undefined, still counts as on.
  const subjects = APPROVAL_SUBJECTS.filter(
    (subject) => modules[APPROVAL_SUBJECT_META[subject].module] !== false,
  );
  const SubjectPanel = mayChange ? RulePanel : RuleSummary;
  return (
    <QueryScreen query={useQuery(approvalRules.list())} testID="approval-rules">
      {(rules) => (
        <FormPanels>
          <Muted>
            Belirlediğiniz tutarı aşan sipariş onayı, fatura kesinleştirme ve ödemeler seçtiğiniz kişilerin
            onayına düşer. Ödemeler onaylanınca otomatik işlenir.
          </Muted>
          {subjects.map((subject) => (
            <SubjectPanel key={subject} subject={subject} rules={rules} users={users} />
          ))}
        </FormPanels>
      )}
    </QueryScreen>
  );
}
