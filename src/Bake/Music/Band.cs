namespace Skelmoor.Bake;

/// <summary>A musician, or several who play in unison.</summary>
/// <param name="BaseKey">the piano key of a plain c in the notes</param>
/// <param name="Middle">the key around which chords lie</param>
/// <param name="Side">where they sit: -1 is left, 1 is right</param>
/// <param name="Distance">0 to 1: how much echo is heard</param>
/// <param name="Level">decibels that make all players equally loud at the same dynamic mark</param>
sealed record Player(IInstrument Instrument, int BaseKey, double Middle, double Side, double Distance, double Level)
{
    public int Count { get; init; } = 1;

    /// <summary>How far apart several musicians sit.</summary>
    public double Width { get; init; } = 0.12;

    /// <summary>Seconds by which a note may come early or late.</summary>
    public double TimingJitter { get; init; } = 0.012;

    /// <summary>Semitones by which a note may be out of tune.</summary>
    public double Detune { get; init; } = 0.05;
}

/// <summary>The players of Skelmoor's band and where they sit, by the name that the notes use.</summary>
static class Band
{
    // keys of the piano
    const int C2 = 36, C3 = 48, C4 = 60, C5 = 72;

    static readonly WindInstrument cornet = new(
        new Timbre(softCutoffHz: 750, loudCutoffHz: 2500, steepness: 2.6, bellHz: 350), attack: 0.03);
    static readonly WindInstrument flugelhorn = new(
        new Timbre(softCutoffHz: 420, loudCutoffHz: 1300, steepness: 2.6, bellHz: 220), attack: 0.045, breath: 0.8);
    static readonly WindInstrument tenorHorn = new(
        new Timbre(softCutoffHz: 400, loudCutoffHz: 1150, steepness: 2.5, bellHz: 180), attack: 0.04);
    static readonly WindInstrument euphonium = new(
        new Timbre(softCutoffHz: 300, loudCutoffHz: 900, steepness: 2.4, bellHz: 110), attack: 0.05, breath: 0.6);
    static readonly WindInstrument tuba = new(
        new Timbre(softCutoffHz: 160, loudCutoffHz: 520, steepness: 2.2, bellHz: 50), attack: 0.055, breath: 0.4);
    static readonly WindInstrument clarinet = new(
        new Timbre(softCutoffHz: 1100, loudCutoffHz: 2600, steepness: 2.6, bellHz: 90, hollowness: 0.9), attack: 0.03, breath: 0.3);
    static readonly WindInstrument whistle = new(
        new Timbre(softCutoffHz: 900, loudCutoffHz: 1500, steepness: 4, bellHz: 500), attack: 0.025, breath: 1.6);
    static readonly WindInstrument pipes = new(
        new Timbre(softCutoffHz: 2600, loudCutoffHz: 3200, steepness: 2, bellHz: 300, hollowness: 0.5), attack: 0.02, breath: 0.9);
    static readonly WindInstrument singingSaw = new(
        new Timbre(softCutoffHz: 300, loudCutoffHz: 420, steepness: 3.4, bellHz: 60), attack: 0.13, breath: 0.1);
    static readonly Harmonium harmonium = new(
        new Timbre(softCutoffHz: 700, loudCutoffHz: 1900, steepness: 1.9, bellHz: 150), attack: 0.09);
    static readonly Harmonium concertina = new(
        new Timbre(softCutoffHz: 1500, loudCutoffHz: 3400, steepness: 1.7, bellHz: 300), attack: 0.035);
    static readonly PluckedInstrument doubleBass = new(ringSeconds: 2.6, brightness: 0.08, bodyHz: 105, topHz: 600);
    static readonly PluckedInstrument banjo = new(ringSeconds: 0.7, brightness: 0.5, bodyHz: 420, topHz: 3800);
    static readonly MalletInstrument glockenspiel = new(ringSeconds: 1.8, hardness: 0.5);
    static readonly MalletInstrument busBell = new(ringSeconds: 0.9, hardness: 1);
    static readonly MalletInstrument slates = new(ringSeconds: 0.22, hardness: 0.7, "wood");
    static readonly MalletInstrument glasses = new(ringSeconds: 2.4, hardness: 0.3, "glass");
    static readonly MalletInstrument anvil = new(ringSeconds: 0.3, hardness: 1);

    // The numbers after an instrument are the key of a plain c and the key around which chords lie.
    public static readonly Dictionary<string, Player> Players = new()
    {
        ["flugelhorn"] = new(flugelhorn, C4, 67, Side: -0.12, Distance: 0.3, Level: 0),
        ["cornets"] = new(cornet, C4, 70, Side: -0.42, Distance: 0.4, Level: -6) { Count = 2 },
        ["tenor horns"] = new(tenorHorn, C4, 62, Side: 0.4, Distance: 0.45, Level: -5),
        ["euphonium"] = new(euphonium, C3, 56, Side: 0.22, Distance: 0.35, Level: -2),
        ["tuba"] = new(tuba, C2, 40, Side: 0.1, Distance: 0.3, Level: 3),
        ["harmonium"] = new(harmonium, C4, 55, Side: -0.3, Distance: 0.35, Level: -9),
        ["piano"] = new(new Piano(), C4, 60, Side: 0.5, Distance: 0.4, Level: -1) { Detune = 0 },
        ["double bass"] = new(doubleBass, C2, 40, Side: -0.08, Distance: 0.2, Level: 1) { Detune = 0.03 },
        ["glockenspiel"] = new(glockenspiel, C5, 84, Side: 0.55, Distance: 0.5, Level: -8) { Detune = 0 },
        ["bus bell"] = new(busBell, C5, 84, Side: 0.7, Distance: 0.6, Level: -5) { Detune = 0 },
        ["snare"] = new(new Snare(), C4, 60, Side: -0.2, Distance: 0.4, Level: 0) { TimingJitter = 0.009 },
        ["bass drum"] = new(new BassDrum(), C2, 40, Side: 0.02, Distance: 0.35, Level: 2) { TimingJitter = 0.009 },
        ["tambourine"] = new(new Tambourine(), C4, 60, Side: 0.35, Distance: 0.5, Level: 6) { TimingJitter = 0.016 },

        // only in other places' bands; each has the seat of the player that it replaces
        ["clarinet"] = new(clarinet, C4, 67, Side: -0.12, Distance: 0.3, Level: -3),
        ["whistle"] = new(whistle, C5, 79, Side: -0.25, Distance: 0.4, Level: -5),
        ["pipes"] = new(pipes, C4, 67, Side: -0.2, Distance: 0.35, Level: -7) { Detune = 0.08 },
        ["singing saw"] = new(singingSaw, C4, 72, Side: -0.15, Distance: 0.6, Level: 0),
        ["concertina"] = new(concertina, C4, 62, Side: 0.35, Distance: 0.3, Level: -10),
        ["banjo"] = new(banjo, C4, 62, Side: 0.4, Distance: 0.25, Level: 0) { Detune = 0.03 },
        ["slates"] = new(slates, C5, 76, Side: 0.5, Distance: 0.35, Level: -3) { Detune = 0.1 },
        ["glasses"] = new(glasses, C5, 79, Side: 0.45, Distance: 0.6, Level: -7) { Detune = 0.03 },
        ["anvil"] = new(anvil, C5, 74, Side: -0.4, Distance: 0.7, Level: -10) { Detune = 0 },
        ["rain"] = new(new TinRoof(), C4, 60, Side: 0, Distance: 0, Level: 2) { Count = 2, Width = 1.5, TimingJitter = 0 },
    };
}
