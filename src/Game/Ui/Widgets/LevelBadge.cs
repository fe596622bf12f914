namespace Skelmoor;

/// <summary>A road shield with a level. Its colour shows the kind of creature or object, or that an upgrade is possible.</summary>
public sealed class LevelBadge : Component
{
    public enum BadgeKind { Plain, Golden, Special, Ready, Brown }

    static readonly Color white = Color.FromHex("fff7e6");
    static readonly Color ink = Color.FromHex("1d1720");
    static readonly Color purple = Color.FromHex("5c0d78");

    BadgeKind kind;

    public required Image Shield { get; init; }

    /// <summary>The level, coloured by the badge instead of a palette.</summary>
    public required TextV2 Number { get; init; }

    public int Level
    {
        set => Number.Text = $"{value}";
    }

    public BadgeKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            Shield.Sprite = Assets.GetSprite("ui/badge-level-" + value.ToString().ToLowerInvariant());
            Number.Color = white;

            Number.OutlineColor = value switch
            {
                BadgeKind.Golden => Colors.LevelGoldenOutlineText,
                BadgeKind.Special => purple,
                _ => ink,
            };
        }
    }
}
