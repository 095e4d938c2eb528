// The last one opens the phone's app store.
const ALWAYS = ['http', 'https', 'mailto', 'tel', 'sms', 'market'];
// These run code or reach into the phone, whatever a server's configuration says.
const NEVER = ['javascript', 'vbscript', 'data', 'blob', 'file', 'content', 'intent', 'about', 'view-source'];

let extra: string[] = [];

export function allowSchemes(schemes: string[]): void {
  extra = schemes.map((scheme) =>
    scheme
      .trim()
      .toLowerCase()
      .replace(/:(\/\/)?$/, ''),
  );
}

/** Read from the bare text: a browser skips blanks and line breaks inside "java script:", so such a text has none. */
export function isAllowed(url: string): boolean {
  const scheme = /^([a-z][a-z0-9+.-]*):/i.exec(url)?.[1]?.toLowerCase();
  return scheme !== undefined && !NEVER.includes(scheme) && (ALWAYS.includes(scheme) || extra.includes(scheme));
}

/** Such an address of the app's own scheme tells that something was shared into the app, and leads nowhere. */
export const isShareUrl = (url: string): boolean => /:\/\/expo-sharing\/?$/.test(url);
