export function importFault(file: string, target: string): string | undefined
