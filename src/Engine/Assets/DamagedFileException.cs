namespace Skelmoor.Engine;

/// <summary>Thrown when one of the game's own files is missing or damaged. The player has to install the game again.</summary>
public sealed class DamagedFileException(string file, Exception? cause = null) : Exception($"{file} is missing or damaged.", cause);
