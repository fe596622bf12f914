namespace Skelmoor.Workbench;

/// <summary>A fault that is told to whoever wrote the content, as one sentence without a stack trace.</summary>
sealed class AuthorsFault(string message) : Exception(message);
