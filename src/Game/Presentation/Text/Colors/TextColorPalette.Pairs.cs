namespace Skelmoor;

/// <summary>The colour pairs, and names for their indices. Other indices are named in <see cref="Colors"/>.</summary>
public sealed partial class TextColorPalette
{
    /// <summary>No pair: the text keeps the colours that are set on itself, white at first.</summary>
    public const int OwnColors = 0;

    /// <summary>The colour of a title on the bus's destination blind.</summary>
    public const int Title = 1;

    /// <summary>The colour of a heading over a group of things in a window.</summary>
    public const int Heading = 2;

    /// <summary>The colour of less important sentences.</summary>
    public const int Note = 3;

    /// <summary>The colours of text on enamelled buttons, with a dark outline.</summary>
    public const int OnGreen = 6, OnYellow = 7, OnBlue = 8, OnRed = 9;

    /// <summary>The colour of improved values.</summary>
    public const int Better = 10;

    /// <summary>White without an outline, for sentences on a panel.</summary>
    public const int Sentence = 11;

    /// <summary>Remarks on a panel, without an outline: good news, bad news, and unavailable things.</summary>
    public const int GoodNote = 14, BadNote = 17, FaintNote = 18;

    /// <summary>Dark text, for paper and yellow buttons.</summary>
    public const int OnPaper = 19;

    public const int Fuel = 22;

    const string Ink = "1d1720", White = "fff7e6", Amber = "ffc14d", SoftOutline = "1d172099", NoOutline = "1d172000";

    static TextColorPalette Default()
    {
        var palette = new TextColorPalette();
        (int Index, string Name, string Text, string Outline)[] pairs =
        [
            (OwnColors, "Default", White, Ink),
            (Title, "Title", Amber, Ink),
            (Heading, "Heading", "ffe08a", Ink),
            (Note, "Note", "d6ecf5", NoOutline),
            (Colors.ZombiepediaPaletteIndex, "Zombiepedia", "c8f07a", Ink),
            (Colors.WarningRedPaletteIndex, "Warning", "ff8a5c", "5a1410"),
            (OnGreen, "On green", "fffdf0", "2f5c17"),
            (OnYellow, "On yellow", "fffdf0", "8f4f12"),
            (OnBlue, "On blue", "fffdf0", "0d3a59"),
            (OnRed, "On red", "fffdf0", "7a1d1d"),
            (Better, "Better", "d9ff7a", "2f5c17"),
            (Sentence, "Sentence", White, NoOutline),
            (GoodNote, "Good note", "d9ff7a", NoOutline),
            (BadNote, "Bad note", "ffb08a", NoOutline),
            (FaintNote, "Faint note", "a9c8d6", NoOutline),
            (OnPaper, "On paper", "4a3128", NoOutline),
            (Colors.CoinsPaletteIndex, "Coins", "ffcb45", Ink),
            (Colors.TransparentWhitePaletteIndex, "White, soft outline", White, SoftOutline),
            (Colors.TransparentGreenPaletteIndex, "Green, soft outline", "c8f07a", SoftOutline),
            (Colors.DefaultEventTransparentPaletteIndex, "Event, soft outline", "ffb08a", SoftOutline),
            (Colors.SolidWhitePaletteIndex, "White", White, Ink),
            (Colors.PremPaletteIndex, "Prem", "a8e66a", Ink),
            (Fuel, "Fuel", "ffb9a0", Ink),
            (Colors.TicketsPaletteIndex, "Tickets", "ffb066", Ink),
            (Colors.WaterPaletteIndex, "Water", "8fe0ff", Ink),
            (Colors.RagePaletteIndex, "Rage", "ff8a5c", Ink),
            (Colors.XMasPaletteIndex, "Parcels", "e9f6fb", "a3281c"),
            (Colors.XMasTransparentPaletteIndex, "Parcels, soft outline", "e9f6fb", SoftOutline),
            (Colors.HalloweenPaletteIndex, "Turnips", "f08cff", Ink),
            (Colors.HalloweenTransparentPaletteIndex, "Turnips, soft outline", "f08cff", SoftOutline),
            (Colors.MixedPaletteIndex, "Several resources", "f6e7c8", Ink),
        ];
        foreach (var pair in pairs)
            palette.Add(new TextColorPair(pair.Index, pair.Name, Color.FromHex(pair.Text), Color.FromHex(pair.Outline)));

        palette.CurrentIndex = pairs.Max(pair => pair.Index);
        return palette;
    }
}
