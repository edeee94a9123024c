import { CalledOff, RequestError } from './requestError'

/** How much of an upload has gone out. */
export interface Progress {
  loaded: number
  total?: number
}

export interface Outgoing {
  method: string
  address: string
  headers: Headers
  body?: string | FormData
  /** in milliseconds, from the beginning until the whole answer is there */
  timeout: number
  withCredentials: boolean
  signal?: AbortSignal
  onUploadProgress?: (progress: Progress) => void
}

/** An answer before anybody has read it. */
export interface Incoming {
  status: number
  headers: Headers
  text: string
}

function headersOf(request: XMLHttpRequest): Headers {
  const headers = new Headers()
  for (const line of request.getAllResponseHeaders().trim().split(/\r?\n/)) {
    const [name, ...value] = line.split(':')
    if (name) headers.append(name, value.join(':').trim())
  }
  return headers
}

/** Of the browser's two ways to ask, the older one tells how an upload goes on. */
export const askServer = ({ signal, ...outgoing }: Outgoing): Promise<Incoming> =>
  new Promise((answer, fail) => {
    if (signal?.aborted) return fail(new CalledOff('canceled'))
    const request = new XMLHttpRequest()
    request.open(outgoing.method, outgoing.address)
    outgoing.headers.forEach((value, name) => request.setRequestHeader(name, value))
    request.timeout = outgoing.timeout
    request.withCredentials = outgoing.withCredentials
    if (outgoing.onUploadProgress) request.upload.onprogress = outgoing.onUploadProgress

    const stop = () => request.abort()
    signal?.addEventListener('abort', stop)
    request.onloadend = () => signal?.removeEventListener('abort', stop)
    request.onload = () => answer({ status: request.status, headers: headersOf(request), text: request.responseText })
    request.onerror = () => fail(new RequestError('Network Error'))
    request.ontimeout = () => fail(new RequestError(`timeout of ${outgoing.timeout}ms exceeded`))
    request.onabort = () => fail(signal?.aborted ? new CalledOff('canceled') : new RequestError('Request aborted'))
    request.send(outgoing.body)
  })
