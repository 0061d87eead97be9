import { PrintAgent } from './agent'

/** `PORT=9632 TOKEN=… npx tsx stand-ins/printAgent/start.ts` shows the jobs that it gets in the terminal. */
const { PORT = '9632', TOKEN } = process.env
const { url } = await new PrintAgent({ token: TOKEN, onJob: job => console.log(job) }).listen(Number(PORT))
console.log(`Print agent at ${url}. Ctrl+C ends it.`)
