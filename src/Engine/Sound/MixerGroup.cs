namespace Skelmoor.Engine;

/// <summary>Sets the volume of many audio sources together, or pauses them. A group may lie in another one, which counts too.</summary>
public sealed class MixerGroup(string name, MixerGroup? parent = null)
{
    /// <summary>The volume at which nothing is heard, in decibels like <see cref="Decibels"/>.</summary>
    public const float Silence = -80;

    public string Name { get; } = name;
    public MixerGroup? Parent { get; } = parent;

    /// <summary>The volume: 0 leaves the sound as it is, <see cref="Silence"/> and less is nothing at all.</summary>
    public float Decibels { get; set; }

    /// <summary>Whether the group's sounds wait where they are.</summary>
    public bool Paused { get; set; }

    internal bool IsPausedInTree => Paused || Parent is { IsPausedInTree: true };

    /// <summary>The volume as a factor on samples, with that of the groups above.</summary>
    internal float Gain
    {
        get
        {
            float own = Decibels <= Silence ? 0 : MathF.Pow(10, Decibels / 20);
            return own * (Parent?.Gain ?? 1);
        }
    }

    public override string ToString() => Name;
}
