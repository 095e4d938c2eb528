type Place = { length: number; offset: number; index: number };

export const SEPARATOR_HEIGHT = 1;
export const SECTION_TITLE_HEIGHT = 22;

/**
 * Where everything in a sectioned list lies, when all rows are of the same height. The list counts a title and an end
 * for each section, and a line between the rows. What it knows it need not measure while somebody scrolls.
 */
export function getPlaces(sections: readonly { data: readonly unknown[] }[], rowHeight: number): Place[] {
  const lengths = sections.flatMap(({ data }) => [
    SECTION_TITLE_HEIGHT,
    ...data.map((_, index) => (index < data.length - 1 ? rowHeight + SEPARATOR_HEIGHT : rowHeight)),
    0,
  ]);
  let offset = 0;
  return lengths.map((length, index) => {
    const place = { length, offset, index };
    offset += length;
    return place;
  });
}

/** How many of its things the list has to draw for so many rows. */
export function countThings(sections: readonly { data: readonly unknown[] }[], rows: number): number {
  let missing = rows;
  let things = 0;
  for (const { data } of sections) {
    if (missing <= 0) break;
    things += Math.min(data.length, missing) + 2;
    missing -= data.length;
  }
  return things;
}

export function getPlace(index: number, rowHeight: number): Place {
  const length = rowHeight + SEPARATOR_HEIGHT;
  return { length, offset: length * index, index };
}
