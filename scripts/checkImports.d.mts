/**
 * Types for the import rules, whose code is plain JavaScript.
 */
export function importFault(file: string, target: string): string | undefined
export function featureCircle(imports: [file: string, target: string][]): string[] | undefined
