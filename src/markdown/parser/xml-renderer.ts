import type { Node, NodeType } from '@/markdown/parser/node';
import { type Attribute, Renderer, sourceAttributes, writeTag } from '@/markdown/parser/renderer';

export interface XmlRendererOptions {
  sourcepos?: boolean;
}

const NAMESPACE = 'http://commonmark.org/xml/1.0';
const header = '<?xml version="1.0" encoding="UTF-8"?>\n<!DOCTYPE document SYSTEM "CommonMark.dtd">\n';
const selfClosing: NodeType[] = ['thematic_break', 'linebreak', 'softbreak'];

const delimiterNames = new Map([
  ['.', 'period'],
  [')', 'paren'],
]);

/** Attributes whose value is absent are not written. */
function attributesOf(node: Node): [name: string, value: string | number | undefined | null][] {
  switch (node.type) {
    case 'document':
      return [['xmlns', NAMESPACE]];
    case 'list':
      return [
        ['type', node.listType],
        ['start', node.listStart],
        ['tight', String(node.listTight)],
        ['delimiter', delimiterNames.get(node.listDelimiter ?? '')],
      ];
    case 'code_block':
      return [['info', node.info || undefined]];
    case 'heading':
      return [['level', node.level]];
    case 'link':
    case 'image':
      return [
        ['destination', node.destination],
        ['title', node.title],
        ['width', node.size?.width],
        ['height', node.size?.height],
      ];
    case 'at_mention':
      return [['mention-name', node.mentionName]];
    case 'emoji':
      return [
        ['emoji-name', node.emojiName],
        ['literal', node.literal],
      ];
    case 'custom_inline':
    case 'custom_block':
      return [
        ['on_enter', node.onEnter],
        ['on_exit', node.onExit],
      ];
    default:
      return [];
  }
}

export class XmlRenderer extends Renderer {
  indentLevel = 0;
  indent = '  ';

  constructor(readonly options: XmlRendererOptions = {}) {
    super();
  }

  render(document: Node): string {
    this.reset();
    this.indentLevel = 0;
    this.buffer = header;
    const walker = document.walker();
    for (let event = walker.next(); event; event = walker.next()) {
      const { node, entering } = event;
      if (entering) {
        this.enter(node);
      } else {
        this.indentLevel--;
        this.cr();
        this.out(this.tag(`/${node.type}`));
      }
    }
    this.buffer += '\n';
    return this.buffer;
  }

  private enter(node: Node) {
    const closesItself = selfClosing.includes(node.type);
    const attributes: Attribute[] = [];
    for (const [name, value] of attributesOf(node)) {
      if (value !== undefined && value !== null) attributes.push([name, this.esc(String(value))]);
    }
    attributes.push(...sourceAttributes(node, 'sourcepos', this.options.sourcepos));
    this.cr();
    this.out(this.tag(node.type, attributes, closesItself));
    if (node.isContainer) {
      this.indentLevel++;
    } else if (!closesItself) {
      this.out(this.esc(node.literal));
      this.out(this.tag(`/${node.type}`));
    }
  }

  out(text: string) {
    this.lit(text);
  }

  override cr() {
    if (this.lastOut !== '\n') {
      this.buffer += `\n${this.indent.repeat(this.indentLevel)}`;
      this.lastOut = '\n';
    }
  }

  tag(name: string, attributes: Attribute[] = [], closesItself = false): string {
    return writeTag(name, attributes, closesItself);
  }
}
