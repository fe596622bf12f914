using ItemStat = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>How a unit or thing presents itself on its card. What a row leaves out is as with most.</summary>
public sealed record CreatureCard
{
    /// <summary>A sound, or a picture beside the figure.</summary>
    public enum Effect
    {
        None, MeleeShort, MeleeMedium, MeleeLarge, MeleeImpact, MeleeJailer,
        Saw, Welding, MedicFall, MedkitFall, Medkit, MechFall, TurretDetect,
        Molotov, Nitrogen, Barrel, Coin,
    }

    /// <param name="Seconds">none plays it once</param>
    public sealed record Step(string Clip, float? Seconds = null, Effect Effect = Effect.None);

    /// <summary>Before the main action.</summary>
    public Step[]? Opening { get; private init; }

    public Step[]? Action { get; private init; }

    public Step[]? Ending { get; private init; }

    /// <summary>When a blow lands, or a thing touches the ground.</summary>
    public Effect Hit { get; private init; }

    /// <summary>The rows of a thing: stats that levels raise, and fixed parameters.</summary>
    public Enum[] Stats { get; private init; } = [];

    /// <summary>What it says of its reach, if that isn't the one of its blows.</summary>
    public float? Radius { get; private init; }

    public float Seconds { get; private init; }

    public static CreatureCard Read(ConfigValues row) => new()
    {
        Opening = ReadSteps(row, "cardOpening"),
        Action = ReadSteps(row, "cardAction"),
        Ending = ReadSteps(row, "cardEnding"),
        Hit = row.Parsed("cardHit", EnumNames.Parse<Effect>, nameof(Effect.None)),
        Stats =
            row.Parsed("cardStats", static text => Array.ConvertAll(WordsOf(text), ParseStat), "", "list \"HitPoints *PrepareTime\"") ?? [],
        Radius = row.Has("cardRadius") ? row.Number("cardRadius", min: 0) : null,
        Seconds = row.Number("cardSeconds", 0, min: 0),
    };

    static string[] WordsOf(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Written as "Aim:0.1 MeleeLoop+Welding"; an empty text is nothing at all.</summary>
    static Step[]? ReadSteps(ConfigValues row, string name)
    {
        var steps = row.Parsed(name, static text => Array.ConvertAll(WordsOf(text), ParseStep), "", "list of clips \"Aim:0.1 Melee+Saw\"");
        return row.Has(name) ? steps : null;
    }

    static Step ParseStep(string word)
    {
        string[] effect = word.Split('+'), time = effect[0].Split(':');
        return new Step(
            time[0],
            time.Length > 1 ? ContentNumber.Number(time[1]) : null,
            effect.Length > 1 ? EnumNames.Parse<Effect>(effect[1]) : Effect.None);
    }

    /// <summary>A star marks what no level changes.</summary>
    static Enum ParseStat(string word) =>
        word[0] == '*' ? EnumNames.Parse<UnitParamPanel.ParamType>(word[1..]) : EnumNames.Parse<ItemStat>(word);
}
