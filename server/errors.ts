/** A refusal that the caller sees. The message is shown to people as it stands, so it is a whole sentence. */
export class ApiError extends Error {
  constructor(
    readonly status: number,
    readonly id: string,
    message: string,
  ) {
    super(message);
  }

  toJSON() {
    return { id: this.id, message: this.message, status_code: this.status };
  }
}

export const badRequest = (message: string, id = 'local.bad_request') => new ApiError(400, id, message);
export const forbidden = (message = 'You do not have the rights to do this.') =>
  new ApiError(403, 'local.forbidden', message);
export const notFound = (message = 'This could not be found.') => new ApiError(404, 'local.not_found', message);
export const signedOut = () =>
  new ApiError(401, 'api.context.session_expired.app_error', 'Your session has ended. Please sign in again.');
