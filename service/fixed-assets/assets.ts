/*
 * Lists the fixed assets with what they are still worth. The resource passes each stored asset to
 * assetRow, which gets its value from bookValueOf; nothing of the depreciation is stored, so a
 * change of cost or dates shows at the next reading.
 */
import { z } from 'zod';
import {
  accumulatedDepreciationAsOf,
  buildDepreciationSchedule,
  FIXED_ASSET_STATUSES,
  type FixedAssetStatus,
  type fixedAssetRequestSchema,
  paginationQuerySchema,
  roundMoney,
} from '@/domain';
import { turkishDay } from '@/lib';
import { resource } from '../resource';
import type { MemberContext } from '../route';
import { now, type Stored } from '../store';

export type FixedAsset = z.output<typeof fixedAssetRequestSchema> & {
  status: FixedAssetStatus;
  disposalDate?: string;
  disposalAmount?: string;
};

/** What the asset has lost in worth by a day, in lira, and what is left of it. */
export function bookValueOf({ cost, salvageValue, ...asset }: FixedAsset, day = turkishDay(now())) {
  // Cost and salvage value are converted for the schedule, which calculates with numbers.
  const schedule = buildDepreciationSchedule({
    ...asset,
    cost: Number(cost),
    salvageValue: Number(salvageValue),
  });
  // An asset that has been disposed of stops losing worth on that day: sold in March and looked at
  // in June, it shows the value of March.
  const accumulated = accumulatedDepreciationAsOf(schedule, asset.disposalDate ?? day);
  return { schedule, accumulated, netBookValue: roundMoney(Number(cost) - accumulated) };
}

/**
 * An asset counts as fully depreciated once its book value is down to the salvage value, which
 * needn't be zero. The names of employee and department stay undefined where none is found.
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

export const fixedAssetRoutes = resource('fixed-assets', {
  collection: ({ fixedAssets }) => fixedAssets,
  view: assetRow,
  can: {},
  query: z.object({
    ...paginationQuerySchema.shape,
    status: z.enum(['ALL', ...FIXED_ASSET_STATUSES]).default('ALL'),
  }),
  paged: false,
  // Status is left to the filter below, where ALL, the default, lets each asset through.
  search: ({ code, name, serialNumber }) => [code, name, serialNumber],
  filters: { status: ({ status }, asked) => asked === 'ALL' || status === asked },
  sortBy: ({ code }) => code,
});
