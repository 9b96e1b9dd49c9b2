import { showToast } from '../../core/messages'
import { type UploadFileModel, UploadList } from '../../core/upload-list'
import { storeFile } from '../../platform/camera'
import { protectFiles, removeUploadedFile } from '../../platform/object-store'
import { tellPlainFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { chooseFile, type FileChoice } from './file-choice-sheet'

/** The files that a trader attaches to a record, kept in the object store. */
export const createUploadList = (maximum: number, files: readonly UploadFileModel[] = []) =>
  new UploadList({ store: storeFile, discard: removeUploadedFile, maximum, files })

/** `protectFiles` for all that are stored. */
export const protectStored = (list: UploadList) => protectFiles(list.stored.peek().map(({ url }) => url))

async function waitFor(list: UploadList, arrival: Promise<boolean>) {
  const isStored = await arrival
  if (!isStored && list.files.peek().some(({ state }) => state === 'failed')) tellPlainFailure()
  return isStored
}

const tellToWait = () => showToast(getString('wait_until_photo_added_toast'))

/** Lets the trader choose a file and sends it on its way; true once it is stored. They are read one after the other. */
export async function addFile(list: UploadList, choice: FileChoice): Promise<boolean> {
  if (list.isComing.peek()) {
    tellToWait()
    return false
  }
  const onPicked = () => {
    list.isComing.value = true
  }
  const file = await chooseFile({ ...choice, onPicked }).finally(() => {
    list.isComing.value = false
  })
  return file !== undefined && waitFor(list, list.add(file))
}

export const retryUpload = (list: UploadList, failed: UploadFileModel) => waitFor(list, list.retry(failed))

/** Whether every file has arrived. What hasn't is sent on its way again, and the trader reads that he has to wait. */
export function checkArrival(list: UploadList) {
  if (list.isComplete.peek()) return true
  tellToWait()
  for (const upload of list.files.peek()) if (upload.state === 'failed') void retryUpload(list, upload)
  return false
}
