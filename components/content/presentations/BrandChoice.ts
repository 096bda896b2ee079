import { readObject } from '../../../kit/texts/readObject.ts'
import { type Brand, type Content, type FlowBrand, type FlowDocument, readFlow } from '../../../wire/fieldForce/presentations.ts'

export interface ChosenContent extends Content {
  selected: boolean
}

export interface ChosenBrand extends Omit<Brand, 'brandContents'> {
  brandContents: ChosenContent[]
  selected: boolean
}

/** Which brands are listed. */
export type BrandFilter = 'sel1' | 'sel2' | 'sel3'

export const isImportant = ({ must_pitch }: Pick<Brand, 'must_pitch'>): boolean => must_pitch === 'Y'
export const countChosen = ({ brandContents }: ChosenBrand): number => brandContents.filter(({ selected }) => selected).length

const isSame = (one: string, other: string): boolean => one.trim() === other.trim()
/** Where players of older phones look for a document. */
const commonFolder = '/orel/cache/downloads/files/'

const defaultPages = ({ pageInfo }: Content): string | undefined => {
  const { selectedPages } = readObject(pageInfo) ?? {}
  return selectedPages === undefined ? undefined : String(selectedPages)
}

/** Moves what belongs to the front there, one after another. */
function bringForward<One>(all: One[], first: readonly One[]): One[] {
  return [...first, ...all.filter((one) => !first.includes(one))]
}

/** What a presentation shows: brands and their documents, which ones and in which order. */
export class BrandChoice {
  /** As they are listed; all of them, in the order that they had at first. */
  brands: ChosenBrand[]
  readonly allBrandList: readonly ChosenBrand[]
  isAllSelected = false
  selectedFilter: BrandFilter = 'sel1'
  /** Brand and document -> the pages that are shown. */
  readonly #pages = new Map<string, string>()

  constructor(brands: readonly Brand[], presDetail: string) {
    const saved = readFlow(presDetail) ?? []
    const marked = brands.map((brand) => this.#setSelectedItems(brand, saved))
    this.allBrandList = sortSelected(marked, saved)
    this.brands = [...this.allBrandList]
  }

  #setSelectedItems(brand: Brand, saved: readonly FlowBrand[]): ChosenBrand {
    const own = saved.find(({ BRAND_CODE }) => isSame(BRAND_CODE, brand.brand_code))
    const selected = own !== undefined || isImportant(brand)
    const brandContents = brand.brandContents.map((content): ChosenContent => {
      const known = own?.DOCS.find(({ DOC_ID }) => isSame(DOC_ID, content.docId))
      const pages = content.pageInfo.trim() && known?.PAGE_INFO ? known.PAGE_INFO.trim() : defaultPages(content)
      if (pages) this.#pages.set(keyOf(brand, content), pages)
      return { ...content, selected: selected && (known !== undefined || isImportant(brand)) }
    })
    return { ...brand, selected, brandContents }
  }

  pagesOf = (brand: Brand, content: Content): string | undefined => this.#pages.get(keyOf(brand, content))

  #choose(brand: ChosenBrand, selected: boolean): void {
    brand.selected = selected
    for (const content of brand.brandContents) {
      content.selected = selected
      this.#resetPages(brand, content)
    }
  }

  #resetPages(brand: ChosenBrand, content: Content): void {
    const pages = defaultPages(content)
    if (pages) this.#pages.set(keyOf(brand, content), pages)
  }

  selectAll(): void {
    this.isAllSelected = !this.isAllSelected
    for (const brand of this.brands) if (!isImportant(brand)) this.#choose(brand, this.isAllSelected)
  }

  /** With all its documents; false for one that every presentation has. */
  selectBrand(brand: ChosenBrand): boolean {
    if (isImportant(brand)) return false
    this.#choose(brand, !brand.selected)
    return true
  }

  /** Takes a document in or out. Its brand stays as it is. */
  selectBrandContent(brand: ChosenBrand, content: ChosenContent): boolean {
    if (isImportant(brand)) return false
    content.selected = !content.selected
    if (content.selected) this.#resetPages(brand, content)
    return true
  }

  onFilterChange(filter: BrandFilter): void {
    this.selectedFilter = filter
    this.brands = this.allBrandList.filter(
      ({ selected, brandContents }) => filter === 'sel1' || (filter === 'sel2' ? selected : brandContents.length > 0),
    )
  }

  /** The chosen documents of a brand come first, in this order. */
  order(brand: ChosenBrand, contents: readonly ChosenContent[]): void {
    brand.brandContents = bringForward(brand.brandContents, contents)
  }

  /** The chosen ones among the brands that are listed now. Documents are numbered over all brands. */
  getSelectedJson(): FlowBrand[] {
    let count = 0
    return this.brands
      .filter(({ selected }) => selected)
      .map((brand, place) => ({
        ORDER: String(place + 1),
        BRAND_CODE: brand.brand_code.trim(),
        DESCRIPTION: brand.description,
        SH_DESCR: brand.sh_descr,
        TAG_LINE: brand.tag_line,
        DOCS: brand.brandContents
          .filter(({ selected }) => selected)
          .map((content): FlowDocument => {
            const { docId, docName, docTypeAttach, docType } = content
            return {
              ORDER: String(++count),
              DOC_ID: docId,
              DOC_NAME: docName,
              DOC_TYPE_ATTACH: docTypeAttach,
              FILE_TYPE_ATTACH: docType.trim(),
              FILE_PATH: commonFolder + docName,
              PAGE_INFO: this.pagesOf(brand, content) ?? ' ',
            }
          }),
      }))
  }
}

const keyOf = ({ brand_code }: Pick<Brand, 'brand_code'>, { docId }: Content): string => `${brand_code.trim()}_${docId.trim()}`

/** What was saved comes first, in its order; what isn't offered any more is left out. */
function sortSelected(brands: ChosenBrand[], saved: readonly FlowBrand[]): ChosenBrand[] {
  const first = saved.flatMap(({ BRAND_CODE, DOCS }) => {
    const brand = brands.find(({ brand_code }) => isSame(brand_code, BRAND_CODE))
    if (!brand) return []
    const contents = DOCS.flatMap(({ DOC_ID }) => brand.brandContents.find(({ docId }) => isSame(docId, DOC_ID)) ?? [])
    brand.brandContents = bringForward(brand.brandContents, contents)
    return brand
  })
  return bringForward(brands, first)
}
