namespace Skelmoor.Engine;

/// <summary>A file of the game's own has gone, or isn't what the baker made. Only a new copy mends that.</summary>
public sealed class DamagedFileException(string file, Exception? cause = null) : Exception($"{file} is missing or damaged.", cause);
