/*
 * Keeps the register of fixed assets and works out what they are worth. No book value is stored:
 * rows, cards and the summary each derive it from the cost, the depreciation schedule and a day.
 * An asset starts as ACTIVE, can be edited only while it is so, leaves use through a disposal and
 * comes back when that is undone. Both of these steps need the disposal date to lie in an open
 * period.
 */
import { z } from 'zod';
import {
  accumulatedDepreciationAsOf,
  buildDepreciationSchedule,
  disposeFixedAssetRequestSchema,
  FIXED_ASSET_STATUSES,
  type FixedAssetStatus,
  fixedAssetRequestSchema,
  paginationQuerySchema,
  roundMoney,
} from '@/domain';
import { turkishDay } from '@/lib';
import { requireOpenDay } from '../company/fiscal-periods';
import { currency } from '../finance/accruals';
import { conflict, invalidField } from '../http';
import { total } from '../money';
import { resource } from '../resource';
import { get, type MemberContext, post, requireMember } from '../route';
import { now, type Stored } from '../store';

/**
 * The added fields are the asset's state, which creating or editing it does not take from the
 * request. The disposal fields are filled when it leaves use and emptied when that is undone.
 */
export type FixedAsset = z.output<typeof fixedAssetRequestSchema> & {
  status: FixedAssetStatus;
  disposalDate?: string;
  disposalAmount?: string;
  disposalNote?: string | null;
};

/** What the asset has lost in worth by a day, in lira, and what is left of it. */
export function bookValueOf({ cost, salvageValue, ...asset }: FixedAsset, day = turkishDay(now())) {
  const schedule = buildDepreciationSchedule({
    ...asset,
    cost: Number(cost),
    salvageValue: Number(salvageValue),
  });
  // A disposal date takes precedence over the day asked for, so an asset stops losing worth once
  // it is gone. With a cost of 48000 and 19200 accumulated, 28800 is left.
  const accumulated = accumulatedDepreciationAsOf(schedule, asset.disposalDate ?? day);
  return { schedule, accumulated, netBookValue: roundMoney(Number(cost) - accumulated) };
}

/**
 * An asset counts as fully depreciated when it is down to its salvage value, not to zero: one with
 * a salvage value of 40000 gets there at 40000.
 */
function assetRow(asset: Stored<FixedAsset>, { records }: MemberContext) {
  const { id, code, name, category, serialNumber, location, acquisitionDate, cost, status } = asset;
  const { netBookValue } = bookValueOf(asset);
  const employee = records.employees.find(asset.employeeId ?? '');
  return {
    id,
    code,
    name,
    category,
    serialNumber,
    employeeName: employee && `${employee.firstName} ${employee.lastName}`,
    departmentName: records.departments.find(asset.departmentId ?? '')?.name,
    location,
    acquisitionDate,
    cost,
    netBookValue: netBookValue.toFixed(2),
    status,
    fullyDepreciated: netBookValue <= Number(asset.salvageValue),
  };
}

/** What an asset loses in worth in the year that runs. */
function depreciationThisYear(asset: FixedAsset) {
  const year = Number(turkishDay(now()).slice(0, 4));
  // Takes the schedule's figure for the whole year, not the part up to today. A year without a
  // row, such as one after the useful life, gives 0.
  return bookValueOf(asset).schedule.find((row) => row.year === year)?.depreciation ?? 0;
}

/**
 * The gain or loss compares the proceeds with the book value on the disposal date: 285000 for an
 * asset still worth 250000 gives 35000.00, and a negative figure is a loss.
 */
function assetCard(asset: Stored<FixedAsset>, context: MemberContext) {
  const { schedule, accumulated, netBookValue } = bookValueOf(asset);
  const { status, disposalAmount } = asset;
  return {
    ...asset,
    ...assetRow(asset, context),
    branchName: context.records.branches.find(asset.branchId ?? '')?.name,
    currency,
    accumulatedDepreciation: accumulated.toFixed(2),
    currentYearDepreciation: depreciationThisYear(asset).toFixed(2),
    disposalGainLoss: status === 'ACTIVE' ? null : (Number(disposalAmount) - netBookValue).toFixed(2),
    schedule,
  };
}

