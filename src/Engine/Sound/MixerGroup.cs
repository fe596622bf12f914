namespace Skelmoor.Engine;

/// <summary>Controls the volume and pause of many audio sources together. Groups can be nested, and the outer ones apply, too.</summary>
public sealed class MixerGroup(string name, MixerGroup? parent = null)
{
    /// <summary>The volume at which nothing is audible, in decibels like <see cref="Decibels"/>.</summary>
    public const float Silence = -80;

    public string Name { get; } = name;
    public MixerGroup? Parent { get; } = parent;

    /// <summary>The volume: 0 leaves the sound unchanged; <see cref="Silence"/> or less mutes it.</summary>
    public float Decibels { get; set; }

    /// <summary>Whether the group's sounds are paused.</summary>
    public bool Paused { get; set; }

    internal bool IsPausedInTree => Paused || Parent is { IsPausedInTree: true };

    /// <summary>The volume as a factor on the samples, including the groups above.</summary>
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
