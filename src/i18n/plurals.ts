/** Languages whose words do not change with a count. */
const WITHOUT_PLURAL = new Set(['ja', 'ko', 'zh']);
/** Languages that treat 0 and 1.5 like 1. */
const BELOW_TWO = new Set(['fr', 'pt']);
/** Languages that treat 21, 31 and so on like 1. */
const BY_LAST_DIGIT = new Set(['ru', 'uk']);

/** The texts tell apart only "one" and "other", so the finer categories of some languages are left out. */
export function pluralCategory(locale: string, count: number): 'one' | 'other' {
  const language = locale.split('-')[0] ?? locale;
  if (WITHOUT_PLURAL.has(language)) return 'other';
  if (BELOW_TWO.has(language)) return count >= 0 && count < 2 ? 'one' : 'other';
  if (BY_LAST_DIGIT.has(language)) return count % 10 === 1 && count % 100 !== 11 ? 'one' : 'other';
  return count === 1 ? 'one' : 'other';
}

/** Android's script engine has no plural rules, and the message formatter refuses plural texts without them. */
export function providePluralRules(): void {
  if (typeof Intl.PluralRules === 'function') return;
  Object.defineProperty(Intl, 'PluralRules', {
    value: class {
      private readonly locale: string;
      constructor(locales: string | string[] = 'en') {
        this.locale = (typeof locales === 'string' ? locales : locales[0]) ?? 'en';
      }
      select(count: number) {
        return pluralCategory(this.locale, count);
      }
    },
  });
}
