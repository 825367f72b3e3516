/*
 * Lists the known permissions and the roles, the company's own before the built-in ones, and
 * changes the permissions of the former. Both kinds share one shape: a built-in role has its name
 * for an id, which is also how a member's role refers to it.
 */
import { AppError, updateRolePermissionsRequestSchema } from '@/domain';
import { invalid } from '../http';
import { get, patch, requireMember } from '../route';
import { permissionTexts } from './permission-texts';
import { builtInRoles } from './rules';

export const roleRoutes = [
  get('permissions', requireMember('role.view'), () =>
    Object.entries(permissionTexts).map(([key, description]) => ({ key, description })),
  ),
  get('roles', requireMember('role.view'), ({ records }) => [
    ...records.roles.all().map((role) => ({ ...role, isSystem: false })),
    ...Object.entries(builtInRoles).map(([name, permissionKeys]) => ({
      id: name,
      name,
      isSystem: true,
      permissionKeys,
    })),
  ]),
  patch('roles/:id/permissions', requireMember('role.manage'), ({ records, param, body }) => {
    const { permissionKeys } = body(updateRolePermissionsRequestSchema);
    // Built-in roles stand outside the collection, so they are refused before the update looks
    // there.
    if (param('id') in builtInRoles) {
      throw new AppError('FORBIDDEN', 'Sistem rolleri değiştirilemez.', 403);
    }
    // Checked before the update, so a refused list leaves the role as it was.
    const unknown = permissionKeys.find((key) => !(key in permissionTexts));
    if (unknown) throw invalid(`"${unknown}" adında bir yetki yok.`);
    return { ...records.roles.update(param('id'), { permissionKeys }), isSystem: false };
  }),
];
