namespace Skelmoor;

/// <summary>
/// Kinds of texts that refer to something else, such as a picture, or are parsed later. The content check validates them
/// once all rows have been read.
/// </summary>
public static class TextKinds
{
    public const string Reward = "reward";

    /// <summary>What the seller sells for coins.</summary>
    public const string Deal = "deal with one kind of item";

    /// <summary>A price in the game's own currencies or in a store.</summary>
    public const string Price = "price";

    /// <summary>The key of a translated text.</summary>
    public const string TextKey = "text key";

    /// <summary>A picture beside the road.</summary>
    public const string StagePicture = "stage picture";
    public const string Skins = "list \"h_judi 1 2;h_cop 1\"";
    public const string Cutscene = "cutscene";

    /// <summary>A wave of enemies.</summary>
    public const string Wave = "wave";

    /// <summary>A wave that restarts when it ends, so it can't have a duration of zero.</summary>
    public const string LoopingWave = "looping wave";

    /// <summary>A wave of units on the player's side.</summary>
    public const string PeopleWave = "wave of people";

    public const string LoopingPeopleWave = "looping wave of people";

    /// <summary>A vehicle's position on the road, followed by its crew.</summary>
    public const string Crew = "position and crew of a vehicle";
    public const string GroundPicture = "ground picture";
    public const string Skyline = "skyline picture";
    public const string MissionLoot = "list of loot";
    public const string UnitLoot = "loot of a unit";
}

/// <summary>A text that a reader has read.</summary>
/// <param name="Row">the row, or the family of single values, that contains the text</param>
public sealed record ConfigText(ConfigValues Row, string Name, string Kind, string Text);
