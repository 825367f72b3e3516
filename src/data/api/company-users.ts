import type { UserStatus } from '@/domain';
import { personName } from '@/lib';
import { createQueries } from '../queries/queries';

/** Somebody who works in the company. Those who were invited have no name until they accept. */
export type CompanyUser = {
  id: string;
  firstName: string;
  lastName?: string;
  email: string;
  status: UserStatus;
};

export const companyUsers = () => createQueries('settings:users:').get<CompanyUser[]>('users');

export const userLabel = (user: Omit<CompanyUser, 'id' | 'status'>) => personName(user) || user.email;
