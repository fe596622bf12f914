using ItemStat = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>What the card of a unit or battle item shows. A row only contains differences from the defaults.</summary>
public sealed record CreatureCard
{
    /// <summary>The sound of a clip, or the picture beside the figure.</summary>
    public enum Effect
    {
        None, MeleeShort, MeleeMedium, MeleeLarge, MeleeImpact, MeleeJailer,
        Saw, Welding, MedicFall, MedkitFall, Medkit, MechFall, TurretDetect,
        Molotov, Nitrogen, Barrel, Coin,
    }

    /// <param name="Seconds">null plays the clip once</param>
    public sealed record Step(string Clip, float? Seconds = null, Effect Effect = Effect.None);

    /// <summary>The clips before the main action. Null means the default, here and below.</summary>
    public Step[]? Opening { get; private init; }

    public Step[]? Action { get; private init; }

    public Step[]? Ending { get; private init; }

    /// <summary>The effect of a blow or a landing.</summary>
    public Effect HitEffect { get; private init; }

    /// <summary>The rows on an item's card: stats that levels raise, and fixed parameters.</summary>
    public Enum[] Stats { get; private init; } = [];

    /// <summary>The radius shown on the card; null for the radius of the unit's blows.</summary>
    public float? Radius { get; private init; }

    /// <summary>The duration shown on an item's card.</summary>
    public float DurationSeconds { get; private init; }

    public static CreatureCard Read(ConfigValues row) => new()
    {
        Opening = ReadSteps(row, "cardOpening"),
        Action = ReadSteps(row, "cardAction"),
        Ending = ReadSteps(row, "cardEnding"),
        HitEffect = row.GetParsed("cardHit", EnumUtils.Parse<Effect>, nameof(Effect.None)),
        Stats = row.GetParsed("cardStats", ParseStats, defaultValue: "", kind: "list \"HitPoints *PrepareTime\"") ?? [],
        Radius = row.Has("cardRadius") ? row.GetFloat("cardRadius", min: 0) : null,
        DurationSeconds = row.GetFloat("cardSeconds", 0, min: 0),
    };

    static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Reads clips with optional seconds and effect: "Aim:0.1 MeleeLoop+Welding". Returns null if the row has none.</summary>
    static Step[]? ReadSteps(ConfigValues row, string name)
    {
        var steps = row.GetParsed(name, ParseSteps, defaultValue: "", kind: "list of clips \"Aim:0.1 Melee+Saw\"");
        return row.Has(name) ? steps : null;
    }

    static Step[] ParseSteps(string text) => Array.ConvertAll(SplitWords(text), ParseStep);

    static Step ParseStep(string word)
    {
        string[] clipAndEffect = word.Split('+');
        string[] clipAndTime = clipAndEffect[0].Split(':');
        return new Step(
            clipAndTime[0],
            clipAndTime.Length > 1 ? ContentNumber.ParseFloat(clipAndTime[1]) : null,
            clipAndEffect.Length > 1 ? EnumUtils.Parse<Effect>(clipAndEffect[1]) : Effect.None);
    }

    static Enum[] ParseStats(string text) => Array.ConvertAll(SplitWords(text), ParseStat);

    /// <summary>Reads the name of a stat. A leading star marks one that no level changes.</summary>
    static Enum ParseStat(string word) =>
        word[0] == '*' ? EnumUtils.Parse<UnitParamPanel.ParamType>(word[1..]) : EnumUtils.Parse<ItemStat>(word);
}
