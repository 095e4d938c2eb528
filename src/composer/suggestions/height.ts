/** The most that suggestions cover of what lies behind them. */
export const AUTOCOMPLETE_MAX_HEIGHT = 200;
