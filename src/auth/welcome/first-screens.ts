// A build opens with one of the two. Loaded as one, they keep the walkthrough with its animations to themselves, which
// would otherwise be among what every start loads.
export { SelectServer } from '@/auth/welcome/SelectServer';
export { Welcome } from '@/auth/welcome/Welcome';
