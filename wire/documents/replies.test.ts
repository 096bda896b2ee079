import { expect, test } from 'vitest'
import { brands } from '../detailing/brands.ts'
import { mappedContents, newContents } from '../detailing/contents.ts'
import type { AnyExchange } from '../exchange.ts'
import { readEnd } from '../readEnd.ts'
import { uploadRecordFile } from '../records/uploadRecordFile.ts'
import { linkDocument, uploadChosenDocument } from './addDocument.ts'
import { sendChosenFile } from './chosenFile.ts'
import { documentTypes, fileLimits } from './documentTypes.ts'
import { documentList, removeDocument } from './recordDocuments.ts'
import { uploadFieldFile } from './uploadFieldFile.ts'
import { documentUsage, usageLog } from './usage.ts'
import { preparePages } from './viewing.ts'

const guestNetwork = '<?xml version="1.0"?><!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0"><html><ID Document_Id="7"/></html>'
const one = '<ID Document_Id="7"><Name>a.jpg</Name><docTypeAttach> null </docTypeAttach></ID>'
const errors = '<Errors><error id="1" type="E"><a>No</a><b>Locked</b></error></Errors>'

type Any = AnyExchange<never, unknown>
test.each<[string, Any, string, unknown]>([
  ['documents', documentList, `<Document>${one}</Document>`, [{ id: '7', name: 'a.jpg', documentType: '' }]],
  ['documents', documentList, one, [{ id: '7', type: 'jpg' }]],
  ['documents', documentList, '', []],
  ['documents', documentList, guestNetwork, 'unknown'],
  ['documents', documentList, 'No list. ERR_MSG :INVALID_DOCUMENT', 'signed out'],
  ['types of documents', documentTypes, '', []],
  ['types of documents', documentTypes, '{"docTypes":null}', []],
  ['types of documents', documentTypes, '{"message":"Sign in"}', 'unknown'],
  ['limits of files', fileLimits, '', { largest: 0, longestName: 0, forbidden: '' }],
  ['limits of files', fileLimits, '{"message":"Sign in"}', 'unknown'],
  ['who has looked at one', documentUsage, '', { users: [] }],
  ['who has looked at some', usageLog, '', []],
  ['brands', brands, '<brand brand="Aroma" brand_doc_id="7"/>', [{ brand: 'Aroma', brand_doc_id: '7', brand_doc_type: '' }]],
  ['brands', brands, '', []],
  ['brands', brands, guestNetwork, 'unknown'],
  ['contents', newContents, '<DOC_INFO_LIST><DOC DOC_ID="7" DOC_TYPE="mp4"/></DOC_INFO_LIST>', [{ id: '7', type: 'mp4' }]],
  ['contents', newContents, 'nothing new', 'unknown'],
  ['contents for a browser', mappedContents, 'nothing new', []],
  ['a file', sendChosenFile, '<html>Received</html>', '<html>Received</html>'],
  ['a file', sendChosenFile, errors, 'refused'],
  ['a new document', uploadChosenDocument, `<Document>${one}</Document>`, { id: '7' }],
  ['a new document', uploadChosenDocument, 'true', undefined],
  ['a new document', uploadChosenDocument, '<Document><ID Docu', 'unknown'],
  ['a new document', uploadChosenDocument, 'Stocktaking until 14:00', 'unknown'],
  ['a document of the library', linkDocument, 'true', undefined],
  ['a document of the library', linkDocument, 'No such document', 'unknown'],
  ['a document for a field', uploadFieldFile(new File([], 'Price list.PDF')), 'price list.pdf', 'price list.pdf'],
  ['a document for a field', uploadFieldFile(new File([], 'contract.pdf')), 'Stocktaking until 14.00', 'unknown'],
  ['a file that has waited', uploadRecordFile, '<Reply><doc_id>7</doc_id></Reply>', '7'],
  ['a file that has waited', uploadRecordFile, 'true', ''],
  ['a file that has waited', uploadRecordFile, guestNetwork, 'unknown'],
  ['a removal', removeDocument, '<Root><Detail>Deleted Successfully</Detail></Root>', 'removed'],
  ['a removal', removeDocument, '<Root><Detail>Deleted Failure</Detail></Root>', 'kept'],
  ['a removal', removeDocument, 'Error : Insufficient Privileges', 'no rights'],
  ['pages', preparePages, 'rest\\stream\\7', 'rest\\stream\\7'],
  ['pages', preparePages, 'true', ''],
  ['pages', preparePages, '%PDF-1.4\n1 0 obj<</Title (a/b)', undefined],
  ['pages', preparePages, 'Stocktaking until 14:00', 'unknown'],
  ['pages', preparePages, 'No path: INVALID_DOCUMENT', 'signed out'],
])('%s: %#', (_, exchange, text, expected) => {
  const end = readEnd(exchange, { status: 200, text })
  const said = end.kind === 'reply' ? end.reply : end.kind
  if (expected instanceof Object) expect(said).toMatchObject(expected)
  else expect(said).toBe(expected)
})
