type Table = (mode: IDBTransactionMode) => IDBObjectStore

/** Opens a database with one table. Rejects if the browser doesn't allow it. */
export async function openTable(database: string, table: string): Promise<Table> {
  const opened = await settled(
    Object.assign(indexedDB.open(database, 1), {
      onupgradeneeded(this: IDBOpenDBRequest) {
        this.result.createObjectStore(table)
      },
    }),
  )
  return (mode) => opened.transaction(table, mode).objectStore(table)
}

export function settled<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}
