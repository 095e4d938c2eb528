import type { Section } from '@/composer/suggestions/section';

const TITLE_HEIGHT = 26;

/** A row, or without an id the title of its section. */
export type Row = { key: string; section: Section; id?: string; offset: number; length: number };

export type Rows = { ids: readonly string[]; at: (index: number) => Row };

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
      key: `${section.key}-${id}`,
      section,
      id,
      offset: part.offset + titles * TITLE_HEIGHT + place * section.rowHeight,
      length: section.rowHeight,
    };
  }
  return { ids: sections.flatMap(({ key, title, rows }) => (title ? [key, ...rows] : rows)), at };
}
