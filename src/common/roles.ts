/** Whether a text of role names with blanks between names the system administrator. */
export function isSystemAdmin(roles: string): boolean {
  return roles.split(' ').includes('system_admin');
}
