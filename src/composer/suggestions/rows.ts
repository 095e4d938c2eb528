import type { Section } from '@/composer/suggestions/section';

const TITLE_HEIGHT = 26;

/** A row, or without an id the title of its section. */
export type Row = { key: string; section: Section; id?: string; offset: number; length: number };

export type Rows = {
  ids: readonly string[];
  at: (index: number) => Row;
  /** -1 when there is no such row. */
  indexOf: (key: string) => number;
  /** The key of the row that was most likely meant, or an empty one. */
  likely: string;
};

const keyOf = (section: Section, id: string): string => `${section.key}-${id}`;

function findLikely(sections: readonly Section[]): string {
  for (const section of sections) {
    const id = section.isLikely ? section.rows.find(section.isLikely) : section.rows[0];
    if (id !== undefined) return keyOf(section, id);
  }
  const [first] = sections;
  return first?.rows[0] === undefined || first.mayBeNone ? '' : keyOf(first, first.rows[0]);
}

/** The sections as one list. They may hold thousands of rows, so a row is only made when it is looked at. */
export function toRows(sections: readonly Section[]): Rows {
  let index = 0;
  let offset = 0;
  const parts = sections.map((section) => {
    const titles = section.title ? 1 : 0;
    const part = { section, titles, index, offset };
    index += titles + section.rows.length;
    offset += titles * TITLE_HEIGHT + section.rows.length * section.rowHeight;
    return part;
  });

  function at(wanted: number): Row {
    const part = parts.findLast((candidate) => candidate.index <= wanted) ?? parts[0];
    if (!part) throw new RangeError('The list has no rows.');
    const { section, titles } = part;
    const place = wanted - part.index - titles;
    const id = section.rows[place];
    if (id === undefined) return { key: section.key, section, offset: part.offset, length: TITLE_HEIGHT };
    return {
      key: keyOf(section, id),
      section,
      id,
      offset: part.offset + titles * TITLE_HEIGHT + place * section.rowHeight,
      length: section.rowHeight,
    };
  }

  function indexOf(key: string): number {
    for (const { section, titles, index: start } of parts) {
      const place = key.startsWith(keyOf(section, '')) ? section.rows.indexOf(key.slice(section.key.length + 1)) : -1;
      if (place >= 0) return start + titles + place;
    }
    return -1;
  }

  return {
    ids: sections.flatMap(({ key, title, rows }) => (title ? [key, ...rows] : rows)),
    at,
    indexOf,
    likely: findLikely(sections),
  };
}
