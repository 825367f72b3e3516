import type { z } from 'zod';
import { type QualityTrigger, qualityPlanUpsertSchema } from '@/domain';
import type { CompanyRecords } from '../records';
import { get, post, put, requireMember } from '../route';
import type { Stored } from '../store';

/** What is inspected of one product, or of any that has no plan of its own. */
export type QualityPlan = z.output<typeof qualityPlanUpsertSchema>;

/** The plan by which a product is inspected at a moment: its own, else the general one. */
export function planFor({ qualityPlans }: CompanyRecords, productId: string, trigger: QualityTrigger) {
  const plans = qualityPlans.with('active', true).filter(({ triggers }) => triggers.includes(trigger));
  return plans.find((plan) => plan.productId === productId) ?? plans.find((plan) => !plan.productId);
}

function planView(records: CompanyRecords, plan: Stored<QualityPlan>) {
  const product = records.products.find(plan.productId ?? '');
  return {
    ...plan,
    productCode: product?.code ?? null,
    productName: product?.name ?? null,
    inspectionCount: records.qualityInspections.with('planId', plan.id).length,
  };
}

export const planRoutes = [
  get('quality/plans', requireMember('quality.view'), ({ records }) =>
    records.qualityPlans.all().map((plan) => planView(records, plan)),
  ),
  post('quality/plans', requireMember('quality.manage'), ({ records, body }) =>
    planView(records, records.qualityPlans.create(body(qualityPlanUpsertSchema))),
  ),
  put('quality/plans/:id', requireMember('quality.manage'), ({ records, param, body }) =>
    planView(records, records.qualityPlans.update(param('id'), body(qualityPlanUpsertSchema))),
  ),
];
