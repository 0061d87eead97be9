/** "refuses": says no. "hangs": takes the request and says nothing. "drops": carries it out and breaks the line. */
export type Fault = 'refuses' | 'hangs' | 'drops'
