/** A page of a document, by its number or its name. */
export interface DocumentPage {
  identity: string
  title: string
}

/** The pages of a document, whatever they are made of. */
export interface PageSource {
  pages: readonly DocumentPage[]
  /** The page as large as its place; it throws when it can't be shown. */
  draw(page: DocumentPage, width: number): Promise<HTMLElement>
  close(): void
}
