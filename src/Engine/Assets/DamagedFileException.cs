namespace Skelmoor.Engine;

/// <summary>A file of the game's own has gone, or isn't what the baker made. No one can mend that but the player, with a new copy.</summary>
public sealed class DamagedFileException(string file, Exception? cause = null) : Exception($"{file} is missing or damaged.", cause);
