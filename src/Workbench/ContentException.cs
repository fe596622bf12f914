namespace Skelmoor.Workbench;

/// <summary>An error that is reported to the content's author as one sentence, without a stack trace.</summary>
sealed class ContentException(string message) : Exception(message);
