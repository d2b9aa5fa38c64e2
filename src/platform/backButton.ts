/** On phones the back key is the system's: navigation and dialogs hear of it by themselves. */
export function followScreens(_depth: number, _goBack: () => void): void {}

export function useBackButton(_isOpen: boolean, _close: () => void): void {}
