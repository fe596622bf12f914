namespace Skelmoor.Workbench;

/// <summary>Something is wrong with the content, and whoever wrote it needs a sentence, not a stack trace.</summary>
sealed class AuthorsFault(string message) : Exception(message);
