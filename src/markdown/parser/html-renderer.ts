import type { Node, NodeType } from '@/markdown/parser/node';
import { type Attribute, Renderer, sourceAttributes, writeTag } from '@/markdown/parser/renderer';

export interface HtmlRendererOptions {
  /** Written for a line break that the text has but the reader need not see. */
  softbreak?: string;
  /** Leaves out raw HTML and addresses that could run a script. */
  safe?: boolean;
  sourcepos?: boolean;
}

const reUnsafeProtocol = /^(?:javascript|vbscript|file|data):/i;
const reSafeData = /^data:image\/(?:png|gif|jpeg|webp)/i;
const omitted = '<!-- raw HTML omitted -->';

function isPotentiallyUnsafe(destination: string): boolean {
  return reUnsafeProtocol.test(destination) && !reSafeData.test(destination);
}

type Operation = (node: Node, entering: boolean) => void;

export class HtmlRenderer extends Renderer {
  /** Above 0 inside a picture, where only the words of its description are written. */
  disableTags = 0;

  constructor(readonly options: HtmlRendererOptions = {}) {
    super();
  }

  render(document: Node): string {
    this.reset();
    this.disableTags = 0;
    const walker = document.walker();
    for (let event = walker.next(); event; event = walker.next()) {
      this.operations[event.node.type]?.(event.node, event.entering);
    }
    return this.buffer;
  }

  out(text: string) {
    this.lit(this.esc(text));
  }

  tag(name: string, attributes: Attribute[] = [], selfClosing = false) {
    if (this.disableTags === 0) {
      this.buffer += writeTag(name, attributes, selfClosing);
      this.lastOut = '>';
    }
  }

  attrs(node: Node): Attribute[] {
    return sourceAttributes(node, 'data-sourcepos', this.options.sourcepos);
  }

  private attribute(name: string, value?: string): Attribute[] {
    return value ? [[name, this.esc(value, true)]] : [];
  }

  private isAllowed(destination = ''): boolean {
    return !(this.options.safe && isPotentiallyUnsafe(destination));
  }

  private inline(name: string, attributes: (node: Node) => Attribute[] = () => []): Operation {
    return (node, entering) => this.tag(entering ? name : `/${name}`, entering ? attributes(node) : []);
  }

  private block(name: string, attributes: (node: Node) => Attribute[] = () => []): Operation {
    return (node, entering) => {
      this.cr();
      this.tag(entering ? name : `/${name}`, entering ? [...this.attrs(node), ...attributes(node)] : []);
      this.cr();
    };
  }

  private rawHtml(literal: string) {
    this.lit(this.options.safe ? omitted : literal);
  }

  private link(node: Node): Attribute[] {
    const href: Attribute[] = this.isAllowed(node.destination)
      ? [['href', this.esc(node.destination ?? '', true)]]
      : [];
    return [...this.attrs(node), ...href, ...this.attribute('title', node.title)];
  }

  private image(node: Node, entering: boolean) {
    if (entering) {
      if (this.disableTags === 0) {
        const source = this.isAllowed(node.destination) ? this.esc(node.destination ?? '', true) : '';
        this.lit(`<img src="${source}" alt="`);
      }
      this.disableTags++;
      return;
    }
    this.disableTags--;
    if (this.disableTags === 0) {
      const { width, height } = node.size ?? {};
      this.lit(node.title ? `" title="${this.esc(node.title, true)}` : '');
      this.lit(width === undefined ? '' : `" width="${width}`);
      this.lit(height === undefined ? '' : `" height="${height}`);
      this.lit('" />');
    }
  }

  private paragraph(node: Node, entering: boolean) {
    const list = node.parent?.parent;
    if (list?.type === 'list' && list.listTight) return;
    if (entering) {
      this.cr();
      this.tag('p', this.attrs(node));
    } else {
      this.tag('/p');
      this.cr();
    }
  }

  private heading(node: Node, entering: boolean) {
    const name = `h${node.level}`;
    if (entering) {
      this.cr();
      this.tag(name, this.attrs(node));
    } else {
      this.tag(`/${name}`);
      this.cr();
    }
  }

