/** Whether a text has the form of an e-mail address with a full domain. */
export function isEmail(text: string | null | undefined): boolean {
  return /^[^\s@,;:"<>()[\]\\]+@[^\s@.,;:"<>()[\]\\]+(\.[^\s@.,;:"<>()[\]\\]+)+$/.test(text ?? '');
}
