import { DEFAULT_COMPANY_MODULES } from '@/domain';
import { useCompanyAppearance } from '@/ui';
import type { ModuleSwitches } from './menu-item';

/** Which modules the selected company has switched on: all of them until it has answered. */
export const useCompanyModules = (): ModuleSwitches =>
  useCompanyAppearance().data?.modules ?? DEFAULT_COMPANY_MODULES;
