/**
 * Loads a part of the application, also after a first try without a network. Some browsers remember that a file could
 * not be loaded, and never ask for it again at the same address.
 */
export async function importAgain<Module>(load: () => Promise<Module>): Promise<Module> {
  try {
    return await load()
  } catch (failure) {
    const [address] = /https?:\S+/.exec(String(failure)) ?? []
    if (!address) throw failure
    const another = new URL(address)
    another.searchParams.set('again', String(Date.now()))
    return (await import(/* @vite-ignore */ another.href)) as Module
  }
}
