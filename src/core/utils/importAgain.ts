export interface Loaded<Part> {
  default: Part
}

type File = Record<string, unknown>

/** What came at another try, by its first address. Two copies of a file would each have records of their own. */
const others = new Map<string, Promise<File>>()

function loadOther(address: string): Promise<File> {
  const known = others.get(address)
  if (known) return known
  const another = new URL(address)
  another.searchParams.set('again', String(Date.now()))
  const file = import(/* @vite-ignore */ another.href) as Promise<File>
  others.set(address, file)
  file.catch(() => others.delete(address))
  return file
}

/**
 * Loads a part of the application, also after a first try without a network. Some browsers remember that a file could
 * not be loaded, and never ask for it again at the same address.
 */
export async function importAgain<Part>(load: () => Promise<Loaded<Part>>): Promise<Loaded<Part>> {
  try {
    return await load()
  } catch (failure) {
    const address = /imported module: (\S+)/.exec(String(failure))?.[1]
    if (!address) return load()
    // what is missing may be another file that ours needs, and then only a fresh start helps
    if (!String(load).includes(new URL(address).pathname.split('/').at(-1)!)) throw failure
    const file = await loadOther(address)
    // a built file may hold several parts under short names, and the function that loads ours picks it by that name
    const [, , name = ''] = /\.then\(\(?([\w$]+)\)? *=> *\1\.([\w$]+)\)/.exec(String(load)) ?? []
    const part = [file[name], file, ...Object.values(file)].find((one): one is Loaded<Part> => 'default' in Object(one))
    if (!part) throw failure
    return part
  }
}
