/*
 * Answers what a client asks about brands and the documents that show them. The replies start from
 * the brand records that the visitor sees, and without such an object they are written from an
 * empty list.
 */
import { readList } from '../../../kit/texts/lists.ts'
import { type Brand, writeBrands } from '../../../wire/detailing/brands.ts'
import { writeContents } from '../../../wire/detailing/contents.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { findObject, recordsFor } from '../businessData.ts'

/** The records of the object that is called so; not every company has it. */
const brandsFor = ({ visitor }: Asked): Brand[] =>
  findObject('brand')
    ? recordsFor(visitor, 'brand')
        .rows()
        .map(({ brand = '', brand_doc_id = '', brand_doc_type = '' }) => ({ brand, brand_doc_id, brand_doc_type }))
    : []

/**
 * A brand without a document is left out here, though the list of brands still has it.
 */
const contentsFor = (asked: Asked) => brandsFor(asked).flatMap(({ brand_doc_id: id, brand_doc_type: type }) => (id ? [{ id, type }] : []))

/** What can be shown to customers. */
export const detailing: SessionAnswers = {
  BrandsServlet: (asked) => writeBrands(brandsFor(asked)),
  'CollabGetGroupPostsServlet GET_COLLAB_CONTENTS_LIST': (asked) => {
    // The client names the documents it has, parted by ":", and is told of the others.
    const known = readList(asked.values.COLLAB_EXISTS, ':')
    return writeContents(contentsFor(asked).filter(({ id }) => !known.includes(id)))
  },
  CollabDocMappingServlet: (asked) => writeContents(contentsFor(asked).filter(({ id }) => id === asked.values.REF_ID)),
}