function summary({ records }: MemberContext) {
  // Assets that were disposed of drop out of the sums and of the count alike.
  const assets = records.fixedAssets.with('status', 'ACTIVE');
  const totalOf = (amountOf: (asset: FixedAsset) => number) => total(assets.map(amountOf)).toFixed(2);
  return {
    netBookValue: totalOf((asset) => bookValueOf(asset).netBookValue),
    totalCost: totalOf(({ cost }) => Number(cost)),
    currentYearDepreciation: totalOf(depreciationThisYear),
    currency,
    activeCount: assets.length,
  };
}

/**
 * The guard for changes that make sense only while the asset is in use; it hands back the asset so
 * that callers need not look it up again.
 */
function usedAsset({ records, param }: MemberContext) {
  const asset = records.fixedAssets.get(param('id'));
  if (asset.status !== 'ACTIVE') throw conflict('Demirbaş artık kullanımda değil.');
  return asset;
}

function dispose(context: MemberContext) {
  // Comes before the body is read, so an asset already out of use is reported as a conflict and
  // not as a faulty field.
  const { id, acquisitionDate } = usedAsset(context);
  const disposal = context.body(disposeFixedAssetRequestSchema);
  const { disposalDate } = disposal;
  const refuse = (message: string) => invalidField('disposalDate', message);
  // The days are compared as text, which works because the year comes first. The purchase day
  // itself and today are both accepted.
  if (disposalDate < acquisitionDate) throw refuse('Demirbaş bu tarihte daha alınmamıştı.');
  if (disposalDate > turkishDay(now())) throw refuse('Çıkış tarihi ileri bir gün olamaz.');
  requireOpenDay(context.records, disposalDate);
  // The request is written as it is, so the new status has to come with it.
  return assetCard(context.records.fixedAssets.update(id, disposal), context);
}

function undoDisposal(context: MemberContext) {
  const { fixedAssets } = context.records;
  const { id, status, disposalDate = '' } = fixedAssets.get(context.param('id'));
  if (status === 'ACTIVE') throw conflict('Demirbaş zaten kullanımda.');
  // Undoing changes the books of the old disposal day, so that day must still be open too.
  requireOpenDay(context.records, disposalDate);
  // The fields are named in order to be emptied. A disposal date left behind would go on halting
  // the depreciation in bookValueOf.
  const used = { disposalDate: undefined, disposalAmount: undefined, disposalNote: undefined };
  return assetCard(fixedAssets.update(id, { ...used, status: 'ACTIVE' }), context);
}

const writers = ['cash.manage', 'settings.update'] as const;

export const fixedAssetRoutes = [
  ...resource('fixed-assets', {
    collection: ({ fixedAssets }) => fixedAssets,
    view: assetRow,
    card: assetCard,
    can: { write: writers },
    query: z.object({
      ...paginationQuerySchema.shape,
      status: z.enum(['ALL', ...FIXED_ASSET_STATUSES]).default('ALL'),
    }),
    paged: false,
    search: ({ code, name, serialNumber }) => [code, name, serialNumber],
    filters: { status: ({ status }, asked) => asked === 'ALL' || status === asked },
    sortBy: ({ code }) => code,
    create: ({ body }) => ({ ...body(fixedAssetRequestSchema), status: 'ACTIVE' as const }),
    // Called for its refusal alone: an asset out of use has to be brought back before it can be
    // edited.
    update: (context) => {
      usedAsset(context);
      return context.body(fixedAssetRequestSchema);
    },
    updateMethod: 'PUT',
    unique: 'code',
  }),
  get('fixed-assets/summary', requireMember(), summary),
  post('fixed-assets/:id/dispose', requireMember(writers), dispose),
  post('fixed-assets/:id/undo-disposal', requireMember(writers), undoDisposal),
];
