import {isTextNode, type RichTextNode, type TextNode} from './parser';

const BLOCKS = new Set(['heading', 'horizontalLine', 'list']);

export const isBlockNode = (node: RichTextNode | undefined) => !!node && BLOCKS.has(node.type);

const LINE_END = /\n *$/;

const withoutPart = (node: TextNode, part: RegExp): TextNode[] => {
  const content = node.content.replace(part, '');
  return content ? [{...node, content}] : [];
};

/**
 * Text within text has no margins on a phone. So headings, items and dividers that begin a line are
 * taken out of their paragraph: it becomes a list of these, each alone, and of the runs between them.
 */
export function splitIntoBlocks(content: readonly RichTextNode[]): RichTextNode[][] {
  const parts: RichTextNode[][] = [];
  let run: RichTextNode[] = [];
  const endRun = () => {
    if (run.length) parts.push(run);
    run = [];
  };

  for (const node of content) {
    const last = run.at(-1);
    const endsLine = isTextNode(last) && LINE_END.test(last.content);
    if (isBlockNode(node) && (!last || endsLine)) {
      if (endsLine) run.splice(-1, 1, ...withoutPart(last, LINE_END));
      endRun();
      parts.push([node]);
    } else if (!run.length && parts.length && isTextNode(node)) {
      run.push(...withoutPart(node, /^\n/));
    } else run.push(node);
  }
  endRun();
  return parts;
}
