interface PendingRead<T> {
  resolve: (items: T[]) => void;
  offset: number;
}

/** An append-only list that can be read from any place on, also before there is anything there. */
export class BufferedStream<T> {
  private readonly buffer: T[] = [];
  private pendingReads: PendingRead<T>[] = [];

  add(item: T): void {
    this.buffer.push(item);
    const reads = this.pendingReads;
    this.pendingReads = [];
    for (const {resolve, offset} of reads) resolve(this.buffer.slice(offset));
  }

  read(offset: number): T[] | Promise<T[]> {
    if (this.buffer.length > offset) return this.buffer.slice(offset);
    return new Promise(resolve => this.pendingReads.push({resolve, offset}));
  }
}