  private codeBlock(node: Node) {
    const language = node.info?.split(/\s+/)[0];
    this.cr();
    this.tag('pre');
    this.tag('code', [...this.attrs(node), ...this.attribute('class', language && `language-${language}`)]);
    this.out(node.literal);
    this.tag('/code');
    this.tag('/pre');
    this.cr();
  }

  private list(node: Node, entering: boolean) {
    const start = node.listStart ?? 1;
    this.cr();
    if (entering) {
      const attributes: Attribute[] = start === 1 ? [] : [['start', String(start)]];
      this.tag(node.listType === 'bullet' ? 'ul' : 'ol', [...this.attrs(node), ...attributes]);
    } else {
      this.tag(node.listType === 'bullet' ? '/ul' : '/ol');
    }
    this.cr();
  }

  private item(node: Node, entering: boolean) {
    if (entering) {
      this.tag('li', this.attrs(node));
    } else {
      this.tag('/li');
      this.cr();
    }
  }

  private table(node: Node, entering: boolean) {
    if (entering) {
      this.cr();
      this.tag('table', this.attrs(node));
    } else {
      this.tag('/table');
    }
    this.cr();
  }

  private tableRow(node: Node, entering: boolean) {
    const isFirst = !node.prev;
    if (entering) {
      if (isFirst || !node.prev?.prev) {
        this.cr();
        this.tag(isFirst ? 'thead' : 'tbody');
      }
      this.cr();
      this.tag('tr', this.attrs(node));
      this.cr();
      return;
    }
    this.tag('/tr');
    if (isFirst) {
      this.cr();
      this.tag('/thead');
    } else if (!node.next) {
      this.tag('/tbody');
    }
  }

  private tableCell(node: Node, entering: boolean) {
    const name = node.isHeading ? 'th' : 'td';
    if (entering) {
      this.tag(name, [...this.attrs(node), ...this.attribute('align', node.align)]);
    } else {
      this.tag(`/${name}`);
      this.cr();
    }
  }

  private custom(node: Node, entering: boolean) {
    const text = entering ? node.onEnter : node.onExit;
    if (text) this.lit(text);
  }

  private readonly operations: Partial<Record<NodeType, Operation>> = {
    text: (node) => this.out(node.literal),
    softbreak: () => this.lit(this.options.softbreak ?? '\n'),
    linebreak: () => {
      this.tag('br', [], true);
      this.cr();
    },
    html_inline: (node) => this.rawHtml(node.literal),
    html_block: (node) => {
      this.cr();
      this.rawHtml(node.literal);
      this.cr();
    },
    emph: this.inline('em'),
    strong: this.inline('strong'),
    del: this.inline('del'),
    code: (node) => {
      this.tag('code');
      this.out(node.literal);
      this.tag('/code');
    },
    link: this.inline('a', (node) => this.link(node)),
    at_mention: this.inline('span', (node) => [
      ...this.attrs(node),
      ...this.attribute('data-mention-name', node.mentionName),
    ]),
    channel_link: this.inline('span', (node) => [
      ...this.attrs(node),
      ...this.attribute('data-channel-name', node.channelName),
    ]),
    emoji: this.inline('span', (node) => [
      ...this.attrs(node),
      ...(node.emojiName
        ? [...this.attribute('data-emoji-name', node.emojiName), ...this.attribute('data-literal', node.literal)]
        : []),
    ]),
    hashtag: this.inline('span', (node) => [...this.attrs(node), ...this.attribute('data-hashtag', node.hashtag)]),
    image: (node, entering) => this.image(node, entering),
    paragraph: (node, entering) => this.paragraph(node, entering),
    heading: (node, entering) => this.heading(node, entering),
    code_block: (node) => this.codeBlock(node),
    thematic_break: (node) => {
      this.cr();
      this.tag('hr', this.attrs(node), true);
      this.cr();
    },
    block_quote: this.block('blockquote'),
    list: (node, entering) => this.list(node, entering),
    item: (node, entering) => this.item(node, entering),
    table: (node, entering) => this.table(node, entering),
    table_row: (node, entering) => this.tableRow(node, entering),
    table_cell: (node, entering) => this.tableCell(node, entering),
    custom_inline: (node, entering) => this.custom(node, entering),
    custom_block: (node, entering) => {
      this.cr();
      this.custom(node, entering);
      this.cr();
    },
  };
}
