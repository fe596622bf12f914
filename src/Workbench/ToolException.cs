namespace Skelmoor.Workbench;

/// <summary>An error that is printed as one sentence, without a stack trace.</summary>
sealed class ToolException(string message) : Exception(message);
