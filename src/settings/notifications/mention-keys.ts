/** The user name stands among the words that trigger a mention, but has a switch of its own. */
export function splitMentionKeys(mentionKeys: string | undefined, username: string) {
  const keys = (mentionKeys ?? '').split(',');
  const index = keys.indexOf(username);
  return { usernameMention: index >= 0, keywords: keys.filter((_, position) => position !== index).join(',') };
}

export function joinMentionKeys(keywords: string, usernameMention: boolean, username: string): string {
  const words = keywords ? [keywords.replace(/\s/g, '')] : [];
  return [...words, ...(usernameMention ? [username] : [])].join(',');
}
