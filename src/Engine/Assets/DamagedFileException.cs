namespace Skelmoor.Engine;

/// <summary>Thrown when a file of the game's own is missing, or isn't as the baker made it. Only a new copy mends that.</summary>
public sealed class DamagedFileException(string file, Exception? cause = null) : Exception($"{file} is missing or damaged.", cause);
