namespace Skelmoor;

/// <summary>A road shield with a level. Its colour tells what kind of creature or thing bears it, or that more is possible.</summary>
public sealed class LevelBadge : Component
{
    public enum Look { Plain, Golden, Special, Ready, Brown }

    static readonly Color white = Color.FromHex("fff7e6");
    static readonly Color ink = Color.FromHex("1d1720");
    static readonly Color purple = Color.FromHex("5c0d78");

    Look kind;

    public required Image Shield { get; init; }

    /// <summary>Coloured by the badge, not by a palette.</summary>
    public required TextV2 Number { get; init; }

    public int Level
    {
        set => Number.Text = $"{value}";
    }

    public Look Kind
    {
        get => kind;
        set
        {
            kind = value;
            Shield.Sprite = Assets.GetSprite("ui/badge-level-" + value.ToString().ToLowerInvariant());
            Number.Color = white;
            Number.OutlineColor = value switch
            {
                Look.Golden => Colors.LevelGoldenOutlineText,
                Look.Special => purple,
                _ => ink,
            };
        }
    }
}
