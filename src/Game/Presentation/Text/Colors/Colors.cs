using System.Globalization;

namespace Skelmoor;

/// <summary>The colours shared by screens and battle. Texts use the text palette, whose indices are also named here.</summary>
public static partial class Colors
{
    public const int ZombiepediaPaletteIndex = 4;
    public const int WarningRedPaletteIndex = 5;
    public const int CoinsPaletteIndex = 12;
    public const int TransparentWhitePaletteIndex = 13;
    public const int TransparentGreenPaletteIndex = 15;
    public const int DefaultEventTransparentPaletteIndex = 16;
    public const int SolidWhitePaletteIndex = 20;
    public const int SolidGreenPaletteIndex = 21;
    public const int PremPaletteIndex = 21;
    public const int DefaultEventSolidPaletteIndex = 23;
    public const int TicketsPaletteIndex = 23;
    public const int WaterPaletteIndex = 37;
    public const int RagePaletteIndex = 41;
    public const int XMasPaletteIndex = 42;
    public const int XMasTransparentPaletteIndex = 43;
    public const int HalloweenPaletteIndex = 45;
    public const int HalloweenTransparentPaletteIndex = 46;
    public const int MixedPaletteIndex = 47;

    public static readonly Color ZombiepediaFade = FromBytes(130, 150, 140);
    public static readonly Color FadeBlack = FromBytes(0, 0, 0, 153);
    public static readonly Color SlowFreezeEffectColorMax = Color.FromHex("b8e2fa");
    public static readonly Color SlowFreezeEffectColorMin = SlowFreezeEffectColorMax.WithAlpha(0.5f);
    public static readonly Color TransparentWhite = FromBytes(255, 255, 255, 0);
    public static readonly Color DarkOutlineText = FromBytes(45, 45, 48);
    public static readonly Color PoisonColor = FromBytes(0, 120, 252);
    public static readonly Color HealColor = FromBytes(166, 255, 0);
    public static readonly Color ProgressBarGreen = FromBytes(78, 123, 21);
    public static readonly Color ProgressBarYellow = FromBytes(255, 181, 6);
    public static readonly Color LevelGoldenOutlineText = FromBytes(202, 88, 0);
    public static readonly Color LevelLegendaryText = FromBytes(222, 0, 255);
    public static readonly Color MixedResourceBlinkColor = FromBytes(218, 0, 255, 239);

    public static Color LevelDefaultText => TextColorPalette.Instance.GetFromPalette(TransparentWhitePaletteIndex)!.TextColor;
    public static Color LevelDefaultOutlineText => TextColorPalette.Instance.GetFromPalette(TransparentWhitePaletteIndex)!.OutlineColor;

    /// <summary>The colour schemes of buttons and progress bars.</summary>
    public enum CommonEnum { None, Green, Yellow }

    /// <summary>The backgrounds of items and their icons, in lists of items.</summary>
    public enum PutItemPanelColorsEnum { CommonPanelBG, CommonIconBG, SelectedPanelBG }

    public static IReadOnlyDictionary<PutItemPanelColorsEnum, Color> PutItemPanelColors { get; } =
        new Dictionary<PutItemPanelColorsEnum, Color>
        {
            [PutItemPanelColorsEnum.CommonPanelBG] = FromBytes(190, 190, 174),
            [PutItemPanelColorsEnum.CommonIconBG] = FromBytes(169, 173, 162),
            [PutItemPanelColorsEnum.SelectedPanelBG] = FromBytes(146, 150, 133),
        };

    public static IReadOnlyDictionary<BuffManager.Type, Color> BuffColors { get; } = new Dictionary<BuffManager.Type, Color>
    {
        [BuffManager.Type.EnhancedTeam] = FromBytes(255, 0, 0),
        [BuffManager.Type.ImprovedGenerator] = FromBytes(0, 157, 239),
        [BuffManager.Type.EnergyDrink] = FromBytes(255, 2, 242),
    };

    /// <summary>The colours for a mission's difficulty, by its complexity.</summary>
    public static IReadOnlyDictionary<int, Color> MissionComplexitiesColors { get; } = new Dictionary<int, Color>
    {
        [0] = FromBytes(121, 207, 2),
        [1] = FromBytes(204, 207, 206),
        [2] = FromBytes(217, 85, 46),
        [3] = FromBytes(255, 103, 247),
    };

    static Color FromBytes(byte r, byte g, byte b, byte a = 255) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>Parses six or eight hexadecimal digits, with or without "#". Returns white for anything else.</summary>
    public static Color HexToColor(string hex)
    {
        string digits = hex.StartsWith('#') ? hex[1..] : hex;
        return digits.Length is 6 or 8 && digits.All(char.IsAsciiHexDigit) ? Color.FromHex(digits) : Color.White;
    }

    /// <summary>
    /// Parses six or eight hexadecimal digits, or four numbers from 0 to 255 separated by spaces, after which anything may follow. Throws
    /// for anything else.
    /// </summary>
    public static Color Parse(string str)
    {
        string[] parts = str.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts is [var hex] && hex.TrimStart('#') is { Length: 6 or 8 } digits && digits.All(char.IsAsciiHexDigit))
            return Color.FromHex(digits);
        if (parts.Length < 4)
            throw new FormatException("expected six hexadecimal digits, or red, green, blue and opacity");

        return FromBytes(Part(0), Part(1), Part(2), Part(3));

        byte Part(int index) => byte.TryParse(parts[index], NumberStyles.None, CultureInfo.InvariantCulture, out byte value)
            ? value
            : throw new FormatException($"\"{parts[index]}\" isn't a number from 0 to 255");
    }

    /// <summary>Changes the opacity of new particles.</summary>
    public static Tweener TweenParticles(Particles particles, float toValue, float duration, Action? onComplete = null) =>
        Tweener.ToAlpha(() => particles.StartColor, value => particles.StartColor = value, toValue, duration)
            .LinkedTo(particles.Object)
            .OnComplete(onComplete ?? delegate { });

    public static Tweener HideParticles(Particles particles, float duration, Action? onComplete = null) =>
        TweenParticles(particles, toValue: 0, duration, onComplete);
}
