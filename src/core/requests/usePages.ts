import {useState} from 'react';

export interface PaginationOptions {
  pageSize?: number;
  initialPage?: number;
}

/** Manages the current page and the page size of a list. */
export function usePages({pageSize: startSize, initialPage = 0}: PaginationOptions = {}) {
  if (typeof startSize === 'number' && startSize <= 0) {
    throw new Error('pageSize should be positive');
  }
  if (initialPage < 0) throw new Error('initialPage should be >= 0');
  const [pageSize, changePageSize] = useState(startSize ?? 10);
  const [currentOffset, setOffset] = useState(initialPage * pageSize);
  return {
    pageSize,
    currentOffset,
    currentPageNumber: currentOffset / pageSize,
    setPageSize(size = 0): void {
      if (size < 0) throw new Error('Page size cannot be negative');
      changePageSize(size);
    },
    loadPage(page = 0): void {
      if (page < 0) throw new Error('Page number cannot be negative');
      setOffset(page * pageSize);
    },
  };
}

/** Whether a page is the last one. That is the case if the page is missing or not full. */
export function isLastResult(page: unknown, pageSize: number): boolean {
  if (!page) return true;
  return Array.isArray(page) && page.length < pageSize;
}
