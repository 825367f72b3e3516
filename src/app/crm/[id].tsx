/*
 * Shows one opportunity with its key facts and logged activities, and lets the user log another or
 * move it to a different stage. The route wrapper reads the record and hands it to the page, which
 * keeps nothing of it in state; local state only tells whether a sheet or dialog is open. Two
 * separate rights apply: logging asks for the general CRM_MANAGE permission, while changing the
 * stage depends on the record's own canEdit.
 */
import { useState } from 'react';
import { contactActions } from '@/business/contact';
import { Permission, usePermissions } from '@/data';
import { Button, View } from '@/design-system';
import {
  CRM_ACTIVITY_TYPE_LABELS,
  CRM_STAGE_LABELS,
  CRM_STAGE_TONES,
  type CrmStage,
  OPEN_CRM_STAGES,
} from '@/domain';
import { activityTitle } from '@/features/crm/activity';
import { ActivitySheet } from '@/features/crm/activity-sheet';
import { type CrmActivity, type CrmOpportunity, crmApi } from '@/features/crm/crm-api';
import {
  ButtonRow,
  Chip,
  ConfirmAction,
  date,
  dateTime,
  EnumBadge,
  joinTexts,
  KeyValues,
  kitStyles,
  money,
  Panel,
  percent,
  RecordCard,
  RecordRoute,
  RecordScreen,
  SectionTitle,
  useAction,
} from '@/ui';

export default function OpportunityScreen() {
  return (
    <RecordRoute read={crmApi.detail}>
      {(opportunity) => <OpportunityPage opportunity={opportunity} />}
    </RecordRoute>
  );
}

type OpportunityPageProps = { opportunity: CrmOpportunity };

function OpportunityPage({ opportunity }: OpportunityPageProps) {
  const { id, title, stage, customerName, amount, currency, probability, activities } = opportunity;
  const { can } = usePermissions();
  const [isLogging, setLogging] = useState(false);
  // A customer without a linked current account is marked with "(aday)" in the subtitle. The stage
  // panel needs both canEdit and a stage from OPEN_CRM_STAGES, so it is gone as soon as a closed
  // stage has been read.
  return (
    <RecordScreen
      title={title}
      subtitle={opportunity.currentAccount ? customerName : `${customerName} (aday)`}
      amount={joinTexts(money(amount, currency), percent(probability))}
      badge={<EnumBadge value={stage} labels={CRM_STAGE_LABELS} tones={CRM_STAGE_TONES} />}
      next={can(Permission.CRM_MANAGE) && { label: 'Görüşme ekle', onPress: () => setLogging(true) }}
      actions={contactActions(opportunity)}
    >
      <Panel>
        <KeyValues
          values={{
            'Beklenen kapanış': opportunity.expectedCloseDate && date(opportunity.expectedCloseDate),
            Sorumlu: opportunity.owner.name,
            Yetkili: opportunity.contactName,
            Telefon: opportunity.phone,
            'Kaybetme nedeni': opportunity.lostReason,
          }}
        />
      </Panel>
      {opportunity.canEdit && OPEN_CRM_STAGES.includes(stage) && <StagePanel id={id} stage={stage} />}
      <SectionTitle>{`Görüşmeler (${activities.length})`}</SectionTitle>
      {activities.map((activity) => (
        <ActivityCard key={activity.id} activity={activity} />
      ))}
      {isLogging && <ActivitySheet opportunityId={id} onClose={() => setLogging(false)} />}
    </RecordScreen>
  );
}

/** Moves an open opportunity on. Once it is won or lost, it stays so. */
function StagePanel({ id, stage }: { id: string; stage: CrmStage }) {
  const { run, busy } = useAction();
  const [isLosing, setLosing] = useState(false);
  // The target stage is also the key of the run, and busy holds that key while the call is under
  // way. Moving to WON thus makes busy 'WON': that button shows the loading state, and the chips
  // and both buttons are disabled, so no second move can be started from them.
  const moveTo = (next: CrmStage) =>
    run(next, () => crmApi.move(id, { stage: next }), {
      success: `Aşama: ${CRM_STAGE_LABELS[next]}`,
    });
  // The current stage is left out of the chips, so each press on one asks for a real change.
  // Losing doesn't go through moveTo: its button only opens the dialog, which asks for a reason of
  // at least three characters and sends it together with the LOST stage.
  return (
    <Panel>
      <SectionTitle>Aşamayı değiştir</SectionTitle>
      <View style={kitStyles.wrapRow}>
        {OPEN_CRM_STAGES.filter((other) => other !== stage).map((other) => (
          <Chip
            key={other}
            label={CRM_STAGE_LABELS[other]}
            selected={false}
            loading={busy === other}
            disabled={busy !== null}
            onPress={() => moveTo(other)}
          />
        ))}
      </View>
      <ButtonRow>
        <Button
          label="Kaybedildi"
          variant="secondary"
          disabled={busy !== null}
          onPress={() => setLosing(true)}
        />
        <Button
          label="Kazanıldı"
          loading={busy === 'WON'}
          disabled={busy !== null}
          onPress={() => moveTo('WON')}
        />
      </ButtonRow>
      <ConfirmAction
        visible={isLosing}
        title="Kaybedildi olarak işaretlensin mi?"
        confirmLabel="Kaybedildi"
        destructive
        reasonLabel="Kaybetme nedeni"
        reasonMinLength={3}
        action={(lostReason) => crmApi.move(id, { stage: 'LOST', lostReason })}
        onClose={() => setLosing(false)}
      />
    </Panel>
  );
}

function ActivityCard({ activity }: { activity: CrmActivity }) {
  const { type, activityAt, createdBy, notes } = activity;
  return (
    <RecordCard
      title={activityTitle(activity)}
      lines={[joinTexts(CRM_ACTIVITY_TYPE_LABELS[type], dateTime(activityAt), createdBy.name), notes]}
    />
  );
}
