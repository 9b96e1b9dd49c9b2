/** Where the documents lie that a trader has looked at lately. */
export const fileStore = 'documents'

export const forgetKeptFiles = () => void caches.delete(fileStore).catch(() => {})
