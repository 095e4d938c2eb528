import { Router } from '../http';
import { gifRoutes } from '../services/gifs';
import { surveyRoutes } from '../services/survey';
import { pageRoutes } from '../services/web';
import { channelRoutes } from './channels';
import { fileRoutes, publicFileRoutes } from './files';
import { otherRoutes } from './others';
import { postRoutes } from './posts';
import { signInRoutes, socialRoutes } from './sign-in';
import { teamRoutes } from './teams';
import { userRoutes } from './users';

/** Everything below /api/v4. */
export const apiRoutes = new Router(
  signInRoutes,
  userRoutes,
  teamRoutes,
  channelRoutes,
  postRoutes,
  fileRoutes,
  otherRoutes,
);

/** What lies directly on the server. */
export const siteRoutes = new Router(socialRoutes, publicFileRoutes, surveyRoutes, gifRoutes, pageRoutes);
