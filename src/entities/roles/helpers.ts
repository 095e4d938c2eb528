import { General } from '@/client/constants/general';
import { isSystemAdmin } from '@/common/roles';

// Roles stand in a record as one text with blanks between the names.

export { isSystemAdmin };

export const rolesIncludePermission = (roles: string, role: string): boolean => roles.split(' ').includes(role);
export const isTeamAdmin = (roles: string): boolean => rolesIncludePermission(roles, General.TEAM_ADMIN_ROLE);
export const isAdmin = (roles: string): boolean => isSystemAdmin(roles) || isTeamAdmin(roles);
export const isChannelAdmin = (roles: string): boolean => rolesIncludePermission(roles, General.CHANNEL_ADMIN_ROLE);
/** Of a text of roles; for a user there is `isGuest` of `entities/users/helpers`. */
export const isGuest = (roles: string): boolean => rolesIncludePermission(roles, General.SYSTEM_GUEST_ROLE);
export const hasUserAccessTokenRole = (roles: string): boolean =>
  rolesIncludePermission(roles, General.SYSTEM_USER_ACCESS_TOKEN_ROLE);
export const hasPostAllRole = (roles: string): boolean => rolesIncludePermission(roles, General.SYSTEM_POST_ALL_ROLE);
export const hasPostAllPublicRole = (roles: string): boolean =>
  rolesIncludePermission(roles, General.SYSTEM_POST_ALL_PUBLIC_ROLE);
